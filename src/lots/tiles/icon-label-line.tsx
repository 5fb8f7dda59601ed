import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import styles from './icon-label-line.module.css';

interface Props {
  icon: VantorelIconsType;
  text: string | undefined;
  textColor?: string;
  iconColor?: string;
}

/** One fact about a sale or a lot; nothing without a text. */
export function IconLabelLine({ icon, text, textColor, iconColor }: Props) {
  if (!text) return null;
  return (
    <div className={styles.line}>
      <VantorelIcon icon={icon} color={iconColor ?? textColor ?? colors.grey200} />
      <VantorelLabel
        text={text}
        size="paragraph400"
        maxLines={2}
        overflow="ellipsis"
        color={textColor ?? colors.textPrimary}
      />
    </div>
  );
}

export function IconLabelLineLoading({ icon }: { icon: VantorelIconsType }) {
  return (
    <div className={styles.line}>
      <VantorelIcon icon={icon} color={colors.grey200} />
      <ShimmerText height={12} width={90} />
    </div>
  );
}
