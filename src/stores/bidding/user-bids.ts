import type { DozLot } from '#backend/api/lot';
import { ApiErrors } from '#backend/api-errors';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, hashedIdProvider, isAuthenticatedProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { DozLotExtension, endOf, isTimed } from '#domain/lot';
import { HttpFailure, isPassing, isRefusal } from '#platform/http';
import { retryDelay, wait } from '#platform/timer';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { appLifeCycleProvider } from '#services/life-cycle';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family, provider, type Ref } from '#state/provider';
import { patience } from '../patience';
import { getBiddedLotsProvider } from '../user/bidded-lots';
import type { Answer, Kind, LotOfSale, Operation, Order } from './orders';
import * as orders from './orders';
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

/** For how long it is asked though it refuses to tell, in milliseconds. */
export const persistence = 30_000;

/** Whoever was turned away must be able to try again at once. */
function isClosing(lot: DozLot): boolean {
  const left = endOf(lot) * 1000 - Date.now();
  return isTimed(lot) && left > 0 && left < 15_000;
}

/** What the house lists of one kind, by lot. */
interface List {
  /** Absent when the house doesn't tell, and won't a moment later. */
  readonly amounts: ReadonlyMap<number, number> | undefined;
  /** Otherwise a lot can be missing. */
  readonly isWhole: boolean;
}

type Lists = Readonly<Record<Kind, List>>;

type Change = (data: UserBidsData) => UserBidsData;

interface Taken {
  readonly change: Change;
  isTold(lists: Lists): boolean;
}

/** The user's own bids and orders. Everything that bids or orders writes through here. */
export class UserBidsNotifier extends BaseNotifier<AsyncValue<UserBidsData>> {
  private loading: Promise<void> | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;
  /** What was learned since the last load began: its answer may be older than that. */
  private news: Change[] = [];
  /** What the house has taken of late, by list and lot, until its lists tell that. */
  private readonly taken = new Map<string, Taken>();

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

  /** Gives whether the user now leads. */
  async addBidOnline(order: Order): Promise<boolean> {
    const answer = await this.write(orders.addBidOnline, order);
    if (!answer) return false;
    this.logBid(order, false);
    return answer.isWinning ?? this.lotNow(order).then(this.isLed, () => false);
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
    this.learn((data) => withAutobid(withAutobid(withBid(data, lotId), 'live', lotId), 'online', lotId));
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
    if (news.length === 0) return false;
    this.learn((data) =>
      news.reduce((next, { id, currentAmount }) => withBid(next, id, currentAmount), data),
    );
    return news.some(
      ({ id, currentAmount }) => !underWay.has(id) && currentAmount > (autobids.online.get(id) ?? 0),
    );
  }

  override dispose() {
    clearTimeout(this.retry);
    super.dispose();
  }

  /** Lists that don't tell it get more time once, and then count all the same: another device may have changed it. */
  private async take<Given extends LotOfSale>({ change, list, stands }: Operation<Given>, order: Given) {
    const taken: Taken = {
      change: (data) => change(data, order),
      isTold: (lists) =>
        stands({ listed: lists[list].amounts?.get(order.lotId), hasWon: false, price: Infinity }, order),
    };
    this.learn(taken.change);
    const place = `${list} ${order.lotId}`;
    this.taken.set(place, taken);
    const isHeld = () => this.taken.get(place) === taken;
    await wait(patience);
    await this.reload();
    if (isHeld()) {
      await wait(patience);
      if (isHeld()) this.taken.delete(place);
      await this.reload();
    }
    if (!this.mounted) return;
    this.ref.invalidate(registrationsProvider);
    this.ref.invalidate(getBiddedLotsProvider);
  }

  private learn(change: Change) {
    this.news.push(change);
    const { state } = this;
    if (state.kind === 'data') this.state = { ...state, value: change(state.value) };
    else void this.refresh();
  }

