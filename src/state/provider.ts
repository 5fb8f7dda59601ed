import { equals, keyOf } from '#values/equality';

/** A shared value, created when somebody first asks for it. */
export interface Provider<T> {
  readonly key: unknown;
  readonly name: string;
  readonly options: ProviderOptions<T>;
  create(ref: Ref, argument?: never): T;
  /** What a member of a family was asked for. */
  readonly argument?: unknown;
  /** Discarded in its stead: the load behind an asynchronous value, the notifier behind its state. */
  readonly source?: Provider<unknown>;
}

/** Providers that differ by an argument; equal arguments give the same shared value. */
export interface Family<A, T> {
  (argument: A): Provider<T>;
  readonly key: unknown;
}

export interface ProviderOptions<T> {
  /** Stays for the life of the container instead of going when nobody watches it. */
  keepAlive?: boolean;
  /** Whether a rebuilt value counts as the same, so that nobody is told. By value unless said otherwise. */
  same?(before: NoInfer<T>, after: NoInfer<T>): boolean;
}

/** What a provider's body may do. Calls that come after a rebuild or disposal change nothing any more. */
export interface Ref {
  /** The provider's value; the body runs again when it (or what `select` takes from it) changes. */
  watch<V>(provider: Provider<V>): V;
  watch<V, S>(provider: Provider<V>, select: (value: V) => S): S;
  read<V>(provider: Provider<V>): V;
  listen<V>(provider: Provider<V>, listener: Listener<V>): () => void;
  exists(provider: Provider<unknown>): boolean;
  invalidate(provider: Provider<unknown>): void;
  invalidateSelf(): void;
  /** Publishes a new value of this very provider. */
  set(value: unknown): void;
  /** The value of the former build, if there was one. */
  readonly previous: unknown;
  readonly mounted: boolean;
  onDispose(callback: () => void): void;
  /** Keeps the provider without watchers until the returned function is called. */
  keepAlive(): () => void;
  readonly container: Container;
}

/** What code outside a provider's body may do with shared values; a `Ref` and a `Container` both will do. */
export type Access = Pick<Ref, 'read' | 'invalidate'>;

export type Listener<T> = (value: T, previous: T | undefined) => void;

let count = 0;

export function provider<T>(create: (ref: Ref) => T, options: ProviderOptions<T> = {}): Provider<T> {
  const name = `provider ${++count}`;
  return { key: name, name, create, options };
}

export function family<A, T>(
  create: (ref: Ref, argument: A) => T,
  options: ProviderOptions<T> = {},
): Family<A, T> {
  const name = `family ${++count}`;
  const member = (argument: A): Provider<T> => ({
    key: `${name} ${keyOf(argument)}`,
    name,
    create: create as Provider<T>['create'],
    argument,
    options,
  });
  return Object.assign(member, { key: name });
}

interface Dependency {
  element: Element<unknown>;
  select: ((value: unknown) => unknown) | undefined;
  version: number;
  seen: unknown;
}

interface Subscription {
  changed: () => void;
  /** The version that it was last told of. */
  heard: number;
}

class Element<T> {
  value: T | undefined;
  error: { thrown: unknown } | undefined;
  previous: T | undefined;
  version = 0;
  /** Unknown: something further up changed, which may or may not matter here. */
  state: 'fresh' | 'unknown' | 'stale' = 'stale';
  dependencies: Dependency[] = [];
  dependents = new Set<Element<unknown>>();
  listeners = new Set<Subscription>();
  run: object | undefined;
  disposers: (() => void)[] = [];
  links = 0;
  watched = false;
  leaving: ReturnType<typeof setTimeout> | undefined;

  constructor(
    readonly container: Container,
    readonly provider: Provider<T>,
  ) {}

  get current(): T {
    this.refresh();
    if (this.error) throw this.error.thrown;
    return this.value as T;
  }

  refresh() {
    if (this.state === 'unknown') {
      this.state = this.dependencies.some(hasChanged) ? 'stale' : 'fresh';
    }
    if (this.state === 'stale') this.build();
  }

