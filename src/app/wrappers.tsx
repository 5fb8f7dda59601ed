import type { ReactNode } from 'react';
import { useAppLifeCycleManager } from './app-life-cycle-manager';
import { CheckUpgradeWrapper } from './check-upgrade';
import { EnvironmentBanner } from './environment-banner';
import { useOpenAppDate } from './open-app-date';

/** What surrounds the page stack, and goes on working when something replaces the pages. */
export function Wrappers({ children }: { children: ReactNode }) {
  useOpenAppDate();
  useAppLifeCycleManager();
  return (
    <EnvironmentBanner>
      <CheckUpgradeWrapper>{children}</CheckUpgradeWrapper>
    </EnvironmentBanner>
  );
}
