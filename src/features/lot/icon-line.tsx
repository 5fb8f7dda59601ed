/*
 * Puts a grey icon in front of a text, in the line style that the sections of the lot page share.
 */
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import styles from './lot-sections.module.css';

interface Props {
  icon: VantorelIconsType;
  text: string;
}

export function IconLine({ icon, text }: Props) {
  return (
    <span className={styles.line}>
      <VantorelIcon icon={icon} color={colors.grey200} />
      <VantorelLabel text={text} size="paragraph500" />
    </span>
  );
}
