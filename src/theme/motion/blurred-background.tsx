/*
 * Lays content over a blurred background by putting both in the same grid cell. The content is
 * positioned, since the filtered layer would otherwise be painted over it.
 */
import type { ReactNode } from 'react';

export type VantorelBlur = 'none' | 'light' | 'medium' | 'strong';

export interface VantorelBlurredBackgroundProps {
  blur: VantorelBlur;
  background?: ReactNode;
  children: ReactNode;
  /**
   * Cuts off what reaches over the box, such as the blur's soft edge.
   */
  clip?: boolean;
}

/** Content over a blurred background; without blur the background isn't drawn. */
export function VantorelBlurredBackground({
  blur,
  background,
  children,
  clip = false,
}: VantorelBlurredBackgroundProps) {
  return (
    <div style={{ display: 'grid', overflow: clip ? 'clip' : undefined }}>
      {blur !== 'none' && (
        <div aria-hidden style={{ gridArea: '1 / 1', filter: `var(--blur-${blur})` }}>
          {background}
        </div>
      )}
      <div style={{ gridArea: '1 / 1', position: 'relative', minWidth: 0 }}>{children}</div>
    </div>
  );
}
