/*
 * Shows two recommendation feeds side by side in a carousel, with a picker above. The mode in the
 * shared notifier leads: a tap on the picker or a swipe that has come to rest writes it through
 * choose, and a listener brings the carousel to the page of the new mode. The feed beside stays
 * undrawn until it is chosen or a swipe begins.
 */
import { type UIEvent, useCallback, useEffect, useState } from 'react';
import { useTexts } from '#l10n/s';
import { useContainer, useListen, useWatch } from '#state/react';
import { recommendationModeNotifierProvider, recommendationModes } from '#stores/catalogue/recommended-lots';
import { ScrollableSectionPicker } from '#theme/controls/section-picker';
import { PageFrame } from '#theme/pages/page-frame';
import { VantorelCarousel } from '#theme/scrolling/carousel';
import { PageController } from '#theme/scrolling/page-controller';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { RecommendedSection } from './recommended-section';

/** How long the pages rest before the one on screen counts as chosen, in milliseconds. */
const settling = 120;

/** The user's own feed beside the popular one. */
export function Feeds({ scrolls }: { scrolls: Record<'user' | 'popular', ScrollController> }) {
  const s = useTexts();
  const container = useContainer();
  const mode = useWatch(recommendationModeNotifierProvider);
  const [pages] = useState(() => new PageController(recommendationModes.indexOf(mode)));
  // The feed beside is drawn once the user begins to swipe to it.
  const [opened, setOpened] = useState(() => new Set([mode]));

  // Serves the picker and the settled carousel alike, so the chosen feed starts from its top
  // either way.
  const choose = useCallback(
    (page: number) => {
      const chosen = recommendationModes[page]!;
      void container.read(recommendationModeNotifierProvider.notifier).setMode(chosen);
      scrolls[chosen].jumpTo(0);
    },
    [container, scrolls],
  );
  // A new page report restarts the timer: with reports at 0, 50 and 100 ms, choose runs once, at
  // 220. The cleanup clears the timer too, so nothing is chosen after unmounting.
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const stop = pages.addListener((page) => {
      clearTimeout(timer);
      timer = setTimeout(() => choose(page), settling);
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [pages, choose]);
  useListen(recommendationModeNotifierProvider, (next) => {
    const page = recommendationModes.indexOf(next);
    // The comparison skips the jump when a swipe has already brought the carousel there.
    if (pages.state !== page) pages.jumpToPage(page);
  });
  // A remainder means that the carousel stands between pages: with a width of 400, a scrollLeft of
  // 400 leaves 0 and 410 leaves 10. Scrolling down inside a feed also arrives here through
  // capture, but a scrollLeft of 0 changes nothing.
  const onScroll = ({ target }: UIEvent) => {
    const { scrollLeft, clientWidth } = target as Element;
    if (opened.size < 2 && scrollLeft % clientWidth !== 0) setOpened(new Set(recommendationModes));
  };
  return (
    <PageFrame
      bar={
        <ScrollableSectionPicker
          selectedIndex={recommendationModes.indexOf(mode)}
          sections={[{ title: s.lotRecoSection }, { title: s.lotPopularSection }]}
          onSelect={choose}
        />
      }
    >
      <div onScrollCapture={onScroll}>
        <VantorelCarousel
          controller={pages}
          showsDots={false}
          pages={recommendationModes.map(
            (one) =>
              (one === mode || opened.has(one)) && <RecommendedSection mode={one} scroll={scrolls[one]} />,
          )}
        />
      </div>
    </PageFrame>
  );
}
