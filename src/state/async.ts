import { at, retryDelay } from '#platform/timer';
import { type Family, family, type Provider, type ProviderOptions, type Ref } from './provider';

/** Loading, data or error; former data stay while a new load runs or after it failed. */
export type AsyncValue<T> =
  | { readonly kind: 'loading' }
  | { readonly kind: 'data'; readonly value: T; readonly isLoading: boolean }
  | { readonly kind: 'error'; readonly error: unknown; readonly value?: T; readonly isLoading: boolean };

export interface AsyncProvider<T> extends Provider<AsyncValue<T>> {
  /** Settles with the outcome of the load that is current when it is asked for. */
  readonly future: Provider<Promise<T>>;
}

interface Options extends Pick<ProviderOptions<unknown>, 'keepAlive'> {
  /** Tells whose data they are: when it changes, nothing stays of the former owner's. */
  owner?: Provider<unknown>;
  /** For data that much depends on: after which failures another load follows by itself. */
  retryAfter?: (error: unknown) => boolean;
}

/** The data at hand, fresh or former. */
export function dataOf<T>(state: AsyncValue<T>): T | undefined {
  return state.kind === 'loading' ? undefined : state.value;
}

/** What loads gave, for those who ask once they are done: waiting for a promise would draw them as loading first. */
const results = new WeakMap<Promise<unknown>, { value: unknown }>();

const run = <T>(create: () => Promise<T>): Promise<T> => {
  const promise = (async () => create())();
  promise.then(
    (value) => results.set(promise, { value }),
    // The state below shows a failure; a future that nobody awaits must not count as unhandled.
    () => {},
  );
  return promise;
};

const follow = <T>(
  ref: Ref,
  future: Provider<Promise<T>>,
  retryAfter?: Options['retryAfter'],
): AsyncValue<T> => {
  const previous = ref.previous as AsyncValue<T> | undefined;
  const promise = ref.watch(future);
  const result = results.get(promise) as { value: T } | undefined;
  if (result) return { kind: 'data', value: result.value, isLoading: false };
  promise.then(
    (value) => ref.set({ kind: 'data', value, isLoading: false }),
    (error: unknown) => {
      const former = previous && 'value' in previous && { value: previous.value as T };
      ref.set({ kind: 'error', error, isLoading: false, ...former });
      if (!retryAfter?.(error)) return;
      const timer = setTimeout(() => ref.invalidate(future), retryDelay());
      ref.onDispose(() => clearTimeout(timer));
    },
  );
  if (!previous || previous.kind === 'loading') return { kind: 'loading' };
  return { ...previous, isLoading: true };
};

export function asyncProvider<T>(create: (ref: Ref) => Promise<T>, options?: Options): AsyncProvider<T> {
  return asyncFamily<undefined, T>(create, options)(undefined);
}

export interface AsyncFamily<A, T> extends Family<A, AsyncValue<T>> {
  (argument: A): AsyncProvider<T>;
  readonly future: Family<A, Promise<T>>;
}

interface FamilyOptions extends Options {
  /** How long data stay after their last watcher left, in milliseconds. A failure goes at once. */
  cachedFor?: number;
}

export function asyncFamily<A, T>(
  create: (ref: Ref, argument: A) => Promise<T>,
  { owner, cachedFor, retryAfter, ...options }: FamilyOptions = {},
): AsyncFamily<A, T> {
  const future = family<A, Promise<T>>(
    (ref, argument) => {
      const promise = run(() => create(ref, argument));
      if (cachedFor !== undefined) promise.catch(cacheFor(ref, cachedFor));
      return promise;
    },
    { ...options, same: Object.is },
  );
  const load = (ref: Ref, argument: A) => follow(ref, future(argument), retryAfter);
  const stateOf = family<readonly [A, unknown], AsyncValue<T>>((ref, [argument]) => load(ref, argument));
  const state = family<A, AsyncValue<T>>(
    (ref, argument) => (owner ? ref.watch(stateOf([argument, ref.watch(owner)])) : load(ref, argument)),
    options,
  );
  const member = (argument: A) => {
    const source = future(argument);
    return { ...state(argument), future: source, source };
  };
  return Object.assign(member, { key: state.key, future });
}

/** Keeps a provider for a while after its last watcher left, or until the returned function is called. */
export function cacheFor(ref: Ref, milliseconds: number): () => void {
  const close = ref.keepAlive();
  ref.onDispose(at(Date.now() + milliseconds, close));
  return close;
}
