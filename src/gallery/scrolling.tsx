/*
 * Shows the scrolling elements: a long list with refresh and floating buttons, a carousel and a
 * step with a fixed action. In the first two a controller object, created once per mounted
 * example, connects the parts. The list hands its scrolling box to the controller through the ref,
 * and the buttons get that same controller.
 */
import { useState } from 'react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelCarousel } from '#theme/scrolling/carousel';
import { Floating } from '#theme/scrolling/floating';
import { PageController } from '#theme/scrolling/page-controller';
import { VantorelRefreshIndicator } from '#theme/scrolling/refresh-indicator';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { ScrollingFabAnimated } from '#theme/scrolling/scrolling-fab';
import type { Samples } from './samples';

const text =
  'Die Besichtigung der Lose ist während der Öffnungszeiten und nach Vereinbarung möglich; bitte bringen Sie einen Ausweis mit.';
/**
 * Shared by the list and the step. Twelve repetitions give the content enough height to overflow
 * its box.
 */
const paragraph = <VantorelLabel as="p" text={`${text} `.repeat(12)} size="paragraph500" />;

/**
 * The refresh indicator wraps the scrolling box, and the promise it gets resolves after 1.5
 * seconds in place of real loading. Both buttons sit inside the scrolling box, after the text, so
 * their placement depends on that box and on its padding, whose bottom part leaves room at the end
 * of the list.
 */
function LongList() {
  // The lazy initializer keeps one instance for all renders; a new one each time would part the
  // buttons from the box they follow.
  const [controller] = useState(() => new ScrollController());
  return (
    <VantorelRefreshIndicator onRefresh={() => new Promise((resolve) => setTimeout(resolve, 1500))}>
      <div
        ref={controller.attach}
        style={{ height: 400, padding: '0 var(--edge-horizontal) var(--list-end)', overflow: 'auto' }}
      >
        {paragraph}
        {paragraph}
        {paragraph}
        <Floating side="start">
          <ScrollingFabAnimated
            scrollController={controller}
            onTap={() => {}}
            label={<VantorelLabel text="Suchauftrag anlegen" size="paragraph500" />}
            icon={<VantorelIcon icon="bell" />}
            aria-label="Suchauftrag anlegen"
          />
        </Floating>
        <ScrollToTopButton controller={controller} />
      </div>
    </VantorelRefreshIndicator>
  );
}

/**
 * Seven plain pages of 200 pixels' height. Each fills its slot through height 100%, which works
 * because the carousel is given a definite height, and is keyed by its colour.
 */
function Carousel() {
  const [controller] = useState(() => new PageController());
  const colours = ['#567', '#756', '#675', '#576', '#657', '#765', '#666'];
  return (
    <VantorelCarousel
      controller={controller}
      height={200}
      pages={colours.map((background) => <div key={background} style={{ background, height: '100%' }} />)}
    />
  );
}

/**
 * LongList and Carousel are entered as components because they use hooks; the step holds no state
 * here and is written inline.
 */
export const samples: Samples = {
  'Long list': LongList,
  Carousel,
  'Scrollable step': () => (
    <div style={{ height: 300 }}>
      <VantorelScrollableStep
        content={paragraph}
        bottomCta={
          <VantorelButton type="primary" size="expanded" label="Zur Versteigerung anmelden" rounded />
        }
      />
    </div>
  ),
};
