/*
 * Shows the basic theme components with fixed German sample content, so that their looks can be
 * compared side by side. The exported record maps the name of each sample to a function that
 * renders it. Most entries are static markup; the progress sample alone keeps state, in a
 * component of its own. The label and icon samples are taken over whole from the shared sections.
 */
import { useState } from 'react';
import { BulletPointList } from '#theme/basics/bullet-point-list';
import { VantorelChipIndicator } from '#theme/basics/chip-indicator';
import { VantorelCircleIcon } from '#theme/basics/circle-icon';
import { VantorelCircularLoader } from '#theme/basics/circular-loader';
import { VantorelDivider, VantorelShortDivider } from '#theme/basics/divider';
import { VantorelGap } from '#theme/basics/gap';
import { GroupTitle } from '#theme/basics/group-title';
import { VantorelIcon } from '#theme/basics/icon';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { VantorelPlaceholder } from '#theme/basics/placeholder';
import { VantorelProgressBar } from '#theme/basics/progress-bar';
import { RoundedHighlighter } from '#theme/basics/rounded-highlighter';
import { SafeHtml, VantorelMarkdown } from '#theme/basics/safe-html';
import { ShimmerCard, ShimmerPicker, ShimmerText } from '#theme/basics/shimmer';
import { VantorelTag } from '#theme/basics/tag';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import type { Samples } from './samples';
import { IconsSection, LabelsSection } from './sections';

/**
 * Stands in for a tap handler where a sample only has to look and feel tappable.
 */
const nothing = () => {};
/**
 * Long on purpose, with typographic quotes, a currency sign and umlauts. The samples join it two
 * or three times to outgrow a line, or two with maxLines, and so bring out the ellipsis.
 */
const sentence = 'Höchstgebot für „Stillleben mit Zitronen“: 12 400 € zuzüglich Aufgeld';

/**
 * The outer bars stay at the two ends, 0 and 100, for comparison, while the middle one follows the
 * state.
 */
function Progress() {
  // Each tap adds 25 modulo 100: 25 becomes 50, then 75, then 0. The state itself never reaches
  // 100.
  const [percent, setPercent] = useState(25);
  return (
    <>
      {[0, percent, 100].map((value) => (
        <VantorelProgressBar key={value} percent={value} aria-label="Fortschritt" />
      ))}
      <VantorelButton
        type="outlined"
        size="scaledDown"
        label="Weiter"
        onTap={() => setPercent((percent + 25) % 100)}
      />
    </>
  );
}

/**
 * The keys serve as the names of the samples, so they must differ from one another. In the long
 * texts, JSX decodes the character entities of a quoted attribute before the component sees them:
 * the label gets a bare less-than sign, a no-break space and a line separator, while the tags for
 * the break and the bold word arrive as written. To hand over an entity undecoded, the string
 * would have to stand in braces. The same goes for the no-break space in the outside texts.
 */
