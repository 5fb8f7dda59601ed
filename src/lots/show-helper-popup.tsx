import { useEffect, useEffectEvent } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { useContainer } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPopup } from '#theme/layers/popup';
import styles from './show-helper-popup.module.css';

interface Options {
  /** The room of an exhibition, not a lot among others. */
  isExhibition?: boolean;
  /** There is something to use yet. */
  isReady: boolean;
}

/** Explains once on each device by which gestures the screen is used. */
export function useHelperPopup({ isExhibition = false, isReady }: Options) {
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const showIfNeeded = useEffectEvent(async () => {
    const { isExpoSwipeHelperRead, isLotSwipeHelperRead } = VantorelPreferenceKey;
    const key = isExhibition ? isExpoSwipeHelperRead : isLotSwipeHelperRead;
    const preferences = container.read(sharedPreferencesProvider);
    if (await preferences.getBool(key, false)) return;
    // A linked page brings others below it, which have nothing to explain yet.
    if (navigator.top?.id !== id) return;
    await VantorelPopup.show(navigator, { child: <Popup isExhibition={isExhibition} /> });
    await preferences.setBool(key, true);
  });
  useEffect(() => {
    if (!isReady) return;
    // What it explains is seen first.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => void showIfNeeded());
    });
    return () => cancelAnimationFrame(frame);
  }, [isReady]);
}

function Popup({ isExhibition }: { isExhibition: boolean }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  return (
    <div className={styles.popup}>
      <VantorelIcon icon="swipeHorizontal" size={42} />
      <VantorelLabel text={s.lotDetailSwipeHelperTitle} size="titleEdito" medium as="h2" textAlign="center" />
      <VantorelLabel
        text={isExhibition ? s.exhibitionNavigation : s.lotDetailSwipeHelperDescription}
        size="paragraph500"
        as="p"
        textAlign="center"
      />
      <VantorelButton
        type="primary"
        size="scaledDown"
        label={s.lotDetailSwipeHelperCloseButton}
        onTap={() => navigator.close(id)}
      />
    </div>
  );
}
