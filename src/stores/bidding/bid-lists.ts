import type { AuthenticatedApisRepository } from '#backend/authenticated-repository';
import { HttpFailure, isPassing } from '#platform/http';
import type { Kind } from './orders';
import type { UserBidsData } from './user-bids-data';

/** What the house lists of one kind, by lot. */
interface List {
  /** Absent when the house doesn't tell, and won't a moment later. */
  readonly amounts: ReadonlyMap<number, number> | undefined;
  /** Otherwise a lot can be missing. */
  readonly isWhole: boolean;
}

/** The user's own bids and orders, as the house lists them. */
type Lists = Readonly<Record<Kind, List>>;

/** Whom the house refuses their lists for good can bid all the same. */
export async function fetchLists(
  apis: AuthenticatedApisRepository,
  onRefused?: (error: unknown) => void,
): Promise<Lists> {
  const unlessRefused = <T>(answer: Promise<T>) =>
    answer.catch((error: unknown) => {
      if (!(error instanceof HttpFailure && error.response) || isPassing(error)) throw error;
      onRefused?.(error);
      return undefined;
    });
  const [bids, autobids] = await Promise.all([
    unlessRefused(apis.bidsApi.then((api) => api.getHighestOnlineBids())),
    unlessRefused(apis.absenteeBidsApi.then((api) => api.dozVeskoAbsenteeBidsGet())),
  ]);
  return {
    bids: listOf(bids, (data) => data.bids?.map(({ lot, amount }) => ({ lotId: lot, amount }))),
    live: listOf(autobids, (data) => data.autobidsLive),
    online: listOf(autobids, (data) => data.autobidsOnline),
  };
}

/** What the house doesn't tell stays as it is known. */
export const toldBy = ({ bids, live, online }: Lists, known: UserBidsData): UserBidsData => ({
  // Nobody takes a bid back. Once its lot has closed it is listed no more, but the user has won or lost there.
  bids: new Map([...known.bids, ...(bids.amounts ?? [])]),
  autobids: {
    live: live.amounts ?? known.autobids.live,
    online: online.amounts ?? known.autobids.online,
  },
});

/** Leaves out a record without a lot or an amount. */
function listOf<T>(
  answer: { data: T | undefined } | undefined,
  read: (data: T) => readonly { lotId?: number; amount?: number }[] | undefined,
): List {
  if (answer?.data === undefined) return { amounts: undefined, isWhole: false };
  const records = read(answer.data) ?? [];
  const known = records.flatMap(({ lotId, amount }) =>
    lotId === undefined || amount === undefined ? [] : [[lotId, amount] as const],
  );
  return { amounts: new Map(known), isWhole: known.length === records.length };
}
