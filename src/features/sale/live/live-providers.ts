import { datedBy } from '#domain/lot';
import { LotContext } from '#domain/lot-context';
import { showable } from '#domain/showable';
import { dataOf } from '#state/async';
import { family } from '#state/provider';
import { liveStateProvider } from './live-sale-notifier';
import { advancementOf, currentLotOf, type LiveSaleState, nextAmountOf } from './live-sale-state';

/** One value of a live sale: who watches it is told only when it changes. */
const view = <T>(of: (state: LiveSaleState | undefined) => T) =>
  family((ref, saleId: number) => of(dataOf(ref.watch(liveStateProvider(saleId)))));

const none: readonly never[] = [];

export const liveSaleProvider = view((state) => (state && 'sale' in state ? state.sale : undefined));
export const liveSaleStatusProvider = view((state) =>
  state && 'status' in state ? state.status : undefined,
);
export const liveSaleAdvancementProvider = view(advancementOf);
export const liveInfoMessagesProvider = view((state) =>
  state?.kind === 'connected' ? state.infoMessages : none,
);

export const currentLiveLotProvider = view(currentLotOf);
export const liveHasLotSelectedProvider = view((state) => currentLotOf(state) !== undefined);
/** The room names the amounts: the app knows no steps of its own. */
export const suggestedBidAmountProvider = view((state) => nextAmountOf(currentLotOf(state)));

export const lastBidAmountProvider = view((state) => {
  const lot = currentLotOf(state);
  if (lot?.kind === 'starting') return lot.startingPrice;
  if (lot?.kind === 'bidding') return lot.lastBid.amount;
  return lot?.kind === 'tendered' ? lot.amount : undefined;
});

/** Also after the hammer, when the lot is the user's. */
export const isLastBidderProvider = view((state) => {
  const lot = currentLotOf(state);
  return lot?.kind === 'bidding' ? lot.isLastBidFromMe : lot?.kind === 'tendered' && lot.isWonByMe;
});

export const isFreeBidEnabledProvider = view((state) => {
  const kind = currentLotOf(state)?.kind;
  return state?.kind === 'connected' && state.isFreebidEnabled && (kind === 'starting' || kind === 'bidding');
});

export const liveLotsProvider = view((state) => (state && 'lots' in state ? state.lots : none));

/** The lots without what happens to them: the same through all bids. */
const recordsProvider = family((ref, saleId: number) =>
  ref.watch(liveLotsProvider(saleId)).map(({ lot }) => lot),
);

const placesProvider = family(
  (ref, saleId: number) => new Map(ref.watch(recordsProvider(saleId)).map(({ id }, index) => [id, index])),
);

export interface LotAndSaleId {
  readonly saleId: number;
  readonly lotId: number | undefined;
}

export const lotIndexInListProvider = family((ref, { saleId, lotId }: LotAndSaleId) =>
  ref.watch(placesProvider(saleId)).get(lotId),
);

/** A lot as tiles and sheets see it; nothing when the house sent too little of it. */
export const liveLotContextProvider = family(
  (ref, { saleId, lotId }: LotAndSaleId) => {
    const lot = ref.watch(recordsProvider(saleId)).find(({ id }) => id === lotId);
    const sale = ref.watch(liveSaleProvider(saleId));
    const fees = sale?.fees ?? 0;
    return lot && showable([lot], (one) => LotContext.fromDozLotLive(datedBy(one, sale), saleId, fees))[0];
  },
  // Equal contexts can differ in what the lot was sold for.
  { same: Object.is },
);

export const currentLiveLotIndexProvider = family((ref, saleId: number) => {
  const lotId = ref.watch(currentLiveLotProvider(saleId), (lot) => lot?.lot.id);
  return lotId === undefined ? undefined : ref.watch(lotIndexInListProvider({ saleId, lotId }));
});

/** The current lot and those that follow it. */
export const futureLiveLotProvider = family((ref, saleId: number) =>
  ref.watch(recordsProvider(saleId)).slice(ref.watch(currentLiveLotIndexProvider(saleId)) ?? 0),
);

/** The latest first. */
export const pastLiveLotProvider = family((ref, saleId: number) =>
  ref
    .watch(recordsProvider(saleId))
    .slice(0, ref.watch(currentLiveLotIndexProvider(saleId)) ?? 0)
    .reverse(),
);
