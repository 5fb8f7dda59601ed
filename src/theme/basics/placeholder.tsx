/*
 * Fills the place of a picture with a grey icon and a text below the same colour. The icon gets no
 * label and is hidden from screen readers, so `text` has to say what is missing.
 */
import { colors } from '../colors';
import { VantorelIcon, type VantorelIconsType } from './icon';
import { VantorelLabel } from './label';
import look from './placeholder.module.css';

/** Stands in for a picture that does not exist. */
export function VantorelPlaceholder({ icon, text }: { icon: VantorelIconsType; text: string }) {
  return (
    <div className={look.missing}>
      <VantorelIcon icon={icon} color={colors.grey200} />
      <VantorelLabel size="paragraph600" color={colors.grey200} text={text} />
    </div>
  );
}