  private async load(): Promise<void> {
    clearTimeout(this.retry);
    this.news = [];
    const { state } = this;
    if (state.kind !== 'loading') this.state = { ...state, isLoading: true };
    try {
      const lists = await this.fetchLists();
      if (!this.mounted) return;
      this.ref.read(onlineBidsLastRefreshStateProvider.notifier).state = new Date();
      for (const [place, { isTold }] of this.taken) if (isTold(lists)) this.taken.delete(place);
      const changes = [...[...this.taken.values()].map(({ change }) => change), ...this.news];
      const value = changes.reduce((data, change) => change(data), this.told(lists));
      this.state = { kind: 'data', value, isLoading: false };
      // In a busy sale there is always something newer: nobody waits for that.
      if (this.news.length > 0) void this.reload();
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

  /** What the house doesn't tell stays as it is. */
  private told({ bids, live, online }: Lists): UserBidsData {
    const known = dataOf(this.state) ?? UserBidsData.zero;
    return {
      // Nobody takes a bid back. Once its lot has closed it is listed no more, but the user has won or lost there.
      bids: new Map([...known.bids, ...(bids.amounts ?? [])]),
      autobids: {
        live: live.amounts ?? known.autobids.live,
        online: online.amounts ?? known.autobids.online,
      },
    };
  }

  private async fetchLists(): Promise<Lists> {
    const apis = this.ref.read(authenticatedApisProvider);
    const [bids, autobids] = await Promise.all([
      this.unlessRefused(apis.bidsApi.then((api) => api.getHighestOnlineBids())),
      this.unlessRefused(apis.absenteeBidsApi.then((api) => api.dozVeskoAbsenteeBidsGet())),
    ]);
    return {
      bids: listOf(bids, (data) => data.bids?.map(({ lot, amount }) => ({ lotId: lot, amount }))),
      live: listOf(autobids, (data) => data.autobidsLive),
      online: listOf(autobids, (data) => data.autobidsOnline),
    };
  }

  /** Whom the house refuses their lists for good can bid all the same. */
  private async unlessRefused<T>(answer: Promise<T>): Promise<T | undefined> {
    try {
      return await answer;
    } catch (error) {
      if (!(error instanceof HttpFailure && error.response) || isPassing(error)) throw error;
      if (this.state.kind === 'loading')
        this.logger.severe('The house refuses to tell the user’s bids', error);
      return undefined;
    }
  }

  /** Gives the answer to an order that stands; why another one doesn't is in `onlineBidErrorCodeProvider`. */
  private async write<Given extends LotOfSale>(operation: Operation<Given>, order: Given) {
    const { lotId } = order;
    const underWay = this.ref.read(ordersUnderWayProvider.notifier);
    if (underWay.state.has(lotId)) return undefined;
    underWay.state = new Set([...underWay.state, lotId]);
    try {
      return await this.send(operation, order);
    } finally {
      underWay.state = new Set([...underWay.state].filter((id) => id !== lotId));
    }
  }

  private async send<Given extends LotOfSale>(
    operation: Operation<Given>,
    order: Given,
  ): Promise<Answer | undefined> {
    // Read before anything is waited for: who signs in meanwhile must not bid in the user's stead.
    const apis = this.ref.read(authenticatedApisProvider);
    const limit = this.ref.read(remainingLimitProvider(order.saleId).notifier);
    let hasLimitMoved = false;
    const unlisten = limit.addListener(() => {
      hasLimitMoved = true;
    });
    const { data: answer, error } = await operation
      .send(apis, order)
      .then(({ data }) => ({ data, error: undefined }))
      .catch((error: unknown) => ({ data: undefined, error }));
    unlisten();
    // Somebody else may have signed in meanwhile: neither the bids nor the limit are theirs.
    if (!this.mounted) return answer;
    if (answer) {
      void this.take(operation, order);
      this.tellAnswer(order, answer);
      const { remainingLimit = limit.state } = answer;
      // Which of the two is newer, only the house's list tells.
      if (hasLimitMoved && remainingLimit !== limit.state) this.ref.invalidate(registrationsProvider);
      else limit.state = remainingLimit;
      return answer;
    }

    this.logger.severe('An order was not taken', error);
    this.ref.invalidate(registrationsProvider);
    const errors = errorsOf(error);
    // What is gone already needs no cancelling; and after a lost answer the order may stand.
    const isFinal = isRefusal(error) && errors.messageCode !== operation.doneAlready;
    const standing = isFinal ? undefined : await this.standingOf(operation, order);
    if (!this.mounted) return undefined;
    if (standing) {
      void this.take(operation, order);
      this.tellAnswer(order, standing);
    } else this.ref.read(onlineBidErrorCodeProvider.notifier).state = errors;
    void this.reload();
    return standing;
  }

  private tellAnswer(order: LotOfSale, answer: Answer) {
    this.ref.read(lastAnswerProvider.notifier).state = { order, answer };
  }

  /**
   * Makes up for a lost answer, if the order stands. Waits until the house itself has told: nothing else is worth
   * telling the user.
   */
  private async standingOf<Given extends LotOfSale>(
    operation: Operation<Given>,
    order: Given,
  ): Promise<Answer | undefined> {
    let refusedSince: number | undefined;
    // Lists deny an order for certain only once they have had time.
    let isSure = false;
    while (this.mounted) {
      try {
        // A load that runs already may have asked before the order came.
        const { amounts, isWhole } = (await this.fetchLists())[operation.list];
        const current = await this.lotNow(order);
        const lot = this.isLed(current) ? current : undefined;
        const hasWon = lot !== undefined && DozLotExtension.isClosed(lot);
        // The house can name the winner before the amount, which is then that of the last bid.
        const price = (hasWon && (DozLotExtension.soldAmount(lot) || lot.currentBid)) || Infinity;
        const lead = operation.list === 'bids' ? lot?.currentBid : undefined;
        const listed = amounts?.get(order.lotId) ?? lead;
        // What is missing from a list with gaps may stand all the same.
        if (listed === undefined && !isWhole && !hasWon) throw new Error('The house doesn’t tell');
        if (operation.stands({ listed, hasWon, price }, order))
          return { isWinning: lot !== undefined, currentAmount: lot?.currentBid, nextAmount: lot?.nextBid };
        if (isSure || isClosing(current)) return undefined;
        isSure = true;
      } catch (error) {
        const now = Date.now();
        refusedSince = isPassing(error) ? undefined : (refusedSince ?? now);
        if (refusedSince !== undefined && now - refusedSince > persistence) break;
      }
      await wait(patience);
    }
    return undefined;
  }

  /** Whether the user leads on the lot or has won it. */
  private readonly isLed = (lot: DozLot) => DozLotExtension.isHeldBy(lot, this.ref.read(hashedIdProvider));

  private async lotNow({ lotId }: LotOfSale): Promise<DozLot> {
    const lang = this.ref.read(shortApiLangProvider);
    const api = await this.ref.read(authenticatedApisProvider).lotApi;
    const lot = (await api.dozVeskoLotIdGet({ id: lotId, lang })).data?.lot;
    if (!lot) throw new Error('The house doesn’t tell how the lot stands');
    return lot;
  }

  private logBid({ lotId, amount }: Order, isAutomatic: boolean) {
    const bid = { saleType: 'ONLINE', lotId, amount, isAutomatic, currency: 'EUR' };
    this.ref.read(attributionSdkNotifierProvider).logBid(bid);
  }
}

function errorsOf(error: unknown): ApiErrors {
  const body = error instanceof HttpFailure ? error.response?.data : undefined;
  const { messageCode, params } = Object(body);
  return new ApiErrors(typeof messageCode === 'string' ? messageCode : 'unknown', Object(params));
}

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