export const samples: Samples = {
  Labels: LabelsSection,
  'Long texts': () => (
    <>
      <VantorelLabel size="paragraph500" medium text="Mittlere Stärke" />
      <VantorelLabel size="paragraph500" italic underline text="Kursiv, unterstrichen" />
      <VantorelLabel
        size="paragraph500"
        text="Höhe &lt; 10&nbsp;cm,<br>Länge &gt; 5&nbsp;cm <b>fett</b>&#8232;neue Zeile"
      />
      <VantorelLabel size="paragraph500" overflow="ellipsis" text={`${sentence} ${sentence}`} />
      <VantorelLabel
        size="paragraph500"
        overflow="ellipsis"
        maxLines={2}
        text={`${sentence} ${sentence} ${sentence}`}
      />
      <VantorelLabel size="title100" autoSize maxLines={1} overflow="ellipsis" text={sentence} />
    </>
  ),
  'Icon and text': () => (
    <>
      <IconLabel
        leadingIcon="mapPin"
        trailingIcon="arrowRight"
        iconSize={4}
        labelSize="paragraph500"
        label="Salle 5, Hôtel des ventes"
        onTap={nothing}
      />
      <IconLabel
        leadingIcon="calendarBlank"
        iconSize={4}
        labelSize="paragraph500"
        color={colors.grey200}
        label="Donnerstag, 14. Mai, 14 Uhr"
      />
    </>
  ),
  // The second tile nests one tap target in another: the outer one sets holdsTaps, and the inner
  // one has a handler of its own. Both carry an aria-label, the inner one because it shows nothing
  // but an icon. Its fit-content width keeps it from stretching across the tile, so that the rest
  // of the tile stays free for the outer tap.
  Tap: () => (
    <>
      <Tap padding="8px" onTap={nothing}>
        <VantorelLabel size="paragraph500" text="Antippen" />
      </Tap>
      <VantorelGap spacing={4} />
      <Tap padding="8px" holdsTaps aria-label="Kachel" onTap={nothing}>
        <VantorelLabel size="paragraph500" text="Kachel mit eigenem Knopf" />
        <Tap onTap={nothing} padding="8px" style={{ width: 'fit-content' }} aria-label="Merken">
          <VantorelIcon icon="heartEmpty" />
        </Tap>
      </Tap>
    </>
  ),
  'Tags and dots': () => (
    <>
      <div style={{ display: 'flex', gap: 8, flexWrap: 'wrap' }}>
        <VantorelTag color={colors.grey700}>
          <VantorelLabel size="paragraph600" text="Live-Auktion" />
        </VantorelTag>
        <VantorelTag color={colors.accent} icon="liveLevel">
          <VantorelLabel size="paragraph600" text="Läuft" />
        </VantorelTag>
        <VantorelTag color={colors.grey700} icon="timer" iconSize={4}>
          <VantorelLabel size="paragraph600" text="Endet in 2 Stunden" />
        </VantorelTag>
        <RoundedHighlighter text="Neu" />
      </div>
      <div style={{ display: 'flex', gap: 24 }}>
        <VantorelChipIndicator visible>
          <VantorelIcon icon="bell" size={24} />
        </VantorelChipIndicator>
        <VantorelChipIndicator visible size={8}>
          <VantorelIcon icon="bell" size={24} />
        </VantorelChipIndicator>
        <VantorelChipIndicator visible={false}>
          <VantorelIcon icon="bell" size={24} />
        </VantorelChipIndicator>
        <VantorelCircleIcon icon="check" radius={5} iconSize={5} />
      </div>
    </>
  ),
  'Dividers and titles': () => (
    <>
      <VantorelDivider label={<VantorelLabel size="paragraph600" text="oder" />} />
      <VantorelShortDivider />
      <GroupTitle title="Mai 2027" backgroundColor={colors.grey700} textColor={colors.textPrimary} />
    </>
  ),
  'Bullet points': () => (
    <BulletPointList
      items={[sentence, 'Kurz', `${sentence} ${sentence}`].map((item) => (
        <VantorelLabel key={item} text={item} size="paragraph500" />
      ))}
    />
  ),
  'Outside texts': () => (
    <>
      <SafeHtml text="<h3>Zahlung</h3><p>Das <b>Aufgeld</b> beträgt <a href='https://example.test'>25&nbsp;%</a>.</p><ul><li>Bar</li><li>Karte</li></ul>" />
      <VantorelMarkdown text="Schreiben Sie *bitte* an [hilfe@example.test](mailto:hilfe@example.test)." />
    </>
  ),
  // The entry itself calls no hook. The percentage lives in the Progress element, so the entry can
  // be called as a plain function or mounted as a component alike.
  Progress: () => <Progress />,
  // Pairs both kinds of loader at each size. Only the big circular one is given a colour;
  // undefined leaves the others to their default. The const assertion keeps the sizes as literal
  // types, where a plain array would widen them to string.
  Loaders: () => (
    <>
      {(['small', 'regular', 'big'] as const).map((size) => (
        <div key={size} style={{ display: 'flex', gap: 24 }}>
          <VantorelLoader size={size} />
          <VantorelCircularLoader size={size} color={size === 'big' ? colors.textPrimary : undefined} />
        </div>
      ))}
    </>
  ),
  // The placeholder is given no size of its own here, so the box of 110 by 110 around it sets the
  // room that it has. The first two shimmers take their measures as props instead.
  Placeholders: () => (
    <>
      <ShimmerText height={12} width={160} />
      <ShimmerCard height={160} width={170} />
      <ShimmerPicker />
      <div style={{ height: 110, width: 110 }}>
        <VantorelPlaceholder icon="image" text="Kein Foto" />
      </div>
    </>
  ),
  Icons: IconsSection,
  // The last two entries draw the same icon at the same size, once with a label and once with a
  // blend mode, so the effect of blending can be seen directly.
  Logos: () => (
    <>
      <VantorelIcon icon="brisel" size={26} label="Brisel Online" />
      <VantorelIcon icon="corvalet" size={32} label="Corvalet" />
      <VantorelIcon icon="corvalet" size={32} blendMode="dstIn" />
    </>
  ),
};
