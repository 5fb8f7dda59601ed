/** Why a list or a one-shot request failed, when nothing more special is known. */
export const GenericErrorReason = {
  unknown: 'GenericErrorReason.unknown',
  netwokError: 'GenericErrorReason.netwokError',
  noData: 'GenericErrorReason.noData',
  duplicate: 'GenericErrorReason.duplicate',
} as const;
export type GenericErrorReason = (typeof GenericErrorReason)[keyof typeof GenericErrorReason];

type Pages<T> = readonly (readonly T[])[];

interface Loaded<T> {
  readonly pages: Pages<T>;
  readonly itemCount: number;
  /** What came with these pages but can't be shown. */
  readonly leftOut?: readonly unknown[];
}

/** A paged list: what is loaded of it, how many items the back end announced, and what is going on. */
export type Paginated<T, E = GenericErrorReason> =
  | { readonly kind: 'notLoaded' }
  | { readonly kind: 'initialLoading' }
  | { readonly kind: 'initialLoadingFailed'; readonly error: E }
  | ({ readonly kind: 'partiallyLoaded' } & Loaded<T>)
  | ({ readonly kind: 'loadingMore' } & Loaded<T>)
  | ({
      readonly kind: 'loadingMoreFailed';
      readonly error: E;
      /** The list was being loaded anew from its first page. */
      readonly isReset: boolean;
    } & Loaded<T>)
  | { readonly kind: 'fullyLoaded'; readonly pages: Pages<T> };

/** What came of asking for one page. */
export type PaginatedUpdate<T, E = GenericErrorReason> =
  | {
      readonly kind: 'success';
      readonly items: readonly T[];
      /** How many records the whole list has. */
      readonly count: number;
      /** What came with this page but can't be shown, by something that tells when the next one repeats it. */
      readonly leftOut?: readonly unknown[];
    }
  | { readonly kind: 'failed'; readonly error: E };

const pagesOf = <T, E>(list: Paginated<T, E>): Pages<T> => ('pages' in list ? list.pages : []);

export const itemsOf = <T, E>(list: Paginated<T, E>): T[] => pagesOf(list).flat() as T[];

/** Those that the list lacks, each once: between two pages the back end's own list may move on. */
export function newItems<T extends { readonly id: number }, E>(
  list: Paginated<T, E>,
  items: readonly T[],
): T[] {
  const ids = new Set(itemsOf(list).map(({ id }) => id));
  return items.filter(({ id }) => !ids.has(id) && ids.add(id));
}

/** How many items the whole list has, as far as is known. */
export function countOf<T, E>(list: Paginated<T, E>): number {
  return 'itemCount' in list ? list.itemCount : itemsOf(list).length;
}

/** How many pages are there; the next one to ask for is one more. */
export const pageIndexOf = <T, E>(list: Paginated<T, E>): number => pagesOf(list).length;

/** The list with each item as `change` gives it, or without it where that gives nothing. */
export function withItems<T, E>(list: Paginated<T, E>, change: (item: T) => T | undefined): Paginated<T, E> {
  if (!('pages' in list)) return list;
  const pages = list.pages.map((page) => page.map(change).filter((item) => item !== undefined));
  const [before, after] = [itemsOf(list), pages.flat()];
  if (before.every((item, index) => item === after[index])) return list;
  if (list.kind === 'fullyLoaded') return { ...list, pages };
  return { ...list, pages, itemCount: list.itemCount - before.length + after.length };
}

export const needsInitialUpdate = <T, E>(list: Paginated<T, E>): boolean =>
  list.kind === 'notLoaded' || list.kind === 'initialLoadingFailed';

const hasNextPage = <T, E>(list: Paginated<T, E>) =>
  list.kind === 'partiallyLoaded' || list.kind === 'loadingMoreFailed';

export interface PageRequest<T, E> {
  /** Load from the first page again, whatever is there. */
  reset?: boolean;
  /** Pages count from 1; the list holds those before. */
  fetch: (page: number, before: Paginated<T, E>) => Promise<PaginatedUpdate<T, E>>;
  mapError: (error: unknown) => E;
  /** The announced count says nothing: only an empty page ends the list. */
  endlessList?: boolean;
}

function loadedOf<T, E>(list: Paginated<T, E>): Loaded<T> {
  return {
    pages: pagesOf(list),
    itemCount: countOf(list),
    leftOut: 'leftOut' in list ? list.leftOut : undefined,
  };
}

