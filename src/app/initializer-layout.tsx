import { useEffect } from 'react';
import { useContainer } from '#state/react';
import { initializerProvider } from './initializer';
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

/** The first thing on the screen; it starts the initializer as soon as it can be seen. */
export function InitializerLayout() {
  const container = useContainer();
  useEffect(() => {
    void frame().then(() => container.read(initializerProvider.notifier).initialize());
  }, [container]);
  return <LoadingPage />;
}
