import type { ReactNode } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { useContainer } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPopup } from '#theme/layers/popup';
import { Initializer } from '#theme/pages/initializer';
import styles from './show-helper-popup.module.css';

interface Props {
  /** The room of an exhibition, not a lot among others. */
  isExhibition?: boolean;
  children: ReactNode;
}

/** Explains once on each device by which gestures the screen inside is used. */
export function ShowHelperPopup({ isExhibition = false, children }: Props) {
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const showIfNeeded = async () => {
    const { isExpoSwipeHelperRead, isLotSwipeHelperRead } = VantorelPreferenceKey;
    const key = isExhibition ? isExpoSwipeHelperRead : isLotSwipeHelperRead;
    const preferences = container.read(sharedPreferencesProvider);
    if (await preferences.getBool(key, false)) return;
    // A linked page brings others below it, which have nothing to explain yet.
    if (navigator.top?.id !== id) return;
    await VantorelPopup.show(navigator, { child: <Popup isExhibition={isExhibition} /> });
    await preferences.setBool(key, true);
  };
  return (
    <Initializer onInit={() => void showIfNeeded()} afterFirstFrame>
      {children}
    </Initializer>
  );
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
