import { Logger } from '#platform/log';
import { type Family, family, type Provider, type ProviderOptions, type Ref } from './provider';

/** Holds one immutable state value and tells its listeners of every new one. */
export class BaseNotifier<T> {
  readonly logger: Logger;
  private current: T;
  private readonly listeners = new Set<(state: T) => void>();
  private isMounted = true;

  /** The name is what its log records are known by: a build shortens the names of classes. */
  constructor(state: T, name = 'notifier') {
    this.current = state;
    this.logger = new Logger(name);
  }

  get mounted(): boolean {
    return this.isMounted;
  }

  get state(): T {
    return this.current;
  }

  /** A new object is a new state, even when it is equal to the old one. */
  set state(state: T) {
    if (!this.isMounted) {
      const { name } = this.logger;
      this.logger.finest(`Trying to update ${name}'s state but notifier isn't mounted anymore.`);
      return;
    }
    if (Object.is(state, this.current)) return;
    this.current = state;
    for (const listener of [...this.listeners]) {
      // One of them has published a newer state, which all have heard by now.
      if (!Object.is(this.current, state)) return;
      if (this.listeners.has(listener)) listener(state);
    }
  }

  addListener(listener: (state: T) => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  dispose() {
    this.isMounted = false;
    this.listeners.clear();
  }
}

/** The state of a notifier; `notifier` gives the notifier itself, for calling its methods. */
export interface NotifierProvider<N, T> extends Provider<T> {
  readonly notifier: Provider<N>;
}

const mount = <N extends AnyNotifier>(ref: Ref, notifier: N): N => {
  ref.onDispose(() => notifier.dispose());
  return notifier;
};

const follow = <T>(ref: Ref, notifier: BaseNotifier<T>): T => {
  ref.onDispose(notifier.addListener((state) => ref.set(state)));
  return notifier.state;
};

// biome-ignore lint/suspicious/noExplicitAny: the state's type is read off the notifier, see StateOf
type AnyNotifier = BaseNotifier<any>;
type StateOf<N> = N extends { state: infer T } ? T : never;

export function notifierProvider<N extends AnyNotifier>(
  create: (ref: Ref) => N,
  options: Pick<ProviderOptions<unknown>, 'keepAlive'> = {},
): NotifierProvider<N, StateOf<N>> {
  return notifierFamily<undefined, N>(create, options)(undefined);
}

export interface NotifierFamily<A, N, T> extends Family<A, T> {
  (argument: A): NotifierProvider<N, T>;
  readonly notifier: Family<A, N>;
}

export function notifierFamily<A, N extends AnyNotifier>(
  create: (ref: Ref, argument: A) => N,
  options: Pick<ProviderOptions<unknown>, 'keepAlive'> = {},
): NotifierFamily<A, N, StateOf<N>> {
  const notifier = family<A, N>((ref, argument) => mount(ref, create(ref, argument)), {
    ...options,
    same: Object.is,
  });
  const state = family<A, StateOf<N>>((ref, argument) => follow(ref, ref.watch(notifier(argument))), {
    ...options,
    same: Object.is,
  });
  const member = (argument: A) => {
    const source = notifier(argument);
    return { ...state(argument), notifier: source, source };
  };
  return Object.assign(member, { key: state.key, notifier });
}
