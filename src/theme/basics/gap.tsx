import { type Spacing, spacingCss } from '../spacing';

/** Empty space along the main axis of the flex row or column around it. */
export function VantorelGap({ spacing }: { spacing: Spacing }) {
  return <div aria-hidden style={{ flex: `0 0 ${spacingCss(spacing)}` }} />;
}
