import { AddAutobidLiveRequest, DeleteAutobidLiveRequest, EditAutobidLiveRequest } from '#backend/api/order';
import type { AuthenticatedApisRepository } from '#backend/authenticated-repository';
import { Bid, BidAmount } from '#backend/online_api/bid';
import { type AutobidsData, type UserBidsData, withAutobid, withBid } from './user-bids-data';

export interface LotOfSale {
  readonly lotId: number;
  readonly saleId: number;
}

export interface Order extends LotOfSale {
  readonly amount: number;
}

/** What every answer may say. */
export interface Answer {
  readonly isWinning?: boolean | undefined;
  readonly remainingLimit?: number | undefined;
  /** What a timed lot costs after it. */
  readonly currentAmount?: number | undefined;
  readonly nextAmount?: number | undefined;
}

/** How the user stands on a lot, as the house tells it. */
export interface Position {
  /** The amount of their bid or order. */
  readonly listed: number | undefined;
  /** The same with what the house took a moment ago, which its list can lack still: that isn't cancelled. */
  readonly expected: number | undefined;
  readonly hasWon: boolean;
  /** What they have won it for; infinite until the house tells any amount. */
  readonly price: number;
}

/** The house lists bids and both kinds of orders apart. */
export type Kind = 'bids' | keyof AutobidsData;

/** How a bid or an order goes to the house, and what it leads to there. */
export interface Operation<Given extends LotOfSale> {
  send(apis: AuthenticatedApisRepository, order: Given): Promise<{ readonly data: Answer | undefined }>;
  /** What it changes once the house has taken it. */
  change(data: UserBidsData, order: Given): UserBidsData;
  /** Where the house lists it. */
  readonly list: Kind;
  /** Whether the house has taken it, by how the user stands since. */
  stands(position: Position, order: Given): boolean;
  /** The refusal that says that there was nothing left to do. */
  readonly doneAlready?: string;
}

type Effect<Given extends LotOfSale> = Omit<Operation<Given>, 'send'>;

const sets = (kind: keyof AutobidsData): Effect<Order> => ({
  change: (data, { lotId, amount }) => withAutobid(data, kind, lotId, amount),
  list: kind,
  // What was sold for more, a former order has won.
  stands: ({ listed, price }, { amount }) => (listed === undefined ? price <= amount : listed === amount),
});

const cancels = (kind: keyof AutobidsData): Effect<LotOfSale> => ({
  change: (data, { lotId }) => withAutobid(data, kind, lotId),
  list: kind,
  stands: ({ expected, hasWon }) => expected === undefined && !hasWon,
  doneAlready: 'error.autobid.not.exist',
});

export const addBidOnline: Operation<Order> = {
  async send(apis, { amount, lotId }) {
    return (await apis.onlineBidsApi).bidPost({ body: Bid.build({ amount, lotId }) });
  },
  change: (data, { lotId, amount }) => withBid(data, lotId, amount),
  list: 'bids',
  stands: ({ listed = 0, hasWon }, { amount }) => hasWon || listed >= amount,
};

export const addAutobidOnline: Operation<Order> = {
  ...sets('online'),
  async send(apis, { amount, lotId }) {
    return (await apis.onlineBidsApi).autobidsPost({ body: Bid.build({ amount, lotId }) });
  },
  change: (data, { lotId, amount }) => withAutobid(withBid(data, lotId, amount), 'online', lotId, amount),
};

export const editAutobidOnline: Operation<Order> = {
  ...sets('online'),
  async send(apis, { amount, lotId }) {
    return (await apis.onlineBidsApi).autobidsLotIdEditPost({ lotId, body: BidAmount.build({ amount }) });
  },
};

export const deleteAutobidOnline: Operation<LotOfSale> = {
  ...cancels('online'),
  async send(apis, { lotId }) {
    return (await apis.onlineBidsApi).autobidsLotIdDeletePost({ lotId });
  },
};

export const addLiveAutobid: Operation<Order> = {
  ...sets('live'),
  async send(apis, { amount, lotId }) {
    const body = AddAutobidLiveRequest.build({ amount, lotId });
    return (await apis.absenteeBidsApi).dozVeskoAutobidsLivePost({ body });
  },
};

export const editAutobidLive: Operation<Order> = {
  ...sets('live'),
  async send(apis, { amount, lotId }) {
    const body = EditAutobidLiveRequest.build({ amount, lotId });
    return (await apis.absenteeBidsApi).dozVeskoAutobidLivePut({ body });
  },
};

export const deleteAutobidLive: Operation<LotOfSale> = {
  ...cancels('live'),
  async send(apis, { lotId }) {
    const body = DeleteAutobidLiveRequest.build({ lotId });
    return (await apis.absenteeBidsApi).dozVeskoAutobidLiveDelete({ body });
  },
};
