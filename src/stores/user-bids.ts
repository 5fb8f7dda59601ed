import { ApiErrors } from '#backend/api-errors';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { afterFirstScreen } from '#platform/first-screen';
import { HttpFailure } from '#platform/http';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { appLifeCycleProvider } from '#services/life-cycle';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family, provider, type Ref } from '#state/provider';
import type { Answer, LotOfSale, Operation, Order } from './orders';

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

type Orders = typeof import('./orders')['operations'];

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
      this.preload().catch(() => {});
    }
  }

  /** A bid in the last second must not wait for its code. */
  private async preload() {
    await afterFirstScreen();
    const { onlineBidsApi } = this.ref.read(authenticatedApisProvider);
    await Promise.all([onlineBidsApi, import('./orders'), import('./remaining-limit')]);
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
  async addBidOnline(order: Order): Promise<boolean> {
    const answer = await this.write('addBidOnline', order);
    if (answer) this.logBid(order, false);
    return answer?.isWinning ?? false;
  }

  async addAutobidOnline(order: Order): Promise<boolean> {
    const answer = await this.write('addAutobidOnline', order);
    if (answer) this.logBid(order, true);
    return answer !== undefined;
  }

  async editAutobidOnline(order: Order): Promise<boolean> {
    return (await this.write('editAutobidOnline', order)) !== undefined;
  }

  async deleteAutobidOnline(order: LotOfSale): Promise<boolean> {
    return (await this.write('deleteAutobidOnline', order)) !== undefined;
  }

  async addLiveAutobid(order: Order): Promise<boolean> {
    return (await this.write('addLiveAutobid', order)) !== undefined;
  }

  async editAutobidLive(order: Order): Promise<boolean> {
    return (await this.write('editAutobidLive', order)) !== undefined;
  }

  async deleteAutobidLive(order: LotOfSale): Promise<boolean> {
    return (await this.write('deleteAutobidLive', order)) !== undefined;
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

  /** Gives the answer to an accepted order; a refused or failed one is reported and shows in the state. */
  private async write(name: keyof Orders, order: LotOfSale): Promise<Answer | undefined> {
    this.setLoadingState();
    try {
      const [{ operations }, { remainingLimitProvider }] = await Promise.all([
        import('./orders'),
        import('./remaining-limit'),
      ]);
      const { send, change }: Operation<never> = operations[name];
      const { data: answer } = await send(this.ref.read(authenticatedApisProvider), order as never);
      if (!answer) throw new Error('The house did not say what became of an order');
      // Somebody else may have signed in meanwhile: neither the bids nor the limit are theirs.
      if (!this.mounted) return answer;
      this.changes++;
      this.updateStateWithNewValue(change(dataOf(this.state) ?? zero, order as never));
      const { remainingLimit: limit } = answer;
      if (limit !== undefined) this.ref.read(remainingLimitProvider(order.saleId).notifier).state = limit;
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

  private logBid({ lotId, amount }: Order, isAutomatic: boolean) {
    const bid = { saleType: 'ONLINE', lotId, amount, isAutomatic, currency: 'EUR' };
    this.ref.read(attributionSdkNotifierProvider).logBid(bid);
  }

  private report(error: unknown) {
    void this.ref.read(errorMonitoringServiceProvider).captureException(error);
  }
}

/** Without an amount the lot goes. */
export function withAmount(amounts: Amounts, lotId: number, amount?: number): Amounts {
  const next = new Map(amounts);
  if (amount === undefined) next.delete(lotId);
  else next.set(lotId, amount);
  return next;
}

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
