import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useState,
  useSyncExternalStore,
} from 'react';
import type { OnDemand } from '#platform/on-demand';
import { equals } from '#values/equality';
import type { Container, Listener, Provider } from './provider';

const ContainerContext = createContext<Container | undefined>(undefined);

export function ContainerScope({ container, children }: { container: Container; children: ReactNode }) {
  return <ContainerContext value={container}>{children}</ContainerContext>;
}

/** For handlers: reads providers and calls notifiers without drawing again. */
export function useContainer(): Container {
  const container = useContext(ContainerContext);
  if (!container) throw new Error('No container around this element');
  return container;
}

/** Members of a family are new objects each time; their key says which value is meant. */
function useSame<T>(provider: Provider<T>): Provider<T> {
  const [same, setSame] = useState(provider);
  if (same.key === provider.key) return same;
  setSame(provider);
  return provider;
}

/** Gives what equals the last value as that very object. */
function keepEqual<T>(): (value: T) => T {
  let last: { value: T } | undefined;
  return (value) => {
    if (!last || !equals(last.value, value)) last = { value };
    return last.value;
  };
}

/** The provider's value, or what `select` takes from it; draws again only when that changes. */
export function useWatch<T>(provider: Provider<T>): T;
export function useWatch<T, S>(provider: Provider<T>, select: (value: T) => S): S;
export function useWatch<T, S>(provider: Provider<T>, select?: (value: T) => S): T | S {
  const container = useContainer();
  const same = useSame(provider);
  const [keep] = useState(keepEqual<S>);
  const subscribe = useCallback(
    (changed: () => void) => container.subscribe(same, changed),
    [container, same],
  );
  return useSyncExternalStore(subscribe, () => {
    const value = container.read(same);
    return select ? keep(select(value)) : value;
  });
}

/** Calls back with each new value while the element is on screen. */
export function useListen<T>(provider: Provider<T>, listener: Listener<T>) {
  const container = useContainer();
  const same = useSame(provider);
  const hear = useEffectEvent(listener);
  useEffect(() => container.listen(same, (value, previous) => hear(value, previous)), [container, same]);
}

/** Code that is fetched when an element first needs it; nothing until it is there. A failure is the boundary's. */
export function useOnDemand<T>(piece: OnDemand<T>): T | undefined {
  const [outcome, setOutcome] = useState<{ failure?: unknown }>({});
  useEffect(() => {
    if (piece.loaded !== undefined) return;
    let isWanted = true;
    piece().then(
      () => isWanted && setOutcome({}),
      (failure: unknown) => isWanted && setOutcome({ failure }),
    );
    return () => {
      isWanted = false;
    };
  }, [piece]);
  if (outcome.failure !== undefined) throw outcome.failure;
  return piece.loaded;
}
