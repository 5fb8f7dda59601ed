import type { ApiErrors } from '#backend/api-errors';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { isPassing } from '#platform/http';
import { at, retryDelay } from '#platform/timer';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { appLifeCycleProvider } from '#services/life-cycle';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family, provider, type Ref } from '#state/provider';
import { askTwice, lag, RecentChanges } from '#state/recent-changes';
import { fetchLists, toldBy } from './bid-lists';
import type { Answer, LotOfSale, Operation, Order } from './orders';
import * as orders from './orders';
import { leadsNow, placeOrder } from './place-order';
import { registrationsProvider } from './registrations';
import { remainingLimitProvider } from './remaining-limit';
import { UserBidsData, withAutobid, withBid } from './user-bids-data';

/** Something about the user that begins anew with the next one. */
const ofUser = <T>(initial: T) =>
  notifierProvider(
    (ref) => {
      ref.watch(authUserIdProvider);
      return new BaseNotifier(initial);
    },
    { keepAlive: true },
  );

/** The moment of the last successful load. */
export const onlineBidsLastRefreshStateProvider = ofUser<Date | undefined>(undefined);

/** The lots for which an order is on its way: until the house has said what became of it, there is no other. */
export const ordersUnderWayProvider = ofUser<ReadonlySet<number>>(new Set());

/** Why the last order failed, until the user has been told. */
export const onlineBidErrorCodeProvider = ofUser<ApiErrors | undefined>(undefined);

/** What the house answered last to a bid or an order that it took. */
export const lastAnswerProvider = ofUser<{ order: LotOfSale; answer: Answer } | undefined>(undefined);

/** An answer and the events that belong to it come within so many milliseconds, and one reading is enough for all. */
const together = 500;

/** The user's own bids and orders. Everything that bids or orders writes through here. */
export class UserBidsNotifier extends BaseNotifier<AsyncValue<UserBidsData>> {
  private loading: Promise<void> | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;
  private readonly recent = new RecentChanges<UserBidsData>();
  /** Lists that were asked for before that are followed by newer ones. */
  private unsettledUntil = 0;
  private callOffNext: (() => void) | undefined;

  constructor(
    private readonly isSignedIn: boolean,
    private readonly ref: Ref,
  ) {
    super(
      isSignedIn ? { kind: 'loading' } : { kind: 'data', value: UserBidsData.zero, isLoading: false },
      'UserBidsNotifier',
    );
    void this.refresh();
  }

  /** Lists that were asked for before that can lack what has happened to the user's bids. */
  get settledAt(): number {
    return this.recent.settledAt;
  }

  /** Who asks while a load runs waits for that one. What was loaded before counts until it is there. */
  async refresh(): Promise<void> {
    if (!this.isSignedIn || !this.mounted) return;
    this.loading ??= this.load();
    await this.loading;
  }

  /** For news from elsewhere: what is on its way already may be older than those. */
  async reload(): Promise<void> {
    const { retry } = this;
    await this.loading;
    // After a failure there is another load in any case, once the house has had time.
    if (retry === this.retry) await this.refresh();
  }

  /** For what only the lists can tell, which need time for it. */
  refreshOnceSettled() {
    this.unsettledUntil = Date.now() + lag;
    this.planNext();
  }

  private planNext() {
    this.callOffNext ??= at(this.unsettledUntil + together, () => {
      this.callOffNext = undefined;
      void this.refresh();
    });
  }

  /** Gives whether the user now leads. */
  async addBidOnline(order: Order): Promise<boolean> {
    const answer = await this.write(orders.addBidOnline, order);
    if (!answer) return false;
    this.logBid(order, false);
    return answer.isWinning ?? leadsNow(this.ref, order);
  }

  async addAutobidOnline(order: Order): Promise<boolean> {
    const answer = await this.write(orders.addAutobidOnline, order);
    if (answer) this.logBid(order, true);
    return answer !== undefined;
  }

  async editAutobidOnline(order: Order): Promise<boolean> {
    return (await this.write(orders.editAutobidOnline, order)) !== undefined;
  }

  async deleteAutobidOnline(order: LotOfSale): Promise<boolean> {
    const answer = await this.write(orders.deleteAutobidOnline, order);
    // The highest bid was the order's; what it has really come to, only the house knows.
    if (answer) void this.reload();
    return answer !== undefined;
  }

  async addLiveAutobid(order: Order): Promise<boolean> {
    return (await this.write(orders.addLiveAutobid, order)) !== undefined;
  }

  async editAutobidLive(order: Order): Promise<boolean> {
    return (await this.write(orders.editAutobidLive, order)) !== undefined;
  }

  async deleteAutobidLive(order: LotOfSale): Promise<boolean> {
    return (await this.write(orders.deleteAutobidLive, order)) !== undefined;
  }

  /** The failure was shown. */
  ackBidError() {
    this.ref.read(onlineBidErrorCodeProvider.notifier).state = undefined;
  }

  /** For a lot that the house withdrew. */
  removeLot(lotId: number) {
    this.learn(`bids ${lotId}`, (data) => withBid(data, lotId));
    for (const kind of ['live', 'online'] as const)
      this.learn(`${kind} ${lotId}`, (data) => withAutobid(data, kind, lotId));
  }

