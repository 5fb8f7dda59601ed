import { useEffect } from 'react';
import { isReloaded } from '#platform/life-cycle';
import { CodeNotLoaded, fetchAgain } from '#platform/on-demand';
import { retryDelay, wait } from '#platform/timer';
import { useContainer } from '#state/react';
import { type InitializerNotifier, initializerProvider } from './initializer';
import { LoadingPage } from './loading-page';

/** Settles when a frame has been painted, or soon if the page is hidden and none will be. */
const frame = () =>
  new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, 200);
    requestAnimationFrame(() => {
      clearTimeout(timer);
      setTimeout(resolve);
    });
  });

/** What is lost once is soon there; a host in trouble must neither be asked in step nor have the page load on and on. */
const firstPause = () => (isReloaded() ? retryDelay() : 3000);

/** Without its texts the app can't go on. Most likely the network is away, so it tries until they come. */
async function initialize(notifier: InitializerNotifier, pause = firstPause()) {
  try {
    await notifier.initialize();
  } catch (error) {
    reportError(error);
    await wait(pause);
    // Nobody is bidding yet, so the page may load anew without being told to.
    if (error instanceof CodeNotLoaded) await fetchAgain(error);
    await initialize(notifier, retryDelay());
  }
}

/** The first thing on the screen; it starts the initializer as soon as it can be seen. */
export function InitializerLayout() {
  const container = useContainer();
  useEffect(() => {
    void frame().then(() => initialize(container.read(initializerProvider.notifier)));
  }, [container]);
  return <LoadingPage />;
}
