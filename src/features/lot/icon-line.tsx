import { colors } from '#theme/colors';
import { VantorelIcon, type VantorelIconsType } from '#theme/icon';
import { VantorelLabel } from '#theme/label';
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
