import { unauthenticatedHotelApiProvider } from '#backend/anonymous-repository';
import { asyncFamily } from '#state/async';

/** The room in which a sale is on display, with its picture. */
export const expoV360Provider = asyncFamily(async (ref, saleId: number) => {
  const api = await ref.read(unauthenticatedHotelApiProvider.future);
  const expo = (await api.expoIdGet({ id: saleId })).data?.expo;
  if (!expo?.v360) throw new Error(`Sale ${saleId} has no room to visit`);
  return expo;
});
