/*
 * Maps headings to functions that each draw one group of theme elements with fixed sample content.
 * The values of `samples` are functions, so a group is built only when its function is called. The
 * groups that hold state or read the theme, `Progress` and `Pictures`, are components of their
 * own, and their entries merely mount them. The confetti group differs in that its button and its
 * animation meet in one controller that is made when the module loads.
 */
import { useState } from 'react';
import { VantorelCircleIcon } from '#theme/basics/circle-icon';
import { VantorelCircularLoader } from '#theme/basics/circular-loader';
import { VantorelDivider, VantorelShortDivider } from '#theme/basics/divider';
import { GroupTitle } from '#theme/basics/group-title';
import { VantorelIcon } from '#theme/basics/icon';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelPlaceholder } from '#theme/basics/placeholder';
import { VantorelProgressBar } from '#theme/basics/progress-bar';
import { ShimmerCard, ShimmerPicker, ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelIconButton } from '#theme/controls/icon-button';
import { ConfettiController, VantorelConfetti } from '#theme/motion/confetti';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';
import { EmptyState } from '#theme/pages/empty-state';
import { ImagePlaceholder } from '#theme/pictures/image-placeholder';
import { VantorelTheme } from '#theme/theme';
import type { Samples } from './samples';

/**
 * Stands in wherever a control wants a handler but the sample has nothing to do, so a tap changes
 * nothing here.
 */
const nothing = () => {};
/**
 * Lives outside the render function because the button that calls `play()` and the
 * `VantorelConfetti` that listens must hold the same instance; one made during rendering would be
 * replaced on the next render.
 */
const confetti = new ConfettiController();

/**
 * React keeps the percentage per mounted instance, so a group that is left and opened again starts
 * afresh at 25.
 */
function Progress() {
  // A tap adds 25 and wraps at 100: 25, 50, 75, 0 and then 25 again. The full state is therefore
  // never reached by tapping; the fixed bar at 100 shows it.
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

/**
 * Reads the theme while rendering, not when the module loads. Both pictures fill the width at a
 * fixed 260 pixels, where `cover` cuts off what is too much and `top` makes the cut fall on the
 * lower part.
 */
function Pictures() {
  const { accountImage, onBoardingImage } = VantorelTheme.of().imageURIs;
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
 * The `Samples` type checks this object, and its keys are the headings. The refresh in the empty
 * state resolves after 1.5 seconds, which leaves time to see the element waiting.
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
  // The last three share a grid of equal columns 110 pixels high, so that loading, failed and
  // missing pictures can be compared at the same size.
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
  // The relative position makes this box the frame for whatever is positioned absolutely inside
  // it, and the fixed height gives that frame 600 pixels.
  Confetti: () => (
    <div style={{ position: 'relative', height: 600 }}>
      <VantorelButton type="primary" size="expanded" label="Zuschlag!" onTap={() => confetti.play()} />
      <VantorelConfetti controller={confetti} />
    </div>
  ),
  Pictures: () => <Pictures />,
};
