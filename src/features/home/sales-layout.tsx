import { lazy, Suspense, useState } from 'react';
import { isAuthenticatedProvider } from '#backend/session';
import { S } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { useWatch } from '#state/react';
import { recommendationModeNotifierProvider } from '#stores/recommended-lots';
import { VantorelButton } from '#theme/button';
import { ScrollController } from '#theme/scroll-controller';
import { ScrollToTopButton } from '#theme/scroll-to-top-button';
import { RecommendedSection } from './recommended-section';
import { SalesHeader } from './sales-header';
import styles from './sales-layout.module.css';

const Feeds = lazy(async () => ({ default: (await import('./feeds')).Feeds }));

/** The home page: the way to the search, and endless feeds of lots that the house recommends. */
export function SalesLayout() {
  const s = S.of();
  const navigator = useNavigator();
  const isSignedIn = useWatch(isAuthenticatedProvider);
  const mode = useWatch(recommendationModeNotifierProvider);
  const [scrolls] = useState(() => ({ user: new ScrollController(), popular: new ScrollController() }));
  return (
    <div className={styles.page}>
      <SalesHeader />
      <div className={styles.search}>
        <VantorelButton
          type="secondary"
          size="expanded"
          label={s.searchPrompt}
          leadingIcon="magnifyingGlass"
          onTap={() => void navigator.goTo('search')}
        />
      </div>
      {isSignedIn ? (
        <Suspense>
          <Feeds scrolls={scrolls} />
        </Suspense>
      ) : (
        <div className={styles.feeds}>
          <RecommendedSection mode="popular" scroll={scrolls.popular} />
        </div>
      )}
      <div className={styles.toTop}>
        <ScrollToTopButton controller={scrolls[mode]} />
      </div>
    </div>
  );
}
