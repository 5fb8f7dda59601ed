import type { DozLot } from '#backend/api/lot';
import { ApiErrors } from '#backend/api-errors';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { hashedIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { DozLotExtension, endOf, isTimed } from '#domain/lot';
import { HttpFailure, isPassing, isRefusal } from '#platform/http';
import { Logger } from '#platform/log';
import { at } from '#platform/timer';
import type { Ref } from '#state/provider';
import { lag, type RecentChanges } from '#state/recent-changes';
import { fetchLists, toldBy } from './bid-lists';
import type { Answer, LotOfSale, Operation } from './orders';
import { UserBidsData } from './user-bids-data';

const logger = new Logger('orders');

/** How often the house is asked what became of an order, in milliseconds. */
const askEvery = 2000;

/** For how long it is asked though it refuses to tell, in milliseconds. */
const persistence = 30_000;

interface Outcome {
  /** Where the order stands. */
  readonly answer?: Answer | undefined;
  /** Why it doesn't. */
  readonly errors?: ApiErrors;
  /** The house itself has said no. Otherwise it may stand all the same, and show later. */
  readonly isRefused?: boolean;
}

/** Sends a bid or an order to the house. `ref` goes with the user whose it is. */
export async function placeOrder<Given extends LotOfSale>(
  ref: Ref,
  operation: Operation<Given>,
  order: Given,
  recent: RecentChanges<UserBidsData>,
): Promise<Outcome> {
  try {
    const { data: answer } = await operation.send(ref.read(authenticatedApisProvider), order);
    if (!answer) throw new Error('The house has answered an order with nothing');
    return { answer };
  } catch (error) {
    logger.severe('An order was not taken', error);
    const errors = errorsOf(error);
    // What is gone already needs no cancelling; and after a lost answer the order may stand.
    const isRefused = isRefusal(error) && errors.messageCode !== operation.doneAlready;
    const answer = isRefused ? undefined : await standingOf(ref, operation, order, recent);
    return answer ? { answer } : { errors, isRefused };
  }
}

function errorsOf(error: unknown): ApiErrors {
  const body = error instanceof HttpFailure ? error.response?.data : undefined;
  const { messageCode, params } = Object(body);
  return new ApiErrors(typeof messageCode === 'string' ? messageCode : 'unknown', Object(params));
}

/**
 * Makes up for a lost answer, if the order stands. Waits until the house itself has told: nothing else is worth
 * telling the user.
 */
async function standingOf<Given extends LotOfSale>(
  ref: Ref,
  operation: Operation<Given>,
  order: Given,
  recent: RecentChanges<UserBidsData>,
): Promise<Answer | undefined> {
  const settledAt = Date.now() + lag;
  let refusedSince: number | undefined;
  while (ref.mounted) {
    const askedAt = Date.now();
    try {
      const lists = await fetchLists(ref.read(authenticatedApisProvider));
      const told = toldBy(lists, UserBidsData.zero);
      const amountIn = ({ bids, autobids }: UserBidsData) =>
        ({ bids, ...autobids })[operation.list].get(order.lotId);
      const current = await lotNow(ref, order);
      const lot = isLed(ref, current) ? current : undefined;
      const hasWon = lot !== undefined && DozLotExtension.isClosed(lot);
      // The house can name the winner before the amount, which is then that of the last bid.
      const price = (hasWon && (DozLotExtension.soldAmount(lot) || lot.currentBid)) || Infinity;
      const lead = operation.list === 'bids' ? lot?.currentBid : undefined;
      const listed = amountIn(told) ?? lead;
      // What is missing from a list with gaps may stand all the same.
      if (listed === undefined && !lists[operation.list].isWhole && !hasWon)
        throw new Error('The house doesn’t tell');
      const expected = amountIn(recent.over(told, askedAt));
      if (operation.stands({ listed, expected, hasWon, price }, order))
        return { isWinning: lot !== undefined, currentAmount: lot?.currentBid, nextAmount: lot?.nextBid };
      if (askedAt >= settledAt || isClosing(current)) return undefined;
    } catch (error) {
      const now = Date.now();
      refusedSince = isPassing(error) ? undefined : (refusedSince ?? now);
      if (refusedSince !== undefined && now - refusedSince > persistence) break;
    }
    await new Promise<void>((resolve) => at(askedAt + askEvery, resolve));
  }
  return undefined;
}

/** Whoever was turned away must be able to try again at once. */
function isClosing(lot: DozLot): boolean {
  const left = endOf(lot) * 1000 - Date.now();
  return isTimed(lot) && left > 0 && left < 15_000;
}

/** Whether the user leads on the lot or has won it. */
const isLed = (ref: Ref, lot: DozLot) => DozLotExtension.isHeldBy(lot, ref.read(hashedIdProvider));

/** The same, as the house tells it now; no if it doesn't. */
export const leadsNow = (ref: Ref, order: LotOfSale): Promise<boolean> =>
  lotNow(ref, order).then(
    (lot) => isLed(ref, lot),
    () => false,
  );

async function lotNow(ref: Ref, { lotId }: LotOfSale): Promise<DozLot> {
  const lang = ref.read(shortApiLangProvider);
  const api = await ref.read(authenticatedApisProvider).lotApi;
  const lot = (await api.dozVeskoLotIdGet({ id: lotId, lang })).data?.lot;
  if (!lot) throw new Error('The house doesn’t tell how the lot stands');
  return lot;
}
