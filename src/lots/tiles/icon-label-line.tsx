/*
 * Sets an icon beside a short text, and offers a matching line with a shimmer for the time before
 * the text is known.
 */
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { IconLabel } from '#theme/basics/icon-label';
import { ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import type { VantorelLabelSize } from '#theme/theme';
import styles from './icon-label-line.module.css';

interface Props {
  icon: VantorelIconsType;
  text: string | undefined;
  size?: VantorelLabelSize;
  textColor?: string;
  iconColor?: string;
  maxLines?: number;
}

/** One fact about a sale or a lot; nothing without a text. */
export function IconLabelLine(props: Props) {
  const { icon, text, size = 'paragraph400', textColor, maxLines = 2 } = props;
  // The icon follows the text's colour unless it has its own; with neither it is grey200, while
  // the text's colour is left to IconLabel.
  return (
    <IconLabel
      leadingIcon={icon}
      iconSize={4}
      iconColor={props.iconColor ?? textColor ?? colors.grey200}
      label={text}
      labelSize={size}
      color={textColor}
      maxLines={maxLines}
    />
  );
}

/**
 * Takes the same icon, so only the text seems to arrive later.
 */
export function IconLabelLineLoading({ icon }: { icon: VantorelIconsType }) {
  return (
    <div className={styles.line}>
      <VantorelIcon icon={icon} color={colors.grey200} />
      <ShimmerText height={12} width={90} />
    </div>
  );
}
