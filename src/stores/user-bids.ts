import { ApiErrors } from '#backend/api-errors';
import {
  type AuthenticatedApisRepository,
  authenticatedApisProvider,
} from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { HttpFailure } from '#platform/http';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { appLifeCycleProvider } from '#services/life-cycle';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family, provider, type Ref } from '#state/provider';
import { remainingLimitProvider } from './remaining-limit';

/** Whole currency units by lot id. */
type Amounts = ReadonlyMap<number, number>;

export interface AutobidsData {
  /** Orders for live sales. */
  readonly live: Amounts;
  readonly online: Amounts;
}

export interface UserBidsData {
  /** The user's highest bid on each timed lot. */
  readonly bids: Amounts;
  readonly autobids: AutobidsData;
}

const zero: UserBidsData = { bids: new Map(), autobids: { live: new Map(), online: new Map() } };
export const UserBidsData = { zero };

/** The moment of the last successful load. */
export const onlineBidsLastRefreshStateProvider = notifierProvider(
  () => new BaseNotifier<Date | undefined>(undefined),
  { keepAlive: true },
);

interface LotOfSale {
  readonly lotId: number;
  readonly saleId: number;
}

interface Order extends LotOfSale {
  readonly amount: number;
}

interface Write<Answer> {
  readonly saleId: number;
  send(apis: AuthenticatedApisRepository): Promise<{ readonly data: Answer | undefined }>;
  change(data: UserBidsData): UserBidsData;
}

/** The user's own bids and orders. Everything that bids or orders writes through here. */
export class UserBidsNotifier extends BaseNotifier<AsyncValue<UserBidsData>> {
  private loading: Promise<void> | undefined;
  /** Counts what changed the data since a load began: its answer may be older than that. */
  private changes = 0;

  constructor(
    private readonly isSignedIn: boolean,
    private readonly ref: Ref,
  ) {
    super(isSignedIn ? { kind: 'loading' } : { kind: 'data', value: zero, isLoading: false });
    if (isSignedIn) {
      this.loading = this.load((error) => {
        this.report(error);
        this.ref.read(onlineBidsLastRefreshStateProvider.notifier).state = undefined;
        this.setErrorState(error, zero);
      });
    }
  }

  /** Who asks while a load runs waits for that one. */
  async refresh(): Promise<void> {
    if (!this.isSignedIn) return;
    if (!this.loading) {
      this.setLoadingState();
      this.loading = this.load((error) => this.setErrorState(error));
    }
    await this.loading;
  }

  /** Gives whether the user now leads. */
  async addBidOnline({ amount, lotId, saleId }: Order): Promise<boolean> {
    const answer = await this.write({
      saleId,
      async send(apis) {
        const [api, { Bid }] = await Promise.all([apis.onlineBidsApi, import('#backend/online_api/bid')]);
        return api.bidPost({ body: Bid.build({ amount, lotId }) });
      },
      change: ({ bids, autobids }) => ({ bids: withAmount(bids, lotId, amount), autobids }),
    });
    if (answer) this.logBid(lotId, amount, false);
    return answer?.isWinning ?? false;
  }

  async addAutobidOnline({ amount, lotId, saleId }: Order): Promise<boolean> {
    const answer = await this.write({
      saleId,
      async send(apis) {
        const [api, { Bid }] = await Promise.all([apis.onlineBidsApi, import('#backend/online_api/bid')]);
        return api.autobidsPost({ body: Bid.build({ amount, lotId }) });
      },
      change: ({ bids, autobids }) => ({
        bids: withAmount(bids, lotId, amount),
        autobids: { ...autobids, online: withAmount(autobids.online, lotId, amount) },
      }),
    });
    if (answer) this.logBid(lotId, amount, true);
    return answer !== undefined;
  }

  async editAutobidOnline({ amount, lotId, saleId }: Order): Promise<boolean> {
    const answer = await this.write({
      saleId,
      async send(apis) {
        const [api, { BidAmount }] = await Promise.all([
          apis.onlineBidsApi,
          import('#backend/online_api/bid'),
        ]);
        return api.autobidsLotIdEditPost({ lotId, body: BidAmount.build({ amount }) });
      },
      change: withAutobid('online', lotId, amount),
    });
    return answer !== undefined;
  }

