import { AddAutobidLiveRequest, DeleteAutobidLiveRequest, EditAutobidLiveRequest } from '#backend/api/order';
import type { AuthenticatedApisRepository } from '#backend/authenticated-repository';
import { Bid, BidAmount } from '#backend/online_api/bid';
import type { Ref } from '#state/provider';
import { registrationsProvider } from './registrations';
import { remainingLimitProvider } from './remaining-limit';
import { type AutobidsData, type UserBidsData, withAmount } from './user-bids';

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
}

export interface Operation<O> {
  send(apis: AuthenticatedApisRepository, order: O): Promise<{ readonly data: Answer | undefined }>;
  /** What it changes once the house has taken it. */
  change(data: UserBidsData, order: O): UserBidsData;
}

const setBid = ({ bids, autobids }: UserBidsData, { lotId, amount }: Order): UserBidsData => ({
  bids: withAmount(bids, lotId, amount),
  autobids,
});

const withAutobid = (
  { bids, autobids }: UserBidsData,
  kind: keyof AutobidsData,
  lotId: number,
  amount?: number,
): UserBidsData => ({ bids, autobids: { ...autobids, [kind]: withAmount(autobids[kind], lotId, amount) } });

const setAutobid = (kind: keyof AutobidsData) => (data: UserBidsData, order: Order) =>
  withAutobid(data, kind, order.lotId, order.amount);

const removeAutobid = (kind: keyof AutobidsData) => (data: UserBidsData, order: LotOfSale) =>
  withAutobid(data, kind, order.lotId);

const order = (operation: Operation<Order>) => operation;
const deletion = (operation: Operation<LotOfSale>) => operation;

/** How each bid and order goes to the house. */
export const operations = {
  addBidOnline: order({
    async send(apis, { amount, lotId }) {
      return (await apis.onlineBidsApi).bidPost({ body: Bid.build({ amount, lotId }) });
    },
    change: setBid,
  }),
  addAutobidOnline: order({
    async send(apis, { amount, lotId }) {
      return (await apis.onlineBidsApi).autobidsPost({ body: Bid.build({ amount, lotId }) });
    },
    change: (data, order) => setAutobid('online')(setBid(data, order), order),
  }),
  editAutobidOnline: order({
    async send(apis, { amount, lotId }) {
      return (await apis.onlineBidsApi).autobidsLotIdEditPost({ lotId, body: BidAmount.build({ amount }) });
    },
    change: setAutobid('online'),
  }),
  deleteAutobidOnline: deletion({
    async send(apis, { lotId }) {
      return (await apis.onlineBidsApi).autobidsLotIdDeletePost({ lotId });
    },
    change: removeAutobid('online'),
  }),
  addLiveAutobid: order({
    async send(apis, { amount, lotId }) {
      const body = AddAutobidLiveRequest.build({ amount, lotId });
      return (await apis.absenteeBidsApi).dozVeskoAutobidsLivePost({ body });
    },
    change: setAutobid('live'),
  }),
  editAutobidLive: order({
    async send(apis, { amount, lotId }) {
      const body = EditAutobidLiveRequest.build({ amount, lotId });
      return (await apis.absenteeBidsApi).dozVeskoAutobidLivePut({ body });
    },
    change: setAutobid('live'),
  }),
  deleteAutobidLive: deletion({
    async send(apis, { lotId }) {
      const body = DeleteAutobidLiveRequest.build({ lotId });
      return (await apis.absenteeBidsApi).dozVeskoAutobidLiveDelete({ body });
    },
    change: removeAutobid('live'),
  }),
};

/** What the user may still bid comes with the answer, when it changed; when that was lost, the list tells. */
export function takeLimit(ref: Ref, { saleId }: LotOfSale, answer: Answer | undefined) {
  const limit = answer?.remainingLimit;
  if (!answer) ref.invalidate(registrationsProvider);
  else if (limit !== undefined) ref.read(remainingLimitProvider(saleId).notifier).state = limit;
}
