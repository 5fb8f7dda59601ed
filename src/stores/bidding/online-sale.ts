import { computeBackOffTiming, onlineBackOff } from '#backend/back-off';
import type { OnlineEvent } from '#backend/online_event_api/messages_pb';
import type { OnlineEventSocket } from '#backend/online_event_api/socket';
import { authUserIdProvider, hashedIdProvider } from '#backend/session';
import { configurationProvider } from '#configuration/configuration';
import { afterFirstScreen } from '#platform/first-screen';
import { isHostThere, onDemand } from '#platform/on-demand';
import { paced } from '#platform/paced';
import { appLifeCycleProvider } from '#services/life-cycle';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { fetchAsking } from '#theme/layers/fetch-asking';
import type { Answer, LotOfSale } from './orders';
import { registrationsProvider } from './registrations';
import { remainingLimitProvider } from './remaining-limit';
import { isWithdrawn, lotIn, type OnlineLots, withLots } from './socket-lots';
import { lastAnswerProvider, userBidsNotifierProvider } from './user-bids';
import type { UserBidsData } from './user-bids-data';

export interface OnlineEventSocketState {
  /** Connected once the house has told how all lots stand; until then those that are known may be old. */
  readonly kind: 'connected' | 'disconnected';
  /** The last known lots stay while the connection is away. */
  readonly lots: OnlineLots;
}

/** The messages' codec is large, and no first screen needs it. */
const onlineEvents = onDemand(() => import('./online-events'));

/** In attempts to connect: nearly two minutes, for who is busy with something else. */
const askEvery = 10;

interface User {
  readonly id: number | undefined;
  readonly hashedId: string | undefined;
}

/** Follows all timed sales over one connection, which it opens again whenever it is lost. */
export class OnlineSaleSocketNotifier extends BaseNotifier<OnlineEventSocketState> {
  private socket: OnlineEventSocket | undefined;
  private hasStarted = false;
  private isPaused = false;
  private attempts = 0;
  /** What happened to the user while the connection was away is not told again. */
  private wasAway = false;
  private waiting: ReturnType<typeof setTimeout> | undefined;
  /** As the house told them last; the state follows within a frame. */
  private lots: OnlineLots = new Map();
  private readonly publishSoon = paced(() => this.publish(), { atOnce: true });

  constructor(
    private readonly url: string,
    private readonly user: User,
    private readonly ref: Ref,
  ) {
    super({ kind: 'disconnected', lots: new Map() }, 'OnlineSaleSocketNotifier');
    void afterFirstScreen().then(() => this.start());
  }

  /** For whoever shows what needs the connection, and so can't wait until the first screen is drawn. */
  start() {
    if (this.hasStarted) return;
    this.hasStarted = true;
    void this.connect();
  }

  private async connect() {
    try {
      const { createSocket } = await onlineEvents();
      // Meanwhile somebody else may have made one, too.
      this.socket ??= createSocket(this.url);
    } catch (error) {
      this.logger.warning('The socket could not be loaded', error);
      this.disconnectionHandler();
      // Some browsers never ask again for code that failed once. Then only the user can say that the page may load anew.
      if (this.attempts % askEvery === 3 && (await isHostThere())) void fetchAsking(onlineEvents);
      return;
    }
    if (!this.mounted || this.isPaused) return;
    await this.socket.resume({
      eventHandler: (event) => this.eventHandler(event),
      disconnectionHandler: () => this.disconnectionHandler(),
    });
  }

  private eventHandler(event: OnlineEvent) {
    if (!this.mounted) return;
    this.attempts = 0;
    const { isInitial, lotsAfter, leadsIn } = onlineEvents.loaded!;
    const { removeLot } = event;
    const hasMovedLimit = this.hearLimit(event);
    const leads = this.user.id === undefined ? [] : leadsIn(event, this.user.id);
    const lots = lotsAfter(this.lots, event);
    if (lots) {
      this.lots = lots;
      if (isInitial(event)) this.publish('connected');
      // Beside the old price, the new limit or bid could take the bid button away for a moment.
      else if (hasMovedLimit || leads.length > 0) this.publish();
      else this.publishSoon();
    }
    if (this.user.id === undefined) return;
    const bids = this.ref.read(userBidsNotifierProvider.notifier);
    if (removeLot) bids.removeLot(removeLot.lotId);
    const hasUnknownOrder = bids.addLeads(leads);
    const isBack = this.wasAway && isInitial(event);
    if (isBack) {
      this.wasAway = false;
      this.ref.invalidate(registrationsProvider);
      void bids.reload();
    }
    // Another device of the user may have bid, or changed an order.
    if (isBack || hasMovedLimit || hasUnknownOrder) bids.refreshOnceSettled();
  }

