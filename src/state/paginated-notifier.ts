import { BaseNotifier } from './notifier';
import {
  GenericErrorReason,
  itemsOf,
  needsInitialUpdate,
  PageLoads,
  type Paginated,
  type PaginatedUpdate,
} from './paginated';

/** So few items left of an unfinished list call for more. */
const few = 5;

/** A paged list whose items the user changes and removes, also while it loads. */
export abstract class PaginatedNotifier<T> extends BaseNotifier<Paginated<T>> {
  private readonly loads = new PageLoads();
  private loading: Promise<void> = Promise.resolve();

  constructor(
    name: string,
    /** The announced count says nothing: only an empty page ends the list. */
    private readonly endlessList = false,
  ) {
    super({ kind: 'notLoaded' }, name);
  }

  /** Asks for the page that follows what is loaded so far. */
  protected abstract fetch(before: Paginated<T>): Promise<PaginatedUpdate<T>>;

  /** Loads the next page, or all anew: what is there stays until as many pages have come again. */
  loadMore(reset = false): Promise<void> {
    if (this.state.kind !== 'initialLoading') this.loading = this.load(reset);
    return this.loading;
  }

  /**
   * Takes over a list that the user has changed. What was asked for before is asked for again: it may hold what has
   * gone, or lack what has moved up.
   */
  protected replace(list: Paginated<T>) {
    if (list === this.state) return;
    const isLoading = list.kind === 'loadingMore';
    const isUnfinished = list.kind === 'partiallyLoaded' || list.kind === 'loadingMoreFailed';
    this.state = isLoading ? { ...list, kind: 'partiallyLoaded' } : list;
    if (this.loads.isRenewing) void this.loadMore(true);
    else if (isLoading || (isUnfinished && itemsOf(list).length <= few)) void this.loadMore();
  }

  private load(reset: boolean): Promise<void> {
    const list = this.state;
    if (needsInitialUpdate(list)) this.state = { kind: 'initialLoading' };
    const publish = (next: Paginated<T>) => {
      this.state = next;
    };
    const request = {
      endlessList: this.endlessList,
      mapError: () => GenericErrorReason.unknown,
      fetch: (_page: number, before: Paginated<T>) => this.fetch(before),
    };
    return reset ? this.loads.renew(list, publish, request) : this.loads.run(list, publish, request);
  }
}