  /**
   * For lots on which the user leads: the bid may come from another device, or its answer was lost. Gives whether an
   * order that this device doesn't know may have placed it.
   */
  addLeads(leads: readonly { id: number; currentAmount: number }[]): boolean {
    const underWay = this.ref.read(ordersUnderWayProvider);
    const data = dataOf(this.state);
    // What is loading may be older.
    if (!data) return leads.some(({ id }) => !underWay.has(id));
    const { bids, autobids } = data;
    const news = leads.filter(({ id, currentAmount }) => currentAmount > (bids.get(id) ?? 0));
    for (const { id, currentAmount } of news)
      this.learn(`bids ${id}`, (data) =>
        currentAmount > (data.bids.get(id) ?? 0) ? withBid(data, id, currentAmount) : data,
      );
    return news.some(
      ({ id, currentAmount }) => !underWay.has(id) && currentAmount > (autobids.online.get(id) ?? 0),
    );
  }

  override dispose() {
    clearTimeout(this.retry);
    this.callOffNext?.();
    super.dispose();
  }

  private learn(key: string, change: (data: UserBidsData) => UserBidsData) {
    this.recent.add(key, change);
    const { state } = this;
    if (state.kind === 'data') this.state = { ...state, value: change(state.value) };
    else void this.refresh();
  }

  private async load(): Promise<void> {
    clearTimeout(this.retry);
    const { state } = this;
    if (state.kind !== 'loading') this.state = { ...state, isLoading: true };
    const askedAt = Date.now();
    try {
      const lists = await fetchLists(this.ref.read(authenticatedApisProvider), (error) => {
        if (state.kind === 'loading') this.logger.severe('The house refuses to tell the user’s bids', error);
      });
      if (!this.mounted) return;
      this.ref.read(onlineBidsLastRefreshStateProvider.notifier).state = new Date();
      const told = toldBy(lists, dataOf(this.state) ?? UserBidsData.zero);
      const value = this.recent.over(told, askedAt);
      this.state = { kind: 'data', value, isLoading: false };
      if (askedAt < this.unsettledUntil) this.planNext();
    } catch (error) {
      if (!this.mounted) return;
      const { state } = this;
      if (state.kind === 'loading') this.logger.severe('The user’s bids could not be loaded', error);
      // A reload that fails takes nothing away from whoever is bidding.
      this.state =
        state.kind === 'data' ? { ...state, isLoading: false } : { kind: 'error', error, isLoading: false };
      if (isPassing(error)) this.retry = setTimeout(() => void this.refresh(), retryDelay());
    } finally {
      this.loading = undefined;
    }
  }

  /** Gives the answer to an order that stands; why another one doesn't is in `onlineBidErrorCodeProvider`. */
  private async write<Given extends LotOfSale>(operation: Operation<Given>, order: Given) {
    const { lotId, saleId } = order;
    const underWay = this.ref.read(ordersUnderWayProvider.notifier);
    if (underWay.state.has(lotId)) return undefined;
    underWay.state = new Set([...underWay.state, lotId]);
    const limit = this.ref.read(remainingLimitProvider(saleId).notifier);
    const { moves } = limit;
    try {
      const { answer, errors, isRefused } = await placeOrder(this.ref, operation, order, this.recent);
      // Somebody else may have signed in meanwhile: neither the bids nor the limit are theirs.
      if (!this.mounted) return answer;
      if (answer) {
        this.take(operation, order, answer);
        limit.hearAnswer(answer.remainingLimit, moves);
      } else {
        this.ref.read(onlineBidErrorCodeProvider.notifier).state = errors;
        void this.reload();
        const readLimits = () => this.ref.invalidate(registrationsProvider);
        if (isRefused) readLimits();
        else {
          askTwice(readLimits);
          this.refreshOnceSettled();
        }
      }
      return answer;
    } finally {
      underWay.state = new Set([...underWay.state].filter((id) => id !== lotId));
    }
  }

  private take<Given extends LotOfSale>(operation: Operation<Given>, order: Given, answer: Answer) {
    this.learn(`${operation.list} ${order.lotId}`, (data) => operation.change(data, order));
    this.ref.read(lastAnswerProvider.notifier).state = { order, answer };
    // Put off by each of one's own orders, but not by what others do: in a busy sale it would never come.
    this.callOffNext?.();
    this.callOffNext = undefined;
    this.refreshOnceSettled();
  }

  private logBid({ lotId, amount }: Order, isAutomatic: boolean) {
    const bid = { saleType: 'ONLINE', lotId, amount, isAutomatic, currency: 'EUR' };
    this.ref.read(attributionSdkNotifierProvider).logBid(bid);
  }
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

/** Until then nobody can say that there is no order. */
export const areUserBidsKnownProvider = provider((ref) =>
  ref.watch(userBidsNotifierProvider, (bids) => dataOf(bids) !== undefined),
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

export const userOrderForLot = amountFor(
  ({ autobids }, lotId) => autobids.online.get(lotId) ?? autobids.live.get(lotId),
);

export const hasOnlineBidOnLotProvider = family(
  (ref, lotId: number) =>
    ref.watch(userOnlineBidForLot(lotId)) !== undefined ||
    ref.watch(userOnlineAutoBidForLot(lotId)) !== undefined,
);

/** What the user is ready to pay: an order before a plain bid. */
export const userBidForLotProvider = amountFor(
  ({ bids, autobids }, lotId) => autobids.online.get(lotId) ?? autobids.live.get(lotId) ?? bids.get(lotId),
);
