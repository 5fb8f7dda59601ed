import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useRef,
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

/** The provider's value, or what `select` takes from it; draws again only when that changes. */
export function useWatch<T>(provider: Provider<T>): T;
export function useWatch<T, S>(provider: Provider<T>, select: (value: T) => S): S;
export function useWatch<T, S>(provider: Provider<T>, select?: (value: T) => S): T | S {
  const container = useContainer();
  const selected = useRef<{ value: T | S } | undefined>(undefined);
  // Members of a family are new objects each time; their key says which value is meant.
  const latest = useRef(provider);
  latest.current = provider;
  const subscribe = useCallback(
    (changed: () => void) => {
      void provider.key;
      return container.subscribe(latest.current, changed);
    },
    [container, provider.key],
  );
  return useSyncExternalStore(subscribe, () => {
    const value = container.read(provider);
    if (!select) return value;
    const next = select(value);
    if (!selected.current || !equals(selected.current.value, next)) selected.current = { value: next };
    return selected.current.value;
  });
}

/** Calls back with each new value while the element is on screen. */
export function useListen<T>(provider: Provider<T>, listener: Listener<T>) {
  const container = useContainer();
  const latest = useRef({ provider, listener });
  latest.current = { provider, listener };
  const { key } = provider;
  useEffect(() => {
    void key;
    return container.listen(latest.current.provider, (value, previous) =>
      latest.current.listener(value, previous),
    );
  }, [container, key]);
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