  async deleteAutobidOnline({ lotId, saleId }: LotOfSale): Promise<boolean> {
    const answer = await this.write({
      saleId,
      send: async (apis) => (await apis.onlineBidsApi).autobidsLotIdDeletePost({ lotId }),
      change: withAutobid('online', lotId),
    });
    return answer !== undefined;
  }

  async addLiveAutobid({ amount, lotId, saleId }: Order): Promise<boolean> {
    const answer = await this.write({
      saleId,
      async send(apis) {
        const [api, orders] = await Promise.all([apis.absenteeBidsApi, import('#backend/api/order')]);
        const body = orders.AddAutobidLiveRequest.build({ amount, lotId });
        return api.dozVeskoAutobidsLivePost({ body });
      },
      change: withAutobid('live', lotId, amount),
    });
    return answer !== undefined;
  }

  async editAutobidLive({ amount, lotId, saleId }: Order): Promise<boolean> {
    const answer = await this.write({
      saleId,
      async send(apis) {
        const [api, orders] = await Promise.all([apis.absenteeBidsApi, import('#backend/api/order')]);
        const body = orders.EditAutobidLiveRequest.build({ amount, lotId });
        return api.dozVeskoAutobidLivePut({ body });
      },
      change: withAutobid('live', lotId, amount),
    });
    return answer !== undefined;
  }

  async deleteAutobidLive({ lotId, saleId }: LotOfSale): Promise<boolean> {
    const answer = await this.write({
      saleId,
      async send(apis) {
        const [api, orders] = await Promise.all([apis.absenteeBidsApi, import('#backend/api/order')]);
        return api.dozVeskoAutobidLiveDelete({ body: orders.DeleteAutobidLiveRequest.build({ lotId }) });
      },
      change: withAutobid('live', lotId),
    });
    return answer !== undefined;
  }

  /** The failure was shown; what was known before it counts again. */
  ackBidError() {
    const { state } = this;
    if (state.kind === 'error') this.state = { kind: 'data', value: state.value ?? zero, isLoading: false };
  }

  /** For a lot that the house withdrew. */
  removeLot(lotId: number) {
    this.changes++;
    const { state } = this;
    const data = dataOf(state);
    if (!data || state.kind === 'loading') return;
    const { live, online } = data.autobids;
    const value = {
      bids: withAmount(data.bids, lotId),
      autobids: { live: withAmount(live, lotId), online: withAmount(online, lotId) },
    };
    this.state = { ...state, value };
  }

  private async load(fail: (error: unknown) => void) {
    try {
      let seen: number;
      let data: UserBidsData;
      do {
        seen = this.changes;
        data = await this.fetchData();
      } while (seen !== this.changes && this.mounted);
      if (!this.mounted) return;
      this.ref.read(onlineBidsLastRefreshStateProvider.notifier).state = new Date();
      this.state = { kind: 'data', value: data, isLoading: false };
    } catch (error) {
      if (this.mounted) fail(error);
    } finally {
      this.loading = undefined;
    }
  }

  private async fetchData(): Promise<UserBidsData> {
    const apis = this.ref.read(authenticatedApisProvider);
    const [bids, orders] = await Promise.all([
      apis.bidsApi.then((api) => api.getHighestOnlineBids()),
      apis.absenteeBidsApi.then((api) => api.dozVeskoAbsenteeBidsGet()),
    ]);
    return {
      bids: amountsOf(bids.data?.bids?.map(({ lot, amount }) => ({ lotId: lot, amount }))),
      autobids: {
        live: amountsOf(orders.data?.autobidsLive),
        online: amountsOf(orders.data?.autobidsOnline),
      },
    };
  }

  /** Gives the answer of an accepted write; a refused or failed one is reported and shows in the state. */
  private async write<Answer extends { readonly remainingLimit?: number | undefined }>({
    saleId,
    send,
    change,
  }: Write<Answer>): Promise<Answer | undefined> {
    this.setLoadingState();
    try {
      const { data: answer } = await send(this.ref.read(authenticatedApisProvider));
      if (!answer) throw new Error('The house did not say what became of a bid');
      // Somebody else may have signed in meanwhile: neither the bids nor the limit are theirs.
      if (!this.mounted) return answer;
      this.changes++;
      this.updateStateWithNewValue(change(dataOf(this.state) ?? zero));
      this.setRemainingLimit(saleId, answer.remainingLimit);
      return answer;
    } catch (error) {
      this.report(error);
      this.setErrorState(error);
      return undefined;
    }
  }

