import { unauthenticatedLiveApiProvider } from '#backend/anonymous-repository';
import type { DozLotLive } from '#backend/api/live-lot';
import type { DozSale } from '#backend/api/sale';
import { computeBackOffTiming, liveBackOff } from '#backend/back-off';
import {
  BidStruct_Type,
  type ClientStruct,
  ClientStruct_Permission,
  type LiveBiddingMessage,
  LiveBiddingMessage_Type as Type,
} from '#backend/live_sale_api/messages_pb';
import { type LiveSaleSocket, liveSaleSocketProvider } from '#backend/live_sale_api/socket';
import { authUserIdProvider, hashedIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { isPassing } from '#platform/http';
import { paced } from '#platform/paced';
import { retryDelay, timeSince, wait } from '#platform/timer';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { isRegistrationValidProvider, registrationsProvider } from '#stores/bidding/registrations';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { equals } from '#values/equality';
import { listedLots, mayListLagBehind, relisted, roomAfter, withNewWins } from './live-messages';
import { currentLotOf, type LiveLotState, type LiveRoom, type LiveSaleState } from './live-sale-state';

const longestSilence = 17_000;
const watchEvery = 10_000;

/** So many failed attempts in a row, and the user is told. */
const tellAfter = 2;

/** Within these times after a bid another one, or one at the same price, is the same tap. */
const [doubleTap, samePrice] = [400, 1000];

/** What is equal stays the same object: whoever compares the lots at each bid is done at once. */
function keepEqual(before: readonly LiveLotState[], after: readonly LiveLotState[]) {
  const known = new Map(before.map((lot) => [lot.lot.id, lot]));
  return after.map((lot) => {
    const former = known.get(lot.lot.id);
    return former && equals(former, lot) ? former : lot;
  });
}

/**
 * Follows one live sale. All that it shows is what the room said last; it enters the room again whenever the line is
 * lost, and a bid changes nothing here until the room tells of it.
 */
export class LiveSaleNotifier extends BaseNotifier<AsyncValue<LiveSaleState>> {
  /** The last that is known, whether or not the room can be heard now. */
  private room: LiveRoom | undefined;
  private place: 'outside' | 'inside' | 'shut out' = 'outside';
  /** The app is not on screen. */
  private isAway = false;
  private lastHeard = 0;
  private attempts = 0;
  /** Attempts in a row that never led into the room. */
  private failures = 0;
  /** The wait before an attempt, then the time that it may take; in the room, the wait before lots load again. */
  private timer: ReturnType<typeof setTimeout> | undefined;
  private watchdog: ReturnType<typeof setInterval> | undefined;
  /** What the room has said since the lots were asked for, until they come. */
  private said: LiveBiddingMessage[] | undefined;
  /** What the room has said of lots that turned up during the sale: the house may list them much later. */
  private readonly created: LiveBiddingMessage[] = [];
  /** The lot that was under the hammer when the user last heard of the room, and when they came back. */
  private absence = { lotId: 0, endedAt: 0 };
  /** Whether the room has told of a limit, since the user came in. */
  private isLimited: boolean | undefined;
  private lastBid = { lotId: 0, amount: 0, time: 0 };

  constructor(
    private readonly saleId: number,
    private readonly socket: LiveSaleSocket,
    private readonly ref: Ref,
  ) {
    super({ kind: 'loading' }, 'LiveSaleNotifier');
    void this.reset();
  }

  /** Begins anew, as behind "Retry". What was won meanwhile is celebrated still. */
  async reset(): Promise<void> {
    this.leave();
    this.failures = this.attempts = 0;
    this.state = { kind: 'loading' };
    try {
      if (await this.load()) this.rebuild();
    } catch (error) {
      this.logger.warning('The live sale did not load', error);
      // What is known already will do: the lots are loaded again in the room.
      if (this.room) this.rebuild();
      else this.state = { kind: 'error', error, isLoading: false };
    }
  }

  /** Enters the room anew with what is known: it treats the user otherwise now. */
  rebuild() {
    if (!this.room) return;
    this.connect();
    this.show();
  }

  /** The app is on screen again. */
  start() {
    this.isAway = false;
    if (this.state.kind === 'error') void this.reset();
    if (!this.room) return;
    // Phones freeze timers, so the watchdog may not have seen the silence.
    if (this.place !== 'inside' || this.isSilent) this.connect(0);
    this.show();
  }

  /** The app has left the screen. */
  pause() {
    this.isAway = true;
    if (this.room) this.show();
  }

  /**
   * Bids on the lot that is shown. Tells whether the bid has gone out; the room answers with a message of its own, or
   * not at all.
   */
  bid(amount: number): boolean {
    const lotId = currentLotOf(dataOf(this.state))?.lot.id;
    const userId = this.ref.read(authUserIdProvider);
    if (lotId === undefined || userId === undefined || this.isRepeated(lotId, amount)) return false;
    const isSent = this.socket.sendMessage({
      type: Type.BID,
      vente: {
        venteId: this.saleId,
        lot: { lotId },
        bid: { amount, currentBidder: userId, type: BidStruct_Type.LIVE, hasPriority: false, isAuto: false },
      },
    });
    if (isSent) this.lastBid = { lotId, amount, time: Date.now() };
    return isSent;
  }

  removeInfoMessage(id: number) {
    if (!this.room) return;
    this.room = {
      ...this.room,
      infoMessages: this.room.infoMessages.filter((message) => message.id !== id),
    };
    this.show();
  }

  override dispose() {
    this.leave();
    super.dispose();
  }

  /** Gives whether the answer was still wanted when it came. */
  private async load(said: LiveBiddingMessage[] = []): Promise<boolean> {
    this.said = said;
    const isWanted = () => this.mounted && this.said === said;
    try {
      const api = await this.ref.read(unauthenticatedLiveApiProvider.future);
      const lang = this.ref.read(shortApiLangProvider);
      const { data } = await api.dozVeskoLiveIdLotsGet({ id: this.saleId, lang });
      if (!isWanted()) return false;
      if (!data?.lots || !data.sale) throw new Error('The house sent no lots for its live sale');
      this.take(data.sale, data.lots, said);
      if (this.isCurrentLotKnown && !this.isListBehind) this.said = undefined;
      return true;
    } catch (error) {
      if (isWanted()) throw error;
      return false;
    }
  }

  /**
   * Learns what was sold or created before the user came in: nobody tells it any more. The house may list it late, so it
   * is asked again while the lot under the hammer is unknown, or what became of those before.
   */
  private async catchUp(said?: LiveBiddingMessage[]) {
    try {
      if (!(await this.load(said))) return;
      this.show();
    } catch (error) {
      this.logger.warning('The lots did not load again', error);
      if (!isPassing(error)) this.said = undefined;
    }
    if (this.place !== 'inside') this.said = undefined;
    if (this.said) this.timer = setTimeout(() => void this.catchUp(this.said), retryDelay());
  }

  private get isCurrentLotKnown(): boolean {
    const { currentLotId = 0, lots = [] } = this.room ?? {};
    return currentLotId === 0 || lots.some(({ lot }) => lot.id === currentLotId);
  }

  /** The house lists no sale of a lot that only the room called sold, or of the one that the user left. It may be late. */
  private get isListBehind(): boolean {
    const { currentLotId, lots = [] } = this.room ?? {};
    if (!mayListLagBehind(this.absence.endedAt)) return false;
    return lots.some(
      ({ kind, lot }) =>
        !lot.tenderingAmount &&
        lot.id !== currentLotId &&
        (kind === 'tendered' || lot.id === this.absence.lotId),
    );
  }

  /** What was said since the lots were asked for is newer than they are. */
  private take(sale: DozSale, lots: readonly DozLotLive[], said: readonly LiveBiddingMessage[]) {
    const me = this.ref.read(hashedIdProvider);
    const loaded: LiveRoom = {
      saleId: this.saleId,
      currentLotId: 0,
      isFreebidEnabled: false,
      permission: ClientStruct_Permission.BIDDER,
      infoMessages: [],
      status: 'inProgress',
      ...this.room,
      sale,
      lots: listedLots(lots, sale, me),
    };
    if (!this.room) {
      this.room = loaded;
      return;
    }
    // The house's own words for a lot count as soon as it lists it.
    const unlisted = this.created.filter(
      ({ params }) => !lots.some(({ id }) => String(id) === params.LOT_ID),
    );
    const { lots: told } = [...unlisted, ...said].reduce(
      (room, message) => roomAfter(room, message, me),
      loaded,
    );
    const now = keepEqual(this.room.lots, relisted(this.room, told));
    // Whoever heard the hammer fall knows of it, also where the lot is new to the list.
    const hammered = said.filter(({ type }) => type === Type.TENDERING).map(({ vente }) => vente?.lot?.lotId);
    const known = [...this.room.lots, ...now.filter(({ lot }) => hammered.includes(lot.id))];
    this.room = withNewWins(known, { ...this.room, sale, lots: now });
  }

  private connect(wait = computeBackOffTiming(this.attempts, liveBackOff)) {
    this.leave();
    this.timer = setTimeout(() => this.enter(), wait);
  }

  private enter() {
    // The room may take the connection and still let nobody in.
    this.timer = setTimeout(() => this.lose(), longestSilence);
    const entering = this.socket.start({
      autoReconnectHandler: () => this.lose(),
      onInitialized: () => this.settle(),
      messageReceived: (message) => this.hear(message),
    });
    entering.catch((error) => {
      this.logger.warning('The live sale can not be entered', error);
      this.lose();
    });
  }

  /** The room has let the user in. */
  private settle() {
    this.place = 'inside';
    this.attempts = this.failures = 0;
    clearTimeout(this.timer);
    clearInterval(this.watchdog);
    this.watchdog = setInterval(() => {
      if (this.isSilent) this.lose();
    }, watchEvery);
    this.absence = { lotId: this.room?.currentLotId ?? 0, endedAt: Date.now() };
    // What was freed of the limit meanwhile isn't told either.
    this.ref.invalidate(registrationsProvider);
    void this.catchUp();
  }

  private get isSilent(): boolean {
    return timeSince(this.lastHeard) > longestSilence;
  }

  private hear(message: LiveBiddingMessage) {
    this.lastHeard = Date.now();
    switch (message.type) {
      case Type.SYNC_PAYMENT_LIMIT:
        if (message.client) this.hearLimit(message.client);
        return;
      case Type.CLOSE:
        this.lose();
        return;
      case Type.KILL:
        this.leave();
        this.place = 'shut out';
        break;
      default: {
        if (this.place !== 'inside' || !this.room) return;
        this.said?.push(message);
        if (message.type === Type.CREATE_LOT) this.created.push(message);
        const next = roomAfter(this.room, message, this.ref.read(hashedIdProvider));
        if (next === this.room) return;
        const isAnotherLot = next.currentLotId !== this.room.currentLotId;
        this.room = next;
        this.showSoon();
        if (isAnotherLot && !this.said && !this.isCurrentLotKnown) void this.catchUp([message]);
        return;
      }
    }
    this.show();
  }

  /** The room names the limit with each bid. Whether there is one, the others know from the registration. */
  private hearLimit({ hasNoLimit, maxAmount }: ClientStruct) {
    const isLimited = !hasNoLimit;
    if (isLimited) this.ref.read(remainingLimitProvider(this.saleId).notifier).hear(maxAmount);
    if (isLimited !== this.isLimited) void this.readLimit(isLimited);
  }

  /** The registration may show it half a minute later than the room tells it, or never. */
  private async readLimit(isLimited: boolean) {
    this.isLimited = isLimited;
    for (let pause = 2000; pause <= 32_000; pause *= 2) {
      if (this.isLimited !== isLimited) return;
      if (this.ref.read(isCoverageActiveProvider(this.saleId)) === isLimited) return;
      this.ref.invalidate(registrationsProvider);
      await this.ref.read(registrationsProvider.future).catch(() => {});
      await wait(pause);
    }
  }

  /** The connection has ended, or an attempt at one. */
  private lose() {
    if (this.place !== 'inside') this.failures++;
    this.attempts++;
    this.connect();
    this.show();
  }

  private leave() {
    this.place = 'outside';
    this.isLimited = undefined;
    clearTimeout(this.timer);
    clearInterval(this.watchdog);
    void this.socket.dispose();
  }

  private readonly showSoon = paced(() => this.show());

  private show() {
    this.state = { kind: 'data', value: this.present, isLoading: false };
  }

  private get present(): LiveSaleState {
    const room = this.room!;
    const { saleId, sale, lots } = room;
    if (this.place === 'inside') return { kind: this.isAway ? 'paused' : 'connected', ...room };
    if (this.place === 'shut out') return { kind: 'disconnected', saleId, reason: 'closed' };
    if (this.failures >= tellAfter) return { kind: 'disconnected', saleId, reason: 'lostConnectivity' };
    return { kind: 'connecting', saleId, sale, lots };
  }

  private isRepeated(lotId: number, amount: number): boolean {
    const { lastBid } = this;
    const passed = timeSince(lastBid.time);
    const isSame = lastBid.lotId === lotId && lastBid.amount === amount;
    return passed < (isSame ? samePrice : doubleTap);
  }
}

/** Somebody else signing in starts it anew. */
export const liveStateProvider = notifierFamily((ref, saleId: number) => {
  const notifier = new LiveSaleNotifier(saleId, ref.watch(liveSaleSocketProvider(saleId)), ref);
  // Whoever has just registered may bid from now on.
  ref.listen(isRegistrationValidProvider(saleId), (now, before) => {
    if (now.kind === 'data' && before?.kind === 'data') notifier.rebuild();
  });
  ref.listen(shortApiLangProvider, () => notifier.rebuild());
  return notifier;
});
