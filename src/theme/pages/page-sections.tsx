/*
 * Keeps a page's picker, its carousel and its address in step. The address leads: a pick, or a
 * change that the page controller reports, is written to defaultTab, the new parameters give the
 * selected index, and an effect moves the carousel if it is elsewhere. Nothing else here stores
 * the selection.
 */
import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { useLayer, useNavigator, useParams } from '#navigation/react';
import { ScrollableSectionPicker } from '../controls/section-picker';
import { VantorelCarousel } from '../scrolling/carousel';
import { PageController } from '../scrolling/page-controller';
import { ScrollController } from '../scrolling/scroll-controller';
import { PageFrame } from './page-frame';

interface Section {
  title: string;
  /** Given what follows the list that scrolls in it. */
  content: (scroll: ScrollController) => ReactNode;
}

interface Props {
  /** Its address names the section on screen. */
  page: 'FollowedLotsPage' | 'MyBidsPage';
  sections: readonly Section[];
}

/** The sections of a page, to pick or to swipe through. Only what is on screen is drawn. */
export function PageSections({ page, sections }: Props) {
  const navigator = useNavigator();
  const { id } = useLayer();
  const { defaultTab = 0 } = useParams(page);
  // Caps an index past the end: with two sections, a defaultTab of 5 selects 1. At least one
  // section is needed, as an empty list would give -1.
  const selected = Math.min(defaultTab, sections.length - 1);
  const [pages] = useState(() => new PageController(selected));
  // Made once and matched by index, so the sections must keep their number and order while the
  // page is mounted.
  const [scrolls] = useState(() => sections.map(() => new ScrollController()));
  const [seen, setSeen] = useState({ first: selected, last: selected });

  const select = useCallback(
    (index: number) => navigator.update(id, page, { defaultTab: index }),
    [navigator, id, page],
  );
  useEffect(() => pages.addListener(select), [pages, select]);
  // After a swipe the controller is already there, and the check spares it a jump.
  useEffect(() => {
    if (pages.state !== selected) pages.jumpToPage(selected);
  }, [pages, selected]);

  // With 0 and 1 in view during a swipe, both are drawn. A section out of view leaves false in its
  // place, so the carousel's indexes still match.
  return (
    <PageFrame
      bar={<ScrollableSectionPicker selectedIndex={selected} sections={sections} onSelect={select} />}
    >
      <VantorelCarousel
        controller={pages}
        showsDots={false}
        onSeen={(first, last) => setSeen({ first, last })}
        pages={sections.map(
          ({ content }, index) =>
            (index === selected || (index >= seen.first && index <= seen.last)) && content(scrolls[index]!),
        )}
      />
    </PageFrame>
  );
}