  build() {
    const first = this.run === undefined;
    const former = this.dependencies;
    this.endRun();
    this.dependencies = [];
    this.previous = this.value;
    const run = {};
    this.run = run;
    this.state = 'fresh';
    let value: T | undefined;
    let error: { thrown: unknown } | undefined;
    try {
      value = this.provider.create(this.reference(run), this.provider.argument as never);
    } catch (thrown) {
      error = { thrown };
    }
    for (const { element } of former) {
      if (!this.dependencies.some((now) => now.element === element)) element.forget(this);
    }
    const same = this.provider.options.same ?? equals;
    if (first || error || this.error || !same(this.value as T, value as T)) {
      this.value = value;
      this.error = error;
      this.version++;
    }
    this.previous = undefined;
  }

  reference(run: object): Ref {
    const element = this;
    const { container } = this;
    const isCurrent = () => element.run === run;
    return {
      container,
      get previous() {
        return element.previous;
      },
      get mounted() {
        return isCurrent();
      },
      watch<V, S>(provider: Provider<V>, select?: (value: V) => S) {
        const other = container.element(provider);
        other.refresh();
        const dependency: Dependency = {
          element: other as Element<unknown>,
          select: undefined,
          version: other.version,
          seen: undefined,
        };
        // A failure is watched too: the body runs again when it is over.
        if (isCurrent()) {
          other.dependents.add(element as Element<unknown>);
          other.watchersChanged();
          element.dependencies.push(dependency);
        }
        const value = other.current;
        if (!select) return value as V & S;
        dependency.seen = select(value);
        dependency.select = select as Dependency['select'];
        return dependency.seen as V & S;
      },
      read: (provider) => container.read(provider),
      listen(provider, listener) {
        if (!isCurrent()) return () => {};
        const stop = container.listen(provider, listener);
        element.disposers.push(stop);
        return stop;
      },
      exists: (provider) => container.exists(provider),
      invalidate: (provider) => container.invalidate(provider),
      invalidateSelf: () => {
        if (isCurrent()) container.invalidate(element.provider);
      },
      set(value) {
        if (isCurrent()) element.set(value as T);
      },
      onDispose(callback) {
        if (isCurrent()) element.disposers.push(callback);
        else callback();
      },
      keepAlive() {
        if (!isCurrent()) return () => {};
        element.links++;
        element.watchersChanged();
        let open = true;
        const close = () => {
          if (!open) return;
          open = false;
          element.links--;
          element.watchersChanged();
        };
        element.disposers.push(close);
        return close;
      },
    };
  }

  set(value: T) {
    if (!this.error && Object.is(value, this.value)) return;
    this.value = value;
    this.error = undefined;
    this.version++;
    this.announce();
  }

  /** Tells everything further down that it may be out of date, then whoever listens there. */
  announce() {
    const affected: Element<unknown>[] = [this as Element<unknown>];
    for (let index = 0; index < affected.length; index++) {
      for (const dependent of affected[index]!.dependents) {
        if (dependent.state === 'fresh') {
          dependent.state = 'unknown';
          affected.push(dependent);
        }
      }
    }
    this.container.tell(affected.filter((element) => element.listeners.size > 0));
  }

  tellListeners() {
    if (this.listeners.size === 0) return;
    this.refresh();
    for (const listener of [...this.listeners]) {
      if (listener.heard === this.version || !this.listeners.has(listener)) continue;
      listener.heard = this.version;
      try {
        listener.changed();
      } catch (error) {
        // One faulty listener must not keep the others from hearing.
        queueMicrotask(() => {
          throw error;
        });
      }
    }
  }

  forget(dependent: Element<unknown>) {
    this.dependents.delete(dependent);
    this.watchersChanged();
  }

  watchersChanged() {
    if (this.provider.options.keepAlive) return;
    if (this.isWatched) {
      this.watched = true;
      clearTimeout(this.leaving);
      this.leaving = undefined;
    } else if (this.leaving === undefined) {
      // A value that is only read is often watched when its screen is committed: React holds back one whose code
      // has just arrived for up to 300 ms.
      this.leaving = setTimeout(() => this.dispose(), this.watched ? 0 : 1000);
    }
  }

