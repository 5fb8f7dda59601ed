/*
 * Puts one icon on a Tap and requires an `aria-label`, as there is no text to name the button. The
 * colours are inline styles: given, they go before those of the class; left out, the style sheet
 * decides.
 */
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { Tap } from '../basics/tap';
import { classNames } from '../class-names';
import look from './icon-button.module.css';

export interface VantorelIconButtonProps {
  onTap: () => void;
  icon: VantorelIconsType;
  backgroundColor?: string;
  borderColor?: string;
  circular?: boolean;
  'aria-label': string;
}

export function VantorelIconButton({
  onTap,
  icon,
  backgroundColor,
  borderColor,
  circular = false,
  'aria-label': label,
}: VantorelIconButtonProps) {
  return (
    <Tap
      aria-label={label}
      onTap={onTap}
      className={classNames(look.button, circular && look.circular)}
      style={{ backgroundColor, borderColor }}
    >
      <VantorelIcon icon={icon} />
    </Tap>
  );
}
