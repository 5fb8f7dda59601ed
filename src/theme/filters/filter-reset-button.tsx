/*
 * Shows an underlined label in a padded area that takes taps, and leaves to its caller what a tap
 * resets.
 */
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { colors } from '../colors';

export function FilterResetButton({ label, onTap }: { label: string; onTap: () => void }) {
  return (
    <Tap onTap={onTap} padding="8px" splashColor={colors.grey500}>
      <VantorelLabel text={label} size="paragraph500" underline />
    </Tap>
  );
}
