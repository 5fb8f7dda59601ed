/*
 * Dresses the general slide button in fixed icons, colours and sizes, leaving only the text and
 * the action to the caller.
 */
import { VantorelIcon } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { colors } from '../colors';
import { SlideButton } from './slide-button';

/** The house's swipe to confirm. */
export function VantorelUnlockSlider({ label, onConfirm }: { label: string; onConfirm: () => void }) {
  // The label goes in twice because the slide button hides the drawn one from screen readers and
  // names its range input by `aria-label`.
  return (
    <SlideButton
      aria-label={label}
      label={<VantorelLabel size="paragraph500" textAlign="center" text={label} />}
      knobChild={<VantorelIcon icon="arrowRight" />}
      completedChild={<VantorelIcon icon="check" size={20} color={colors.accent} />}
      height="var(--size700)"
      radius="var(--size700)"
      backgroundColor={colors.grey900}
      knobColor={colors.accent}
      completedColor={colors.textPrimary}
      restPosition={0.2}
      onConfirm={onConfirm}
    />
  );
}
