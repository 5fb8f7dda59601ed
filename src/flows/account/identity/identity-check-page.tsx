/*
 * Gives the identity service an element of the page to draw in and starts it there. The launcher
 * is loaded on demand, so the frame and its title show first and the check begins once the
 * launcher has arrived.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { shortApiLangProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { launchIdentityCheck } from '#services/identity-check';
import { useOnDemand, useWatch } from '#state/react';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import styles from './identity-check-page.module.css';

interface Props {
  accessToken: string;
  renewToken: () => Promise<string>;
  onSubmitted: () => void;
}

/** The identity service's own screens, over the app. */
export function IdentityCheckPage({ accessToken, renewToken, onSubmitted }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  const language = useWatch(shortApiLangProvider);
  const launch = useOnDemand(launchIdentityCheck);
  const element = useRef<HTMLDivElement>(null);
  // Reads the newest props and language at launch without making them dependencies, so a parent
  // that renders with new callbacks does not restart a running check.
  const options = useEffectEvent(() => ({
    accessToken,
    renewToken,
    language,
    onSubmitted,
    onClosed: () => navigator.close(id),
  }));
  // What the launcher returns becomes the effect's cleanup, run when the page goes. The element
  // exists by then, since effects run after the div is mounted.
  useEffect(() => launch?.(element.current!, options()), [launch]);
  return (
    <PageFrame bar={<VantorelAppBar title={s.sumsubInvalidStateTitle} />}>
      <div ref={element} className={styles.check} />
    </PageFrame>
  );
}
