import { type ComponentType, createElement, type ReactNode } from 'react';
import { AppLifeCycleManagerWrapper } from './app-life-cycle-manager';
import { CheckUpgradeWrapper } from './check-upgrade';
import { EnvironmentBanner } from './environment-banner';
import { NotificationDeeplinkHandler } from './notification-deeplink-handler';
import { OpenAppDateWrapper } from './open-app-date';

/**
 * What surrounds the page stack, outermost first. The order is fixed: whatever replaces the pages leaves the
 * wrappers around it at work.
 */
const wrappers: ComponentType<{ children: ReactNode }>[] = [
  NotificationDeeplinkHandler,
  EnvironmentBanner,
  AppLifeCycleManagerWrapper,
  OpenAppDateWrapper,
  CheckUpgradeWrapper,
];

export function Wrappers({ children }: { children: ReactNode }) {
  return wrappers.reduceRight((inner, Wrapper) => createElement(Wrapper, null, inner), children);
}
