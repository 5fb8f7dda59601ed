import { memo, type ReactNode, Suspense, useEffect } from 'react';
import type { Layer } from '#navigation/navigator';
import { firstScreenDrawn } from '#platform/first-screen';
import { LoadingPage } from './loading-page';
import { PageBoundary } from './page-boundary';
import { pageOf } from './pages';

/** One page, sheet or dialog. Whatever fails in it takes nothing else down. */
export const LayerContent = memo(function LayerContent({ layer }: { layer: Layer }) {
  const Page = layer.page && pageOf(layer.page);
  return (
    <PageBoundary>
      <Suspense fallback={layer.kind === 'overlay' ? null : <LoadingPage />}>
        {Page ? <Page /> : (layer.content as ReactNode)}
        <Drawn />
      </Suspense>
    </PageBoundary>
  );
});

const firstContent = 3000;

/** What the first screen doesn't need loads once it has had time to show its own content. */
function Drawn() {
  useEffect(() => {
    const timer = setTimeout(firstScreenDrawn, firstContent);
    return () => clearTimeout(timer);
  }, []);
  return null;
}
