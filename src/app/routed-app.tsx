import { type ReactNode, useEffect } from 'react';
import { sessionRestoredProvider } from '#backend/session';
import { HomeLayout } from '#features/home/home-layout';
import { followHistory } from '#navigation/history';
import type { Layer, Navigator } from '#navigation/navigator';
import { useLayers, useNavigator } from '#navigation/react';
import { leaveApp, onBack } from '#platform/back';
import { drafts } from '#platform/drafts';
import { onLinkOpened } from '#platform/links';
import { onDemand } from '#platform/on-demand';
import { wait } from '#platform/timer';
import type { Container } from '#state/provider';
import { useContainer } from '#state/react';
import { LayerStack } from '#theme/layers/layer-stack';
import { preloadDoors } from './doors';
import { LayerContent } from './layer-content';
import { LoadingPage } from './loading-page';
import { useNavigationObservers } from './navigation-observers';
import { followNotifications } from './notification-deeplink-handler';
import { useOnlineWatcher } from './online-watcher';
import { Wrappers } from './wrappers';

/** The app once it has its configuration: one chain of wrappers around the one stack of pages. */
export function RoutedApp() {
  const container = useContainer();
  const navigator = useNavigator();
  useNavigationObservers();
  useEffect(() => {
    const stops: (() => void)[] = [];
    const { pathname, search, hash } = window.location;
    const openFirst = async () => {
      // Sooner it would be drawn for a guest, then anew for the user.
      await Promise.any([container.read(sessionRestoredProvider.future), wait(200)]);
      await navigator.open(pathname + search);
    };
    // Whatever else opens a page waits for the first, which would take its place.
    void openFirst().then(() => {
      const { url } = navigator;
      stops.push(
        followHistory(navigator),
        onBack(() => goBack(navigator)),
        onLinkOpened((location) => void navigator.open(location)),
        followNotifications(container, navigator, hash),
      );
      // The way back from the bank goes on by itself.
      const isBack = navigator.top?.page === 'PaymentReturnPage';
      if (!isBack && Object.keys(drafts.all()).length > 0) void resume(container, url);
    });
    return () => {
      for (const stop of stops) stop();
    };
  }, [navigator, container]);
  return (
    <Wrappers>
      <Pages />
    </Wrappers>
  );
}

/** The top layer goes first. A tab leads to the home page, and that one out of the app. */
function goBack(navigator: Navigator) {
  if (navigator.live.length > 1) navigator.pop();
  else if (navigator.top?.path === navigator.home) leaveApp();
  else void navigator.open(navigator.home);
}

const resumed = onDemand(async () => (await import('#flows/resume-steps')).resumeAfterReload);

/** Nobody has asked for it: without it they tap once more. */
const resume = async (container: Container, firstPage: string) => {
  // Nothing may come between the last look at where the user is and the steps.
  const [goOn] = await Promise.all([resumed(), preloadDoors()]);
  await goOn(container, firstPage).catch(() => {});
};

const draw = (layer: Layer) => <LayerContent layer={layer} />;

const shell = (pages: ReactNode) => <Shell>{pages}</Shell>;

function Shell({ children }: { children: ReactNode }) {
  useOnlineWatcher();
  return <HomeLayout>{children}</HomeLayout>;
}

function Pages() {
  // Nothing is there yet while the first page waits for the stored session.
  if (useLayers().length === 0) return <LoadingPage />;
  return <LayerStack draw={draw} shell={shell} />;
}
