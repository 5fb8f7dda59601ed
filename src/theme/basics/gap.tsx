import { type Spacing, spacingCss } from '../spacing';

/** Empty space along the main axis of the flex row or column around it, and downwards anywhere else. */
export function VantorelGap({ spacing }: { spacing: Spacing }) {
  const size = spacingCss(spacing);
  return <div aria-hidden style={{ flex: `0 0 ${size}`, height: size }} />;
}
