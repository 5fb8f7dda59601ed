import { useState } from 'react';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { configurationSlot } from '#configuration/configuration';
import { Navigator } from '#navigation/navigator';
import { navigatorProvider } from '#navigation/react';
import { Container, override } from '#state/provider';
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
        async isSignedIn() {
          await ref.read(sessionRestoredProvider.future);
          return ref.read(isAuthenticatedProvider);
        },
      }),
  ),
  doors,
];

export function App() {
  const [container] = useState(() => new Container(bindings));
  return (
    <ContainerScope container={container}>
      <VantorelAdaptativeTheme isSecondBrand={false}>
        <Root />
      </VantorelAdaptativeTheme>
    </ContainerScope>
  );
}

function Root() {
  const isInitialized = useWatch(initializerProvider, ({ kind }) => kind === 'initialized');
  if (!isInitialized) return <InitializerLayout />;
  return (
    <PageBoundary>
      <RoutedApp />
    </PageBoundary>
  );
}