  get isWatched() {
    return this.dependents.size > 0 || this.listeners.size > 0 || this.links > 0;
  }

  endRun() {
    this.run = undefined;
    const disposers = this.disposers;
    this.disposers = [];
    for (const dispose of disposers.reverse()) dispose();
  }

  dispose() {
    clearTimeout(this.leaving);
    if (this.container.elements.get(this.provider.key) === this)
      this.container.elements.delete(this.provider.key);
    this.endRun();
    clearTimeout(this.leaving);
    for (const { element } of this.dependencies) element.forget(this as Element<unknown>);
    this.dependencies = [];
  }
}

function hasChanged(dependency: Dependency): boolean {
  const { element, select, version, seen } = dependency;
  element.refresh();
  if (element.version === version) return false;
  if (element.error || !select) return true;
  try {
    if (!equals(select(element.value), seen)) return true;
  } catch {
    // The body runs again and shows the failure.
    return true;
  }
  dependency.version = element.version;
  return false;
}

/** Replaces what a provider or every member of a family creates, for a whole container. */
export interface Override {
  key: unknown;
  create: (ref: Ref, argument: never) => unknown;
}

export function override<T>(target: Provider<T>, create: (ref: Ref) => T): Override;
export function override<A, T>(target: Family<A, T>, create: (ref: Ref, argument: A) => T): Override;
export function override(target: { key: unknown }, create: Override['create']): Override {
  return { key: target.key, create };
}

/** Holds the shared values of one running app. */
export class Container {
  readonly elements = new Map<unknown, Element<unknown>>();
  private readonly overrides: Map<unknown, Override>;
  private waiting: Element<unknown>[] = [];
  private telling = false;

  constructor(overrides: Override[] = []) {
    this.overrides = new Map(overrides.map((one) => [one.key, one]));
  }

  element<T>(provider: Provider<T>): Element<T> {
    const known = this.elements.get(provider.key);
    if (known) return known as Element<T>;
    const replaced = this.overrides.get(provider.key) ?? this.overrides.get(provider.name);
    const element = new Element<T>(
      this,
      replaced ? { ...provider, create: replaced.create as Provider<T>['create'] } : provider,
    );
    this.elements.set(provider.key, element as Element<unknown>);
    element.watchersChanged();
    return element;
  }

  read<T>(provider: Provider<T>): T {
    return this.element(provider).current;
  }

  exists(provider: Provider<unknown>): boolean {
    return this.elements.has(provider.key);
  }

  /** Calls back whenever reading the provider would give something new, a failure included. */
  subscribe(provider: Provider<unknown>, changed: () => void): () => void {
    const element = this.element(provider);
    element.refresh();
    const own = { changed, heard: element.version };
    element.listeners.add(own);
    element.watchersChanged();
    return () => {
      if (element.listeners.delete(own)) element.watchersChanged();
    };
  }

  /** Calls back with each new value, the current one excepted. */
  listen<T>(provider: Provider<T>, listener: Listener<T>): () => void {
    const element = this.element(provider);
    element.refresh();
    let previous = element.value;
    return this.subscribe(provider, () => {
      if (element.error) return;
      const before = previous;
      previous = element.value;
      listener(element.value as T, before);
    });
  }

  /** Discards a value: rebuilt at once when somebody watches it, on the next use otherwise. */
  invalidate(provider: Provider<unknown>) {
    if (provider.source) {
      this.invalidate(provider.source);
      return;
    }
    const element = this.elements.get(provider.key);
    if (!element) return;
    if (!element.isWatched && !element.provider.options.keepAlive) {
      element.dispose();
      return;
    }
    element.state = 'stale';
    element.announce();
  }

  tell(elements: Element<unknown>[]) {
    this.waiting.push(...elements);
    if (this.telling) return;
    this.telling = true;
    try {
      for (let next = this.waiting.shift(); next; next = this.waiting.shift()) next.tellListeners();
    } finally {
      this.telling = false;
    }
  }

  dispose() {
    for (const element of [...this.elements.values()]) element.dispose();
    this.elements.clear();
  }
}
