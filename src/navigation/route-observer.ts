import { provider } from '#state/provider';
import type { Layer, Navigator } from './navigator';
import { navigatorProvider } from './react';

type RouteAction = (route: Layer) => void;

/** Tells when something comes or goes among the layers it sees: of the highest one, if there are several. */
export class CustomRouteObserver {
  private readonly routeChangeListeners: RouteAction[] = [];
  private seen: readonly Layer[];
  private readonly stop: () => void;

  constructor(
    private readonly navigator: Navigator,
    private readonly sees: (layer: Layer) => boolean = () => true,
  ) {
    this.seen = this.live();
    this.stop = navigator.addListener(() => this.compare());
  }

  /** Whether a sheet or dialog is on top. */
  get isModalOpen(): boolean {
    return this.live().at(-1)?.modal ?? false;
  }

  subscribeToRouteChange(action: RouteAction) {
    this.routeChangeListeners.push(action);
  }

  unsubscribeFromRouteChange(action: RouteAction) {
    const index = this.routeChangeListeners.indexOf(action);
    if (index >= 0) this.routeChangeListeners.splice(index, 1);
  }

  dispose() {
    this.stop();
  }

  private live() {
    return this.navigator.live.filter(this.sees);
  }

  private compare() {
    const before = this.seen;
    this.seen = this.live();
    const has = (layers: readonly Layer[], { id }: Layer) => layers.some((layer) => layer.id === id);
    const changed =
      this.seen.findLast((layer) => !has(before, layer)) ??
      before.findLast((layer) => !has(this.seen, layer));
    if (changed) for (const action of [...this.routeChangeListeners]) action(changed);
  }
}

const observerProvider = (sees?: (layer: Layer) => boolean) =>
  provider(
    (ref) => {
      const observer = new CustomRouteObserver(ref.watch(navigatorProvider), sees);
      ref.onDispose(() => observer.dispose());
      return observer;
    },
    { keepAlive: true },
  );

/** Sees everything that lies on the screen. */
export const modalRouteObserverProvider = observerProvider();

/** Sees only the pages that have the tab bar. */
export const shellRouteObserverProvider = observerProvider((layer) => layer.inShell);
