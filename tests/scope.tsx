import type { ReactNode } from 'react';
import { Container, type Override } from '../src/state/provider';
import { ContainerScope } from '../src/state/react';

/** For `render`: what is drawn stands in a container, as everything in the app does. */
export function inContainer(...overrides: Override[]) {
  const container = new Container(overrides);
  return {
    wrapper: ({ children }: { children: ReactNode }) => (
      <ContainerScope container={container}>{children}</ContainerScope>
    ),
  };
}
