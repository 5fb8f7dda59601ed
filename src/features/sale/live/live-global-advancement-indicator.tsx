/*
 * Shows the progress of a live sale as a whole percentage in a tag.
 */
import { useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelTag } from '#theme/basics/tag';
import { colors } from '#theme/colors';
import { liveSaleAdvancementProvider } from './live-providers';

/** How much of the sale is over. */
export function LiveGlobalAdvancementIndicator({ saleId }: { saleId: number }) {
  // Cut off rather than rounded: a share of 0.999 gives 99, so 100 waits for the end.
  const percent = useWatch(liveSaleAdvancementProvider(saleId), (share) => Math.trunc(share * 100));
  return (
    <VantorelTag icon="liveLevel" color={colors.brand}>
      <VantorelLabel text={`${percent} %`} size="paragraph500" />
    </VantorelTag>
  );
}
