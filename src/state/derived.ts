/*
 * Builds a family of the same shape as `asyncFamily` from a function that combines other states.
 * `progress` holds the full result, with its loading flag and errors; `state` shows watchers a
 * simplified form of it, and `future` turns it into a promise.
 */
import type { AsyncFamily, AsyncValue } from './async';
import { type Container, family, type Provider, type ProviderOptions, type Ref } from './provider';

type Options = Pick<ProviderOptions<unknown>, 'keepAlive'>;

/**
 * Computed from other asynchronous values. What is at hand, be it old, counts as data: whoever watches hears
 * neither of reloads nor of their failures. `future` waits for a load under way.
 */
export function derivedFamily<A, T>(
  derive: (ref: Ref, argument: A) => AsyncValue<T>,
  options: Options = {},
): AsyncFamily<A, T> {
  const progress = family(derive, options);
  const state = family<A, AsyncValue<T>>((ref, argument) => atHand(ref.watch(progress(argument))), options);
  const future = family<A, Promise<T>>(
    (ref, argument) => {
      // The value is not used here: watching makes this provider run again, with a new promise,
      // when `progress` changes.
      ref.watch(progress(argument));
      return outcome(ref.container, progress(argument));
    },
    { ...options, same: Object.is },
  );
  const member = (argument: A) => ({
    ...state(argument),
    future: future(argument),
    source: progress(argument),
  });
  return Object.assign(member, { key: state.key, future });
}

/**
 * An error that still carries the former value 5 becomes plain data 5. The test is for the
 * presence of `value`, so a stored undefined counts as data too.
 */
function atHand<T>(value: AsyncValue<T>): AsyncValue<T> {
  if (value.kind === 'loading' || !('value' in value)) return value;
  return { kind: 'data', value: value.value as T, isLoading: false };
}

/**
 * Data 5 with `isLoading` true keeps the promise pending. Once loading ends, an error with a
 * former value resolves to that value, and only an error without one rejects.
 */
function outcome<T>(container: Container, provider: Provider<AsyncValue<T>>): Promise<T> {
  const promise = new Promise<T>((resolve, reject) => {
    const settle = (state: AsyncValue<T>) => {
      if (state.kind === 'loading' || state.isLoading) return false;
      const value = atHand(state);
      if (value.kind === 'data') resolve(value.value);
      else if (value.kind === 'error') reject(value.error);
      return true;
    };
    // Looked at before listening, since a state that has already settled may bring no further
    // change.
    if (settle(container.read(provider))) return;
    const stop = container.listen(provider, (state) => {
      if (settle(state)) stop();
    });
  });
  // Keeps a rejection that nobody awaits from being reported as unhandled; whoever awaits the
  // promise still receives the error.
  promise.catch(() => {});
  return promise;
}
