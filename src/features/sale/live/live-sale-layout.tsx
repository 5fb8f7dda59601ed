import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelBackButton } from '#theme/pages/back-button';

/** One live sale, as it is followed and bid in from afar. Only for a signed-in user. */
export function LiveSaleLayout({ saleId }: { saleId: number }) {
  const title = useWatch(saleProvider(saleId), (sale) => dataOf(sale)?.title);
  return <VantorelAppBar title={title ?? ''} leading={<VantorelBackButton />} />;
}