  /** Gives whether the user's limit has moved: the house may name it with every bid in a sale. */
  private hearLimit({ bid }: OnlineEvent): boolean {
    const limit = this.user.hashedId && bid?.remainingLimits[this.user.hashedId];
    if (!bid?.lot || typeof limit !== 'number') return false;
    const remaining = this.ref.read(remainingLimitProvider(bid.lot.saleId).notifier);
    const hasMoved = limit !== remaining.state;
    remaining.hear(limit);
    return hasMoved;
  }

  private disconnectionHandler() {
    if (!this.mounted || this.isPaused) return;
    this.attempts++;
    this.wasAway = true;
    this.publish('disconnected');
    clearTimeout(this.waiting);
    this.waiting = setTimeout(() => void this.connect(), computeBackOffTiming(this.attempts, onlineBackOff));
  }

  async pause(): Promise<void> {
    this.isPaused = true;
    this.wasAway = true;
    clearTimeout(this.waiting);
    await this.socket?.graciousDispose();
    this.publish('disconnected');
  }

  resume() {
    this.isPaused = false;
    this.attempts = 0;
    void this.connect();
  }

  /** Until the event of the user's own bid comes, the old price would say that somebody else leads. */
  hearAnswer({ lotId, saleId }: LotOfSale, { isWinning, currentAmount = 0, nextAmount }: Answer) {
    const sale = this.lots.get(saleId);
    const lot = lotIn(sale, lotId);
    if (!sale || !lot || !nextAmount || isWinning === undefined || currentAmount <= lot.currentAmount) return;
    // Nobody wins what was withdrawn meanwhile.
    if (isWithdrawn(lot)) {
      this.ref.read(userBidsNotifierProvider.notifier).removeLot(lotId);
      return;
    }
    const currentWinnerId = isWinning ? this.user.id! : 0;
    const changed = { ...lot, currentAmount, nextAmount, currentWinnerId };
    this.lots = new Map(this.lots).set(saleId, withLots(sale, [changed]));
    this.publish();
  }

  private publish(kind = this.state.kind) {
    const { lots, state } = this;
    if (kind !== state.kind || lots !== state.lots) this.state = { kind, lots };
  }

  override dispose() {
    clearTimeout(this.waiting);
    void this.socket?.graciousDispose();
    super.dispose();
  }
}

/** Somebody else signing in starts it anew, without the former lots. */
export const onlineEventSocketNotifierProvider = notifierProvider(
  (ref) => {
    const notifier = new OnlineSaleSocketNotifier(
      ref.watch(configurationProvider, ({ wsOnlineApiBaseUrl }) => wsOnlineApiBaseUrl),
      { id: ref.watch(authUserIdProvider), hashedId: ref.watch(hashedIdProvider) },
      ref,
    );
    // Tiles hide an old price from those who have bid on the lot.
    const startForBidder = (state: AsyncValue<UserBidsData>) => {
      const data = dataOf(state);
      if (data && data.bids.size + data.autobids.online.size > 0) notifier.start();
    };
    ref.listen(userBidsNotifierProvider, startForBidder);
    startForBidder(ref.read(userBidsNotifierProvider));
    ref.listen(lastAnswerProvider, (last) => last && notifier.hearAnswer(last.order, last.answer));
    ref.onDispose(
      ref.read(appLifeCycleProvider).take('onlineSocket', {
        pause: () => notifier.pause(),
        resume: () => notifier.resume(),
      }),
    );
    return notifier;
  },
  { keepAlive: true },
);
