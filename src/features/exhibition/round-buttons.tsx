/*
 * Draws the round buttons over a room: one closes the page, the other switches the tilt on and
 * off. The switch finds its notifier by the layer's id, the same one that moves the picture.
 * Readings flow from followGyroscope into that notifier, and the button keeps the function that
 * ends them.
 */
import { useEffect, useRef } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { followGyroscope } from '#platform/gyroscope';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { Tap } from '#theme/basics/tap';
import { expoNotifierProvider } from './expo-notifier';
import styles from './round-buttons.module.css';

interface Props {
  icon: VantorelIconsType;
  onTap: () => void;
  'aria-label': string;
  'aria-pressed'?: boolean;
}

const RoundButton = ({ icon, ...attributes }: Props) => (
  <Tap {...attributes} className={styles.slot}>
    <span className={styles.circle}>
      <VantorelIcon icon={icon} size={20} color="#000" />
    </span>
  </Tap>
);

export function BackButtonWidget() {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  return <RoundButton icon="backArrow" aria-label={s.back} onTap={() => navigator.close(id)} />;
}

/** Lets the picture follow the tilt of the device. It stays off where that cannot be felt. */
export function ToggleGyroscopeButtonWidget() {
  const s = useTexts();
  const container = useContainer();
  const provider = expoNotifierProvider(useLayer().id);
  const isActive = useWatch(provider, (state) => state.isGyroscopeActive);
  const stop = useRef<() => void>(undefined);
  // The ref is read at unmounting, not when the effect runs and it is still empty, so the readings
  // end with the page.
  useEffect(() => () => stop.current?.(), []);

  const toggle = async () => {
    const notifier = container.read(provider.notifier);
    if (isActive) {
      stop.current?.();
      notifier.toggleGyroscopeStatus();
      return;
    }
    const stopFollowing = await followGyroscope((rate) => notifier.updateCurrentOffset(rate));
    // Without a function to stop there are no readings, and the button stays off.
    if (!stopFollowing) return;
    // Meanwhile the page may have gone, or a second tap may have been faster.
    if (!notifier.mounted || notifier.state.isGyroscopeActive) return stopFollowing();
    // Kept before the state switches, so the next tap finds it. Readings that arrive earlier have
    // no effect, as the notifier ignores them while inactive.
    stop.current = stopFollowing;
    notifier.toggleGyroscopeStatus();
  };
  return (
    <RoundButton
      icon={isActive ? 'gyrosEnabled' : 'gyrosDisabled'}
      aria-label={s.tilt}
      aria-pressed={isActive}
      onTap={() => void toggle()}
    />
  );
}
