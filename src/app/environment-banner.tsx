/*
 * Draws its children and, in the development environment, a ribbon after them. The children keep
 * their place either way, so a change of environment doesn't mount them anew.
 */
import type { ReactNode } from 'react';
import { Environment, environmentProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import styles from './environment-banner.module.css';

/** Marks a development build in the corner of every page. */
export function EnvironmentBanner({ children }: { children: ReactNode }) {
  const isDevelopment = useWatch(environmentProvider) === Environment.dev;
  return (
    <>
      {children}
      {isDevelopment && <Ribbon />}
    </>
  );
}

function Ribbon() {
  const s = useTexts();
  return (
    <div className={styles.corner}>
      <span className={styles.ribbon}>{s.stagingEnv}</span>
    </div>
  );
}