/** The states that one load goes through; none when there is nothing to load or a load already runs. */
export async function* update<T, E>(
  list: Paginated<T, E>,
  request: PageRequest<T, E>,
): AsyncGenerator<Paginated<T, E>, void> {
  const { reset = false, fetch, mapError } = request;
  const loaded = loadedOf(list);
  if (reset || needsInitialUpdate(list)) {
    yield { kind: 'initialLoading' };
    try {
      yield applyUpdate(list, await fetch(1, { kind: 'notLoaded' }), { ...request, reset });
    } catch (thrown) {
      const error = mapError(thrown);
      yield loaded.itemCount > 0
        ? { kind: 'loadingMoreFailed', ...loaded, error, isReset: reset }
        : { kind: 'initialLoadingFailed', error };
    }
  } else if (hasNextPage(list)) {
    yield { kind: 'loadingMore', ...loaded };
    try {
      yield applyUpdate(list, await fetch(loaded.pages.length + 1, list), { ...request, reset });
    } catch (thrown) {
      yield { kind: 'loadingMoreFailed', ...loaded, error: mapError(thrown), isReset: false };
    }
  }
}

/** The list with one more page, or with what kept the page from coming. */
export function applyUpdate<T, E>(
  list: Paginated<T, E>,
  answer: PaginatedUpdate<T, E>,
  { reset = false, endlessList = false }: Pick<PageRequest<T, E>, 'reset' | 'endlessList'>,
): Paginated<T, E> {
  const loaded = loadedOf(list);
  if (answer.kind === 'failed') {
    const { error } = answer;
    if (needsInitialUpdate(list) || list.kind === 'initialLoading') {
      return { kind: 'initialLoadingFailed', error };
    }
    return { kind: 'loadingMoreFailed', ...loaded, error, isReset: reset };
  }
  const { items, count, leftOut = [] } = answer;
  const before: Partial<Loaded<T>> = reset ? {} : loaded;
  const pages = [...(before.pages ?? []), items];
  const missing = [...new Set([...(before.leftOut ?? []), ...leftOut])];
  const itemCount = count - missing.length;
  const isEnd = items.length + leftOut.length === 0 || (!endlessList && pages.flat().length >= itemCount);
  return isEnd
    ? { kind: 'fullyLoaded', pages }
    : { kind: 'partiallyLoaded', pages, itemCount, leftOut: missing };
}

/**
 * Runs the loads of one list. Only the latest publishes: a slow answer never replaces a newer list. What is there
 * stays in sight until something takes its place.
 */
export class PageLoads {
  private latest = 0;
  private renewal = 0;

  get isRenewing(): boolean {
    return this.renewal > 0 && this.renewal === this.latest;
  }

  /** For a list that has become another one: what still comes for the old one is not for it. */
  cancel() {
    this.latest++;
  }

  async run<T, E>(
    list: Paginated<T, E>,
    publish: (next: Paginated<T, E>) => void,
    request: PageRequest<T, E>,
  ): Promise<void> {
    // Further pages follow the renewed ones.
    if (!request.reset && this.isRenewing) return;
    // A call that finds nothing to do must not stop the load that runs.
    if (!request.reset && !needsInitialUpdate(list) && !hasNextPage(list)) return;
    const number = ++this.latest;
    for await (const next of update(list, request)) {
      if (number !== this.latest) return;
      const isReload = next.kind === 'initialLoading' && itemsOf(list).length > 0;
      publish(isReload ? { kind: 'loadingMore', ...loadedOf(list) } : next);
    }
  }

  /** Loads as many pages anew as are there. Until all have come the list stays as it is. */
  async renew<T, E>(
    list: Paginated<T, E>,
    publish: (next: Paginated<T, E>) => void,
    request: Omit<PageRequest<T, E>, 'reset'>,
  ): Promise<void> {
    if (pageIndexOf(list) === 0) return this.run(list, publish, { ...request, reset: true });
    const number = ++this.latest;
    this.renewal = number;
    let next: Paginated<T, E> = { kind: 'notLoaded' };
    try {
      do {
        next = applyUpdate(next, await request.fetch(pageIndexOf(next) + 1, next), request);
        if (number !== this.latest) return;
      } while (next.kind === 'partiallyLoaded' && pageIndexOf(next) < pageIndexOf(list));
    } catch (thrown) {
      next = { kind: 'initialLoadingFailed', error: request.mapError(thrown) };
    }
    if (number !== this.latest) return;
    this.renewal = 0;
    publish(
      'error' in next
        ? { kind: 'loadingMoreFailed', ...loadedOf(list), error: next.error, isReset: true }
        : next,
    );
  }
}