  private setLoadingState() {
    const value = dataOf(this.state);
    this.state = value ? { kind: 'data', value, isLoading: true } : { kind: 'loading' };
  }

  private setErrorState(error: unknown, value = dataOf(this.state)) {
    this.state = { kind: 'error', error, isLoading: false, ...(value && { value }) };
  }

  private updateStateWithNewValue(value: UserBidsData) {
    const { state } = this;
    this.state = state.kind === 'error' ? { ...state, value } : { kind: 'data', value, isLoading: false };
  }

  private setRemainingLimit(saleId: number, limit: number | undefined) {
    if (limit !== undefined) this.ref.read(remainingLimitProvider(saleId).notifier).state = limit;
  }

  private logBid(lotId: number, amount: number, isAutomatic: boolean) {
    const bid = { saleType: 'ONLINE', lotId, amount, isAutomatic, currency: 'EUR' };
    this.ref.read(attributionSdkNotifierProvider).logBid(bid);
  }

  private report(error: unknown) {
    void this.ref.read(errorMonitoringServiceProvider).captureException(error);
  }
}

/** Without an amount the lot goes. */
function withAmount(amounts: Amounts, lotId: number, amount?: number): Amounts {
  const next = new Map(amounts);
  if (amount === undefined) next.delete(lotId);
  else next.set(lotId, amount);
  return next;
}

const withAutobid =
  (kind: keyof AutobidsData, lotId: number, amount?: number) =>
  ({ bids, autobids }: UserBidsData): UserBidsData => ({
    bids,
    autobids: { ...autobids, [kind]: withAmount(autobids[kind], lotId, amount) },
  });

function amountsOf(orders: readonly { lotId?: number; amount?: number }[] = []): Amounts {
  return new Map(
    orders.map(({ lotId, amount }) => {
      if (lotId === undefined || amount === undefined) throw new Error('A bid without a lot or an amount');
      return [lotId, amount];
    }),
  );
}

export const userBidsNotifierProvider = notifierProvider(
  (ref) => {
    // One user can follow the other without a moment in which nobody is signed in.
    ref.watch(authUserIdProvider);
    const notifier = new UserBidsNotifier(ref.watch(isAuthenticatedProvider), ref);
    ref.onDispose(
      ref.read(appLifeCycleProvider).take('userBids', {
        // What has failed to load so far is as old as can be.
        loadedAt: () =>
          ref.read(onlineBidsLastRefreshStateProvider) ??
          (notifier.state.kind === 'error' ? new Date(0) : undefined),
        resume: () => notifier.refresh(),
      }),
    );
    return notifier;
  },
  { keepAlive: true },
);

const amountFor = (find: (data: UserBidsData, lotId: number) => number | undefined) =>
  family((ref, lotId: number) =>
    ref.watch(userBidsNotifierProvider, (state) => {
      const data = dataOf(state);
      return data && find(data, lotId);
    }),
  );

export const userOnlineBidForLot = amountFor(({ bids }, lotId) => bids.get(lotId));

export const userOnlineAutoBidForLot = amountFor(({ autobids }, lotId) => autobids.online.get(lotId));

export const hasOnlineBidOnLotProvider = family(
  (ref, lotId: number) =>
    ref.watch(userOnlineBidForLot(lotId)) !== undefined ||
    ref.watch(userOnlineAutoBidForLot(lotId)) !== undefined,
);

/** What the user is ready to pay: an order before a plain bid. */
export const userBidForLotProvider = amountFor(
  ({ bids, autobids }, lotId) => autobids.online.get(lotId) ?? autobids.live.get(lotId) ?? bids.get(lotId),
);

/** Why the last load or write failed, when the house was asked. */
export const onlineBidErrorCodeProvider = provider((ref): ApiErrors | undefined => {
  const state = ref.watch(userBidsNotifierProvider);
  if (state.kind !== 'error' || !(state.error instanceof HttpFailure)) return undefined;
  const body = state.error.response?.data as Record<string, unknown> | null | undefined;
  const { messageCode, params } = Object(body);
  return new ApiErrors(typeof messageCode === 'string' ? messageCode : 'unknown', Object(params));
});
