/*
 * Puts amounts, pickers, lists, a carousel, tooltips and page layouts on show as small working
 * examples. The gallery draws an entry as a component, so Amounts, Sections, LongList and Carousel
 * can use hooks and stand in the record directly, while the other entries are plain functions
 * returning markup. State and controllers belong to a single example; what the examples share are
 * the constant text, paragraph and button.
 */
import { useEffect, useState } from 'react';
import { ViewModePicker } from '#lots/lists/view-mode-picker';
import { PhotosBlockPreview } from '#lots/photos/photos-block-preview';
import { BulletPointList } from '#theme/basics/bullet-point-list';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { RoundedHighlighter } from '#theme/basics/rounded-highlighter';
import { VantorelButton } from '#theme/controls/button';
import { ScrollableSectionPicker } from '#theme/controls/section-picker';
import { VantorelTooltip, VantorelTooltipsContainer } from '#theme/layers/tooltip';
import { VantorelAnimatedAmountLabel } from '#theme/motion/animated-amount-label';
import { VantorelPulseAnimation } from '#theme/motion/pulse-animation';
import { WithVantorelBottomCta } from '#theme/pages/bottom-cta';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { RoundedHeader } from '#theme/pages/rounded-header';
import { VantorelCarousel } from '#theme/scrolling/carousel';
import { PageController } from '#theme/scrolling/page-controller';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { ScrollingFabAnimated } from '#theme/scrolling/scrolling-fab';
import type { Samples } from './samples';

const text =
  'Die Besichtigung der Lose ist während der Öffnungszeiten und nach Vereinbarung möglich; bitte bringen Sie einen Ausweis mit.';
/**
 * React elements are immutable descriptions, so this one can stand in several places, even three
 * times in one list, and each place mounts its own copy.
 */
const paragraph = <VantorelLabel as="p" text={`${text} `.repeat(12)} size="paragraph500" />;
const action = <VantorelButton type="primary" size="expanded" label="Zur Versteigerung anmelden" rounded />;

/**
 * The order makes for varied changes: 12,500 to 13,000 keeps the number of digits, 999 loses two,
 * 1,234,567 gains four, then come a negative value and zero.
 */
const amounts = [12_500, 13_000, 999, 1_234_567, -250, 0];

function Amounts() {
  // One index feeds all three labels, so they change at the same moment and differ only in
  // alignment.
  const [index, setIndex] = useState(0);
  useEffect(() => {
    // The updater form reads the latest index, so the effect can run with an empty dependency list
    // and keep one timer. The remainder wraps the index: after 5 comes 6 % 6 = 0, and a full round
    // of six amounts takes nine seconds. It also keeps the lookup below within the array.
    const timer = setInterval(() => setIndex((before) => (before + 1) % amounts.length), 1500);
    // Without this the timer would go on after unmounting, and StrictMode's second run of the
    // effect would leave two timers advancing the index.
    return () => clearInterval(timer);
  }, []);
  return (['left', 'center', 'right'] as const).map((textAlign) => (
    <VantorelAnimatedAmountLabel
      key={textAlign}
      amount={amounts[index]!}
      currencySymbol="€"
      size="title50"
      fontWeight={500}
      textAlign={textAlign}
    />
  ));
}

function Sections() {
  // The picker is controlled: it reports a tap through onSelect, and the highlighted section moves
  // because this state comes back as selectedIndex.
  const [selected, select] = useState(0);
  const titles = ['Lose', 'Meine Lose', 'Vergangene Lose', 'Informationen', 'Geschäftsbedingungen'];
  return (
    <ScrollableSectionPicker
      sections={titles.map((title) => ({ title }))}
      selectedIndex={selected}
      onSelect={select}
    />
  );
}

function LongList() {
  // The controller is the link between the scrolling box, which hands itself over through the ref,
  // and the two buttons, which receive the same instance. Keeping it in state preserves that link
  // across renders.
  const [controller] = useState(() => new ScrollController());
  // The buttons lie in an absolutely placed row beside the scrolling box, not inside it, so they
  // hold their place at the bottom while the text moves.
  return (
    <div style={{ position: 'relative', height: 400 }}>
      <div ref={controller.attach} style={{ height: '100%', overflow: 'auto' }}>
        {paragraph}
        {paragraph}
        {paragraph}
      </div>
      <div style={{ position: 'absolute', insetInline: 16, bottom: 16, display: 'flex', gap: 16 }}>
        <ScrollToTopButton controller={controller} />
        <ScrollingFabAnimated
          scrollController={controller}
          onTap={() => {}}
          label={<VantorelLabel text="Suchauftrag anlegen" size="paragraph500" />}
          icon={<VantorelIcon icon="bell" />}
          aria-label="Suchauftrag anlegen"
        />
      </div>
    </div>
  );
}

function Carousel() {
  // Created through the initializer so that a new render does not replace the controller the
  // carousel is working with.
  const [controller] = useState(() => new PageController());
  // The colours also serve as keys of the pages, so they must all differ.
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
 * The keys become headings and the last part of each sample's address, so renaming one changes the
 * link to it.
 */
export const samples: Samples = {
  Amounts,
  Sections,
  'Long list': LongList,
  Carousel,
  'Small layouts': () => (
    <>
      <VantorelInfoSection text={text} />
      <RoundedHeader backgroundColor="var(--color-grey700)" insets="24px 8px">
        <VantorelLabel text={text} size="paragraph500" />
      </RoundedHeader>
      <div>
        <RoundedHighlighter text="Neu" />
      </div>
      <BulletPointList
        items={[text, 'Kurz', text].map((item) => (
          <VantorelLabel key={item} text={item} size="paragraph500" />
        ))}
      />
      <VantorelPulseAnimation button={action} />
      <ViewModePicker origin="bids" />
    </>
  ),
  Tooltips: () => (
    <>
      <VantorelTooltip mode="info" text={text} closable />
      <VantorelTooltip mode="error" text="Ihr Gebot wurde nicht angenommen." closable>
        <VantorelButton type="outlined" size="scaledDown" label="Erneut versuchen" />
      </VantorelTooltip>
      <VantorelTooltip mode="success" text="Gespeichert" closable={false} />
      <VantorelTooltip mode="warning" text={text} closable />
    </>
  ),
  'Tooltips over a page': () => (
    <div style={{ height: 300 }}>
      <VantorelTooltipsContainer
        tooltips={[<VantorelTooltip key="1" mode="info" text="Das Los wird gleich aufgerufen." closable />]}
        body={paragraph}
      />
    </div>
  ),
  'Bottom call to action': () => (
    <div style={{ height: 300 }}>
      <WithVantorelBottomCta includeBottomViewInset cta={action}>
        <div style={{ height: '100%', overflow: 'auto' }}>{paragraph}</div>
      </WithVantorelBottomCta>
    </div>
  ),
  'Scrollable step': () => (
    <div style={{ height: 300 }}>
      <VantorelScrollableStep content={paragraph} bottomCta={action} />
    </div>
  ),
  // Four mosaics with 1, 2, 3 and 7 photos, to show how the arrangement depends on the count. The
  // same path fills the whole array, since only the number of photos matters here.
  Mosaics: () => (
    <div style={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 8 }}>
      {[1, 2, 3, 7].map((count) => (
        <PhotosBlockPreview key={count} photos={Array(count).fill('/none.jpg')} onTap={() => {}} />
      ))}
    </div>
  ),
};
