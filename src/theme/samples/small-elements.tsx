/*
 * Holds example uses of the theme's small components, as functions kept under a title in samples.
 * Calling an entry gives the elements to show, so nothing is built before it is asked for. Most
 * entries are plain markup with fixed texts and sizes; progress and pictures are handed to
 * components of their own. Handlers either do nothing or drive the example itself, as with the
 * percentage in Progress and the confetti controller that a button and its display share.
 */
import { useState } from 'react';
import { VantorelAppBar } from '../app-bar';
import { VantorelAppBarButton } from '../app-bar-button';
import { VantorelButton } from '../button';
import { VantorelCircleIcon } from '../circle-icon';
import { VantorelCircularLoader } from '../circular-loader';
import { colors } from '../colors';
import { ConfettiController, VantorelConfetti } from '../confetti';
import { VantorelDivider, VantorelShortDivider } from '../divider';
import { EmptyState } from '../empty-state';
import { GroupTitle } from '../group-title';
import { VantorelIcon } from '../icon';
import { VantorelIconButton } from '../icon-button';
import { IconLabel } from '../icon-label';
import { ImagePlaceholder } from '../image-placeholder';
import { VantorelLabel } from '../label';
import { VantorelPlaceholder } from '../placeholder';
import { VantorelProgressBar } from '../progress-bar';
import { ShimmerCard, ShimmerPicker, ShimmerText } from '../shimmer';
import { VantorelTheme } from '../theme';
import type { Samples } from './samples';

/**
 * Gives the examples a tap handler where the tap itself has nothing to show.
 */
const nothing = () => {};
/**
 * Made once for the module, so that the button and the display in the confetti entry get the same
 * object on every render. One made inside the entry would be replaced whenever the entry is called
 * again.
 */
const confetti = new ConfettiController(1000);

function Progress() {
  // The outer two bars stay at the ends of the range while the button moves the value between
  // them: from 25 the first tap leads to 50, the next to 75.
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
      <VantorelCircularLoader size="small" />
      <VantorelCircularLoader size="regular" />
      <VantorelCircularLoader size="big" color={colors.textPrimary} />
    </>
  );
}

function Pictures() {
  const { accountImage, onBoardingImage } = VantorelTheme.of().imageURIs;
  // The address serves as the key, so the two images need different ones. Both are cropped to the
  // same height, and the crop keeps their upper edge.
  return [accountImage, onBoardingImage].map((address) => (
    <img
      key={address}
      src={address}
      alt=""
      style={{ width: '100%', height: 260, objectFit: 'cover', objectPosition: 'top' }}
    />
  ));
}

/**
 * An entry that needs hooks returns a component, as Progress does, so that the state belongs to
 * that component and not to whoever calls the entry. The empty state's onRefresh resolves after
 * 1.5 seconds, which leaves time to see the refresh under way.
 */
export const samples: Samples = {
  'App bars': () => (
    <>
      <VantorelAppBar
        title="Persönliche Angaben und Benachrichtigungseinstellungen"
        action={<VantorelAppBarButton icon="share" aria-label="Teilen" onTap={nothing} />}
      />
      <VantorelAppBar
        leading={<VantorelAppBarButton icon="user" aria-label="Konto" onTap={nothing} />}
        titleWidget={<VantorelIcon icon="brisel" size={26} />}
        action={<VantorelAppBarButton icon="calendarBlank" label="Mai" showIndicator onTap={nothing} />}
      />
      <VantorelAppBar showBackButton={false} title="Ohne Zurück" />
    </>
  ),
  'Small elements': () => (
    <>
      <div style={{ display: 'flex', gap: 12 }}>
        <VantorelIconButton icon="list" aria-label="Liste" onTap={nothing} />
        <VantorelIconButton
          icon="squares"
          aria-label="Raster"
          backgroundColor={colors.grey700}
          onTap={nothing}
        />
        <VantorelIconButton icon="plus" aria-label="Mehr" circular onTap={nothing} />
        <VantorelCircleIcon icon="check" radius={5} iconSize={5} />
      </div>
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
      <VantorelDivider label={<VantorelLabel size="paragraph600" text="oder" />} />
      <VantorelShortDivider />
      <GroupTitle title="Mai 2027" backgroundColor={colors.grey700} textColor={colors.textPrimary} />
    </>
  ),
  'Progress and loaders': () => <Progress />,
  // The picture placeholders take the room they are given, so the grid sets it: a row 110 high in
  // three equal columns. At a width of 376 the two gaps of 8 leave 360, or 120 for each.
  Placeholders: () => (
    <>
      <ShimmerText height={12} width={160} />
      <ShimmerCard height={160} width={170} />
      <ShimmerPicker />
      <div style={{ display: 'grid', gridTemplateColumns: 'repeat(3, 1fr)', height: 110, gap: 8 }}>
        <ImagePlaceholder mode="loading" />
        <ImagePlaceholder mode="error" />
        <VantorelPlaceholder icon="image" text="Kein Foto" />
      </div>
    </>
  ),
  'Empty state': () => (
    <div style={{ height: 500 }}>
      <EmptyState
        icon="heartEmpty"
        title="Sie haben noch keine Lose gemerkt"
        description="Tippen Sie auf das Herz eines Loses, um es hier wiederzufinden."
        action={<VantorelButton type="primary" size="scaledDown" label="Lose entdecken" onTap={nothing} />}
        onRefresh={() => new Promise((resolve) => setTimeout(resolve, 1500))}
      />
    </div>
  ),
  // The relative position makes this box the reference for anything inside that is positioned
  // absolutely.
  Confetti: () => (
    <div style={{ position: 'relative', height: 600 }}>
      <VantorelButton type="primary" size="expanded" label="Zuschlag!" onTap={() => confetti.play()} />
      <VantorelConfetti controller={confetti} />
    </div>
  ),
  Pictures: () => <Pictures />,
};
