/*
 * Collects views of lots and sends them when five are waiting, when a minute has run out, or when
 * the app leaves the front. The public add methods each end in add, which queues one event and may
 * start a flush. A flush marks the waiting events as under way, sends them, and then either
 * removes them or lets them wait again. The same list thus serves as queue and as memory of what
 * has not arrived.
 */
import { unauthenticatedStatApiProvider } from '#backend/anonymous-repository';
import { AggregateBatchViewsRequest, ViewStat, ViewStatTEnum } from '#backend/api/statistics';
import type { StatsAppApi } from '#backend/api/stats-app-api';
import { authUserIdProvider } from '#backend/session';
import { onLifeCycleChange } from '#platform/life-cycle';
import { provider } from '#state/provider';

const batchSize = 5;
const interval = 60_000;

interface Recommended {
  lotId: number;
  policyId: number;
  position: number;
}

/**
 * Both are functions so that they are asked anew: the user for each view, the api for each batch.
 */
interface Services {
  api: () => Promise<Pick<StatsAppApi, 'addBatchStats'>>;
  userId: () => number | undefined;
}

/** Tells the house in small batches which lots are looked at. */
export class StatService {
  /** In the order in which they came; a batch stays until it has arrived. */
  private events: { readonly stat: ViewStat; isUnderWay: boolean }[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;
  /**
   * True from the start, so a first report that the app is in front changes nothing.
   */
  private isInFront = true;
  private isDisposed = false;
  private readonly stopFollowing: () => void;

  constructor(private readonly services: Services) {
    this.stopFollowing = onLifeCycleChange((state) => this.follow(state === 'resumed'));
    this.startTimer();
  }

  addDetailView(lotId: number, saleId: number) {
    this.add({ t: ViewStatTEnum.detailView, l: lotId, s: saleId });
  }

  addDetailScroll(lotId: number, saleId: number) {
    this.add({ t: ViewStatTEnum.detailScroll, l: lotId, s: saleId });
  }

  addDetailSkip(lotId: number, saleId: number) {
    this.add({ t: ViewStatTEnum.detailSkip, l: lotId, s: saleId });
  }

  addRecoClick(lot: Recommended & { saleId: number }) {
    this.addRecommended(ViewStatTEnum.recoClick, lot);
  }

  addRecoScroll(lot: Recommended & { saleId: number }) {
    this.addRecommended(ViewStatTEnum.recoScroll, lot);
  }

  addRecoSkip(lot: Recommended & { saleId: number }) {
    this.addRecommended(ViewStatTEnum.recoSkip, lot);
  }

  addRecoFav(lot: Recommended) {
    this.addRecommended(ViewStatTEnum.recoFav, lot);
  }

  dispose() {
    // Clearing the timer is not enough: a flush that still awaits its answer would start a new one
    // afterwards.
    this.isDisposed = true;
    clearTimeout(this.timer);
    this.stopFollowing();
  }

  private addRecommended(
    t: ViewStatTEnum,
    { lotId, policyId, position, saleId }: Recommended & { saleId?: number },
  ) {
    this.add({ t, l: lotId, pol: policyId, pos: position, s: saleId });
  }

  private add(stat: Parameters<typeof ViewStat.build>[0]) {
    // The user's id is read when the view happens, not when it is sent, so a late batch still
    // names whoever was there.
    this.events.push({
      stat: ViewStat.build({ ...stat, p: this.services.userId() }),
      isUnderWay: false,
    });
    // Events under way do not count: with five being sent and one new, only one is waiting and
    // nothing goes yet.
    if (this.waiting.length >= batchSize) void this.flush();
  }

  private get waiting() {
    return this.events.filter(({ isUnderWay }) => !isUnderWay);
  }

  private async flush() {
    const batch = this.waiting;
    // A minute that ends with nothing waiting starts no timer here. The next full batch or a
    // return to the front gets it going again.
    if (batch.length === 0) return;
    clearTimeout(this.timer);
    // Marked before the first await, so a flush that begins meanwhile takes only later events.
    for (const event of batch) event.isUnderWay = true;
    try {
      // Inside the try, so a failure to get the api also puts the batch back.
      const api = await this.services.api();
      const stats = batch.map(({ stat }) => stat);
      await api.addBatchStats({ body: AggregateBatchViewsRequest.build({ stats }) });
      // Filters the current list instead of emptying it, since views may have been added during
      // the request.
      this.events = this.events.filter((event) => !batch.includes(event));
    } catch {
      // They go with the next batch.
      for (const event of batch) event.isUnderWay = false;
    }
    // Reached after success and failure alike, so a failed batch is tried again within a minute
    // while the app is in front.
    if (this.isInFront && !this.isDisposed) this.startTimer();
  }

  private startTimer() {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.flush(), interval);
  }

  private follow(isInFront: boolean) {
    // Without this, a repeated report would restart the minute or send a batch early.
    if (isInFront === this.isInFront) return;
    this.isInFront = isInFront;
    if (isInFront) this.startTimer();
    else void this.flush();
  }
}

export const statServiceProvider = provider(
  (ref) => {
    const service = new StatService({
      api: () => ref.read(unauthenticatedStatApiProvider.future),
      userId: () => ref.read(authUserIdProvider),
    });
    ref.onDispose(() => service.dispose());
    return service;
  },
  { keepAlive: true, same: Object.is },
);
