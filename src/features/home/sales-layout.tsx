/*
 * Puts the header and the search button above the feed that fits the session. A signed-in user
 * gets `Feeds` as soon as the recommendation mode is restored; anyone else gets the popular feed
 * once the session is no longer loading. Until then a loading grid takes the place of the feed.
 */
import { useState } from 'react';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { useNavigator } from '#navigation/react';
import { useWatch } from '#state/react';
import { isRecommendationModeRestoredProvider } from '#stores/catalogue/recommended-lots';
import { classNames } from '#theme/class-names';
import { VantorelButton } from '#theme/controls/button';
import { PageFrame } from '#theme/pages/page-frame';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { Feeds } from './feeds';
import { RecommendedSection } from './recommended-section';
import { SalesHeader } from './sales-header';
import styles from './sales-layout.module.css';

/** The home page: the way to the search, and endless feeds of lots that the house recommends. */
export function SalesLayout() {
  const s = useTexts();
  const navigator = useNavigator();
  // Until then nobody's feed is asked for in vain.
  const isUserKnown = useWatch(sessionRestoredProvider, ({ kind }) => kind !== 'loading');
  const isSignedIn = useWatch(isAuthenticatedProvider);
  // The kind `data` alone is not enough, since a state can hold data and still be loading; the
  // mode counts only when both tests pass.
  const isModeKnown = useWatch(
    isRecommendationModeRestoredProvider,
    (state) => state.kind === 'data' && !state.isLoading,
  );
  // The function runs only on the first render, so both controllers stay the same objects
  // afterwards. They are kept above the feeds because `popular` serves the signed-out page as well
  // as `Feeds`, and must outlive the change from one to the other.
  const [scrolls] = useState(() => ({ user: new ScrollController(), popular: new ScrollController() }));
  return (
    <PageFrame
      bar={
        <>
          <SalesHeader />
          <div className={styles.search}>
            <VantorelButton
              type="secondary"
              size="expanded"
              label={s.searchPrompt}
              leadingIcon="magnifyingGlass"
              onTap={() => void navigator.goTo('SaleSearchLayout')}
            />
          </div>
        </>
      }
    >
      {isSignedIn ? (
        isModeKnown ? (
          <Feeds scrolls={scrolls} />
        ) : (
          <Waiting className={styles.belowTabs} />
        )
      ) : isUserKnown ? (
        <RecommendedSection mode="popular" scroll={scrolls.popular} />
      ) : (
        <Waiting />
      )}
    </PageFrame>
  );
}

/**
 * The class is optional because only the signed-in case, whose feed comes with `Feeds`, adds a
 * style of its own.
 */
function Waiting({ className }: { className?: string }) {
  return (
    <div className={classNames(styles.waiting, className)}>
      <LoadingGridView />
    </div>
  );
}
