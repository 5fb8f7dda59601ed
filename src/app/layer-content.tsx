import { memo, type ReactNode, useEffect } from 'react';
import { AuthGuardWrapperLayout } from '#flows/auth-guard';
import type { Layer } from '#navigation/navigator';
import { type PageName, pageOf } from '#navigation/pages';
import { firstScreenDrawn } from '#platform/first-screen';
import { useOnDemand } from '#state/react';
import { LoadingPage } from './loading-page';
import { PageBoundary } from './page-boundary';
import { screenOf } from './pages';

/** One page, sheet or dialog. Whatever fails in it takes nothing else down. */
export const LayerContent = memo(function LayerContent({ layer }: { layer: Layer }) {
  return (
    <PageBoundary>
      {layer.page ? <PageContent name={layer.page} /> : (layer.content as ReactNode)}
    </PageBoundary>
  );
});

const firstContent = 3000;

function PageContent({ name }: { name: PageName }) {
  const Page = useOnDemand(screenOf(name));
  const isThere = Page !== undefined;
  // What the first screen doesn't need loads once it has had time to show its own content.
  useEffect(() => {
    if (!isThere) return;
    const timer = setTimeout(firstScreenDrawn, firstContent);
    return () => clearTimeout(timer);
  }, [isThere]);
  if (!Page) return <LoadingPage />;
  const { guarded, forMembers } = pageOf(name);
  if (!guarded && !forMembers) return <Page />;
  return (
    <AuthGuardWrapperLayout>
      <Page />
    </AuthGuardWrapperLayout>
  );
}
