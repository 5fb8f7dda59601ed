import { computeBackOffTiming, onlineBackOff } from '#backend/back-off';
import type { OnlineEvent } from '#backend/online_event_api/messages_pb';
import type { OnlineEventSocket } from '#backend/online_event_api/socket';
import { authUserIdProvider, hashedIdProvider } from '#backend/session';
import { configurationProvider } from '#configuration/configuration';
import { afterFirstScreen } from '#platform/first-screen';
import { Logger } from '#platform/log';
import { appLifeCycleProvider } from '#services/life-cycle';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { type UserBidsData, userBidsNotifierProvider } from './user-bids';

/** A timed lot as the house last told it over the socket. */
export interface OnlineLot {
  readonly id: number;
  readonly saleId: number;
  readonly currentAmount: number;
  readonly nextAmount: number;
  readonly currentWinnerId: number;
  /** In Unix seconds; 0 once the lot is closed. */
  readonly endTime: number;
  readonly hasReachedReservePrice: boolean;
}

/** The lots of one sale by their ids. */
export type LotsByVente = ReadonlyMap<number, OnlineLot>;

/** The lots of all timed sales by the sales' ids. */
export type OnlineLots = ReadonlyMap<number, LotsByVente>;

export interface OnlineEventSocketState {
  /** Connected from the first event on: an open line may still be silent. */
  readonly kind: 'connected' | 'disconnected';
  /** The last known lots stay while the connection is away. */
  readonly lots: OnlineLots;
}

/** A withdrawn lot has neither a price nor a next one, nor an end. */
export function isWithdrawn({ currentAmount, nextAmount, endTime }: OnlineLot): boolean {
  return currentAmount === 0 && nextAmount === 0 && endTime === 0;
}

interface Line {
  readonly socket: OnlineEventSocket;
  readonly events: typeof import('./online-events');
  readonly remainingLimitProvider: typeof import('./remaining-limit').remainingLimitProvider;
  readonly registrationsProvider: typeof import('./registrations').registrationsProvider;
}

async function loadLine(url: string): Promise<Line> {
  const [{ OnlineEventSocket }, events, { remainingLimitProvider }, { registrationsProvider }] =
    await Promise.all([
      import('#backend/online_event_api/socket'),
      import('./online-events'),
      import('./remaining-limit'),
      import('./registrations'),
    ]);
  const socket = new OnlineEventSocket(url, new Logger('OnlineEventSocket'));
  return { socket, events, remainingLimitProvider, registrationsProvider };
}

interface User {
  readonly id: number | undefined;
  readonly hashedId: string | undefined;
}

/** Follows all timed sales over one connection, which it opens again whenever it is lost. */
export class OnlineSaleSocketNotifier extends BaseNotifier<OnlineEventSocketState> {
  private line: Line | undefined;
  private hasStarted = false;
  private isPaused = false;
  private attempts = 0;
  /** Limits that moved while the connection was away are not told again. */
  private hasMissedLimits = false;
  private waiting: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly url: string,
    private readonly user: User,
    private readonly ref: Ref,
  ) {
    super({ kind: 'disconnected', lots: new Map() });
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
      const line = this.line ?? (await loadLine(this.url));
      // Meanwhile somebody else may have loaded it, too.
      this.line ??= line;
    } catch (error) {
      this.logger.warning('The socket could not be loaded', error);
      this.disconnectionHandler();
      return;
    }
    if (!this.mounted || this.isPaused) return;
    await this.line.socket.resume({
      eventHandler: (event) => this.eventHandler(event),
      disconnectionHandler: () => this.disconnectionHandler(),
    });
  }

  private eventHandler(event: OnlineEvent) {
    if (!this.mounted) return;
    this.attempts = 0;
    const { events, remainingLimitProvider, registrationsProvider } = this.line!;
    const { bid, init, removeLot } = event;
    if (init && this.hasMissedLimits) {
      this.hasMissedLimits = false;
      this.ref.invalidate(registrationsProvider);
    }
    const limit = this.user.hashedId && bid?.remainingLimits[this.user.hashedId];
    if (bid?.lot && typeof limit === 'number') {
      this.ref.read(remainingLimitProvider(bid.lot.saleId).notifier).state = limit;
    }
    const lots = events.lotsAfter(this.state.lots, event);
    if (lots) this.state = { kind: 'connected', lots };
    if (this.user.id === undefined) return;
    const bids = this.ref.read(userBidsNotifierProvider.notifier);
    if (removeLot) bids.removeLot(removeLot.lotId);
    bids.addLeads(events.leadsIn(event, this.user.id));
  }

  private disconnectionHandler() {
    if (!this.mounted || this.isPaused) return;
    this.attempts++;
    this.hasMissedLimits = true;
    this.state = { kind: 'disconnected', lots: this.state.lots };
    clearTimeout(this.waiting);
    this.waiting = setTimeout(() => void this.connect(), computeBackOffTiming(this.attempts, onlineBackOff));
  }

  async pause(): Promise<void> {
    this.isPaused = true;
    this.hasMissedLimits = true;
    clearTimeout(this.waiting);
    await this.line?.socket.graciousDispose();
    this.state = { kind: 'disconnected', lots: this.state.lots };
  }

  resume() {
    this.isPaused = false;
    this.attempts = 0;
    void this.connect();
  }

  override dispose() {
    clearTimeout(this.waiting);
    void this.line?.socket.graciousDispose();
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
