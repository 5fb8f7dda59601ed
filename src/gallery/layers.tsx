/*
 * Shows sheets, popups, dialogs, toasts, notices and tooltips. For the layers that open over a
 * page, Screen builds a container with its own navigator, pushes a page of text and then calls the
 * opener it was given. LayerStack, drawn under that same container, is what puts the result on
 * screen. The openers are module constants that take the navigator as argument, while notices and
 * tooltips are drawn in place without one.
 */
import { type ReactNode, useEffect, useState } from 'react';
import type { Navigator } from '#navigation/navigator';
import { navigatorProvider } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { VantorelCupertinoSheet } from '#theme/layers/cupertino-sheet';
import { VantorelDialog } from '#theme/layers/dialog';
import { LayerStack } from '#theme/layers/layer-stack';
import { NotificationLayout } from '#theme/layers/notification-layout';
import { VantorelPopup } from '#theme/layers/popup';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { VantorelTooltip, VantorelTooltipsContainer } from '#theme/layers/tooltip';
import type { Samples } from './samples';

const text =
  'Ihr Höchstgebot wird vertraulich behandelt und nur so weit ausgeschöpft, wie es nötig ist, um andere Bieterinnen und Bieter zu überbieten.';

/** A screen of its own, on which something is opened. */
function Screen({ open }: { open: (navigator: Navigator) => void }) {
  // One container for the life of the component. Built in the body instead, each render would
  // bring a new one, and with it a new navigator and another run of the effect.
  const [container] = useState(() => new Container());
  useEffect(() => {
    const navigator = container.read(navigatorProvider);
    // StrictMode runs effects twice in development. The second run finds the page already pushed
    // and stops; without this check the page and the layer on it would be opened twice.
    if (navigator.state.length > 0) return;
    // The page goes in first so that the layer has something beneath it. The space added to the
    // text before repeating keeps the sentences apart.
    void navigator.push(<VantorelLabel text={`${text} `.repeat(20)} size="paragraph500" />);
    open(navigator);
  }, [container, open]);
  // The nested scope replaces the gallery's container for everything inside, so several screens
  // can stand on one gallery page without sharing a stack. The relative position makes this box
  // the reference for absolutely placed descendants.
  return (
    <div
      style={{ position: 'relative', height: '100dvh', marginInline: 'calc(-1 * var(--edge-horizontal))' }}
    >
      <ContainerScope container={container}>
        <LayerStack />
      </ContainerScope>
    </div>
  );
}

function Body({ children }: { children?: ReactNode }) {
  return (
    <div style={{ display: 'grid', gap: 16 }}>
      <VantorelLabel text={text} size="paragraph500" />
      {children}
      <VantorelButton type="primary" size="expanded" label="Gebot verbindlich abgeben" rounded />
    </div>
  );
}

/**
 * Here and in the openers below, void drops what show returns: nobody waits for the layer to close
 * or uses its result.
 */
const openSheet = (navigator: Navigator) =>
  void VantorelBottomSheet.show(navigator, {
    title: 'Automatisches Gebot ändern',
    builder: () => <Body />,
  });
/**
 * Forty repetitions of the text, twice as many as on the page beneath, to show the sheet with
 * content taller than the screen.
 */
const openLongSheet = (navigator: Navigator) =>
  void VantorelBottomSheet.show(navigator, {
    title: 'Datenschutzbestimmungen des Auktionshauses',
    builder: () => <VantorelLabel text={`${text} `.repeat(40)} size="paragraph500" />,
  });
const openPopup = (navigator: Navigator) =>
  void VantorelPopup.show(navigator, { title: 'Gebot bestätigen', child: <Body /> });
/**
 * A dialog has no opener of its own: it travels as the child of a popup, which gets no title
 * because the dialog carries one.
 */
const openDialog = (navigator: Navigator) =>
  void VantorelPopup.show(navigator, {
    child: (
      <VantorelDialog title="Konto löschen">
        <Body />
      </VantorelDialog>
    ),
  });
const openCupertinoSheet = (navigator: Navigator) =>
  void VantorelCupertinoSheet.show(navigator, { child: <Body /> });
/**
 * Ignores the navigator that Screen passes, which TypeScript allows for a callback with fewer
 * parameters. The huge duration keeps the toast up while it is being looked at.
 */
const showToast = () =>
  NotificationSnackBar.showAsToast('Herzlichen Glückwunsch!', 'success', {
    bodyMessage: 'Ihr Gebot wurde erfolgreich abgegeben.',
    leftIcon: 'checkCircle',
    duration: 1e9,
  });

export const samples: Samples = {
  Sheet: () => <Screen open={openSheet} />,
  'Long sheet': () => <Screen open={openLongSheet} />,
  Popup: () => <Screen open={openPopup} />,
  Dialog: () => <Screen open={openDialog} />,
  'Cupertino sheet': () => <Screen open={openCupertinoSheet} />,
  Toast: () => <Screen open={showToast} />,
  Notices: () => (
    <>
      <NotificationLayout
        type="error"
        title="Höchstzahl erreicht"
        body={text}
        leftIcon="information"
        ctaLabel="Erneut versuchen"
        onTap={() => {}}
        onClose={() => {}}
      />
      <NotificationLayout type="info" title="Die Verbindung ist instabil." onClose={() => {}} />
      <NotificationLayout type="success" title="Gespeichert" body="Ihre Adresse wurde geändert." />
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
        body={<VantorelLabel as="p" text={`${text} `.repeat(6)} size="paragraph500" />}
      />
    </div>
  ),
};
