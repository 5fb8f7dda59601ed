import { addressOf, type Layer, type Navigator } from './navigator';

interface Entry {
  index: number;
  id: number;
}

/**
 * Keeps the browser's history level with the stack: one entry a layer, so that Back takes the top one off.
 * Moves in the history are asynchronous; they run one after another until both agree.
 */
export function followHistory(navigator: Navigator, window: Window = globalThis.window): () => void {
  const { history } = window;
  const entryOf = (state: unknown) => (state as { layer?: Entry } | null)?.layer;
  const written: number[] = [];
  let index = entryOf(history.state)?.index ?? 0;
  let busy = false;
  let arrived: (() => void) | undefined;

  const addressAt = (layers: readonly Layer[], position: number) => {
    const page = layers.slice(0, position + 1).findLast((layer) => layer.path !== undefined);
    return page && addressOf(page);
  };

  const write = (layers: readonly Layer[], position: number, how: 'pushState' | 'replaceState') => {
    const { id } = layers[position]!;
    history[how]({ layer: { index: position, id } satisfies Entry }, '', addressAt(layers, position));
    written.length = position;
    written[position] = id;
    index = position;
  };

  const move = (steps: number) =>
    new Promise<void>((resolve) => {
      arrived = resolve;
      history.go(steps);
      // A move that the browser swallows must not stop all later ones.
      setTimeout(resolve, 500);
    }).then(() => {
      arrived = undefined;
      index = entryOf(history.state)?.index ?? 0;
    });

  const settle = async () => {
    if (busy) return;
    busy = true;
    for (;;) {
      const layers = navigator.live;
      if (layers.length === 0) break;
      let shared = 0;
      while (shared < layers.length && shared <= index && written[shared] === layers[shared]!.id) shared++;
      const target = Math.min(shared, layers.length - 1);
      if (index > target) {
        const before = index;
        await move(target - index);
        if (index === before) written.length = 0;
        if (index !== target && index === before) break;
        continue;
      }
      if (shared <= index) write(layers, target, 'replaceState');
      for (let position = index + 1; position < layers.length; position++)
        write(layers, position, 'pushState');
      const address = addressAt(layers, layers.length - 1);
      if (address && address !== window.location.pathname + window.location.search) {
        write(layers, layers.length - 1, 'replaceState');
      }
      break;
    }
    busy = false;
  };

  const onPopState = (event: PopStateEvent) => {
    const to = entryOf(event.state)?.index ?? 0;
    if (arrived) {
      arrived();
      return;
    }
    const steps = index - to;
    index = to;
    if (steps < 0) {
      const { pathname, search } = window.location;
      void navigator.goTo(pathname + search).finally(settle);
      return;
    }
    for (let step = 0; step < steps; step++) if (!navigator.pop()) break;
    void settle();
  };

  window.addEventListener('popstate', onPopState);
  const stop = navigator.addListener(() => void settle());
  void settle();
  return () => {
    stop();
    window.removeEventListener('popstate', onPopState);
  };
}
