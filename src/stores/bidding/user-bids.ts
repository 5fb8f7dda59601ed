import { ApiErrors } from '#backend/api-errors';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { afterFirstScreen } from '#platform/first-screen';
import { HttpFailure, isPassing, isRefusal } from '#platform/http';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { appLifeCycleProvider } from '#services/life-cycle';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { type AsyncValue, dataOf, retryDelay } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family, provider, type Ref } from '#state/provider';
import { equals } from '#values/equality';
import type { Answer, LotOfSale, Order } from './orders';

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

type Orders = typeof import('./orders');
type OrderName = keyof Orders['operations'];

interface Outcome {
  answer?: Answer;
  error?: unknown;
  /** Absent when nothing was sent. */
  orders: Orders | undefined;
}

/** The user's own bids and orders. Everything that bids or orders writes through here. */
export class UserBidsNotifier extends BaseNotifier<AsyncValue<UserBidsData>> {
  private loading: Promise<void> | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;
  /** Counts what changed the data since a load began: its answer may be older than that. */
  private changes = 0;
  /** Orders that the house has yet to answer. */
  private orders = 0;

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
    await Promise.all([onlineBidsApi, import('./orders')]);
  }

  /** Who asks while a load runs waits for that one. */
  async refresh(): Promise<void> {
    if (!this.isSignedIn) return;
    this.setLoadingState();
    this.loading ??= this.load((error) => this.setErrorState(error));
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
    if (state.kind !== 'error') return;
    this.state = { kind: 'data', value: state.value ?? zero, isLoading: this.isLoading };
  }

  /** For a lot that the house withdrew. */
  removeLot(lotId: number) {
    this.learn(({ bids, autobids: { live, online } }) => ({
      bids: withAmount(bids, lotId),
      autobids: { live: withAmount(live, lotId), online: withAmount(online, lotId) },
    }));
  }

  /** For lots on which the user leads: the bid may come from another device, or its answer was lost. */
  addLeads(leads: readonly { id: number; currentAmount: number }[]) {
    const bids = dataOf(this.state)?.bids;
    const news = leads.filter(({ id, currentAmount }) => bids && currentAmount > (bids.get(id) ?? 0));
    if (news.length === 0) return;
    this.learn((data) => ({
      ...data,
      bids: new Map([...data.bids, ...news.map(({ id, currentAmount }) => [id, currentAmount] as const)]),
    }));
  }

  override dispose() {
    clearTimeout(this.retry);
    super.dispose();
  }

  private learn(change: (data: UserBidsData) => UserBidsData) {
    this.changes++;
    const { state } = this;
    const data = dataOf(state);
    if (data && state.kind !== 'loading') this.state = { ...state, value: change(data) };
  }

  private async load(fail: (error: unknown) => void) {
    clearTimeout(this.retry);
    try {
      let seen: number;
      let data: UserBidsData;
      do {
        seen = this.changes;
        data = await this.fetchData();
      } while (seen !== this.changes && this.mounted);
      this.loading = undefined;
      if (!this.mounted) return;
      this.ref.read(onlineBidsLastRefreshStateProvider.notifier).state = new Date();
      this.updateStateWithNewValue(data);
    } catch (error) {
      this.loading = undefined;
      if (!this.mounted) return;
      fail(error);
      if (isPassing(error)) this.retry = setTimeout(() => this.loadAgain(), retryDelay);
    }
  }

  /** Without a word to the user, until the house has told what it knows. */
  private loadAgain() {
    this.changes++;
    this.loading ??= this.load(() => {
      const data = dataOf(this.state);
      if (data) this.updateStateWithNewValue(data);
    });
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
  private async write(name: OrderName, order: LotOfSale): Promise<Answer | undefined> {
    const before = dataOf(this.state) ?? zero;
    this.orders++;
    this.setLoadingState();
    const { answer, error, orders } = await this.send(name, order);
    this.orders--;
    // Somebody else may have signed in meanwhile: neither the bids nor the limit are theirs.
    if (!this.mounted) return answer;
    if (!orders || isRefusal(error)) {
      this.setErrorState(error);
      return undefined;
    }
    const after = (data: UserBidsData) => orders.operations[name].change(data, order as never);
    const data = dataOf(this.state) ?? zero;
    const value = after(data);
    // Where the answer got lost, the socket may have told that the bid stands.
    const isTaken = answer || (equals(value, data) && !equals(after(before), before));
    if (isTaken) {
      this.changes++;
      this.updateStateWithNewValue(value);
    } else {
      this.loadAgain();
      this.setErrorState(error);
    }
    orders.takeLimit(this.ref, order, answer);
    return isTaken ? (answer ?? {}) : undefined;
  }

  private async send(name: OrderName, order: LotOfSale): Promise<Outcome> {
    // Read before anything is waited for: who signs in meanwhile must not bid in the user's stead.
    const apis = this.ref.read(authenticatedApisProvider);
    let orders: Orders | undefined;
    try {
      orders = await import('./orders');
      const { data: answer } = await orders.operations[name].send(apis, order as never);
      if (!answer) throw new Error('The house did not say what became of an order');
      return { answer, orders };
    } catch (error) {
      this.report(error);
      return { error, orders };
    }
  }

  /** As long as anything is under way, no further bid is confirmed. */
  private get isLoading() {
    return this.orders > 0 || this.loading !== undefined;
  }

  private setLoadingState() {
    const value = dataOf(this.state);
    this.state = value ? { kind: 'data', value, isLoading: true } : { kind: 'loading' };
  }

  private setErrorState(error: unknown, value = dataOf(this.state)) {
    this.state = { kind: 'error', error, isLoading: this.isLoading, ...(value && { value }) };
  }

  private updateStateWithNewValue(value: UserBidsData) {
    const { state, isLoading } = this;
    this.state = state.kind === 'error' ? { ...state, value, isLoading } : { kind: 'data', value, isLoading };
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
        // What has never loaded is as old as can be.
        loadedAt: () => ref.read(onlineBidsLastRefreshStateProvider) ?? new Date(0),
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
