/*
 * Builds the app's state container and draws the app in it. The bindings fill slots that other
 * modules declare, so those needn't import from here. `Root` shows the initializer's layout until
 * its state is "initialized", and only then the routed pages.
 */
import { useState } from 'react';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { configurationSlot, Environment, environmentProvider } from '#configuration/configuration';
import { Navigator } from '#navigation/navigator';
import { navigatorProvider } from '#navigation/react';
import { Container, type Override, override } from '#state/provider';
import { ContainerScope, useWatch } from '#state/react';
import { VantorelAdaptativeTheme } from '#theme/theme';
import { doors } from './doors';
import { initializedProvider, initializerProvider } from './initializer';
import { InitializerLayout } from './initializer-layout';
import { PageBoundary } from './page-boundary';
import { RoutedApp } from './routed-app';

/** What the rooms leave open for the app to fill. */
const bindings = [
  override(configurationSlot, (ref) => ref.watch(initializedProvider).environment.configuration),
  override(
    navigatorProvider,
    (ref) =>
      new Navigator({
        // Waits for the stored session first. Otherwise a question asked during the start could
        // take a signed-in user for a guest.
        async isSignedIn() {
          await ref.read(sessionRestoredProvider.future);
          return ref.read(isAuthenticatedProvider);
        },
        isDevelopment: () => ref.read(environmentProvider) === Environment.dev,
      }),
  ),
  doors,
];

/** The overrides are taken once, when the app is first drawn. */
export function App({ overrides = [] }: { overrides?: readonly Override[] }) {
  // The function form makes one container for the component's life; a new one on each drawing
  // would lose all state.
  const [container] = useState(() => new Container([...bindings, ...overrides]));
  return (
    <ContainerScope container={container}>
      <VantorelAdaptativeTheme isSecondBrand={false}>
        <Root />
      </VantorelAdaptativeTheme>
    </ContainerScope>
  );
}

function Root() {
  // Pages must not come earlier: the configuration is read through `initializedProvider`, which
  // throws before this state.
  const isInitialized = useWatch(initializerProvider, ({ kind }) => kind === 'initialized');
  if (!isInitialized) return <InitializerLayout />;
  return (
    <PageBoundary>
      <RoutedApp />
    </PageBoundary>
  );
}
