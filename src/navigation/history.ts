import { addressOf, type Navigator, type Place } from './navigator';

interface Entry {
  index: number;
  /** The layer that the entry stands for. */
  id: number;
}

const longestMove = 500;

/**
 * The app's own entries, up to the one on screen; only newer browsers tell. Those of pages in frames (a bank's, a
 * video's) are not among them.
 */
const ownEntries = ({ navigation }: Window) => {
  if (!navigation?.currentEntry) return undefined;
  // A reload that meets a move leaves Chromium on a copy of the entry that it was going to, without an index.
  const { key } = navigation.currentEntry;
  const entries = navigation.entries();
  const place = entries.findIndex((entry) => entry.key === key);
  return entries.slice(0, place + 1).filter(({ sameDocument }) => sameDocument);
};

/**
 * Keeps the browser's history level with the stack: one entry a layer, so that Back takes the top one off, and one for
 * the home page below every other.
 * Moves in the history are asynchronous; they run one after another until both agree.
 */
export function followHistory(navigator: Navigator, window: Window = globalThis.window): () => void {
  const { history } = window;
  const entryOf = (state: unknown) => (state as { layer?: Entry } | null)?.layer;
  const written: number[] = [];
  let index = entryOf(history.state)?.index ?? 0;
  /** Set while we wait for a move of our own. */
  let arrived: (() => void) | undefined;
  /** Where that one leads. A busy phone can get there later than we wait: it is not the user who goes back then. */
  let destination: string | number | undefined;
  const here = () => window.navigation?.currentEntry?.key ?? index;

  let home: Place = { id: 0, path: navigator.home, query: new URLSearchParams() };
  const isAtHome = () => navigator.live[0]?.path === home.path;
  /** Each has its entry: the layers, and below them the home page where another tab has taken its place. */
  const placesNow = (): readonly Place[] => {
    const { live } = navigator;
    if (isAtHome()) home = live[0]!;
    return isAtHome() || live.length === 0 ? live : [home, ...live];
  };

  const addressAt = (layers: readonly Place[], position: number) => addressOf(layers.slice(0, position + 1));

  const write = (layers: readonly Place[], position: number, how: 'pushState' | 'replaceState') => {
    const { id } = layers[position]!;
    history[how]({ layer: { index: position, id } satisfies Entry }, '', addressAt(layers, position));
    written.length = position;
    written[position] = id;
    index = position;
  };

  const goBack = (steps: number) => {
    const own = ownEntries(window);
    const entry = own?.at(-1 - steps) ?? own?.[0];
    destination = entry?.key ?? index - steps;
    if (!entry) {
      history.go(-steps);
      return;
    }
    const { committed, finished } = window.navigation.traverseTo(entry.key);
    for (const outcome of [committed, finished]) outcome?.catch(() => {});
  };

  const move = async (position: number) => {
    const before = index;
    await new Promise<void>((resolve) => {
      arrived = resolve;
      goBack(before - position);
      // A move that the browser swallows must not stop all later ones.
      setTimeout(resolve, longestMove);
    });
    arrived = undefined;
    return index !== before;
  };

  const settle = async () => {
    if (arrived) return;
    for (;;) {
      const layers = placesNow();
      const own = ownEntries(window);
      // A tab with a long history has forgotten the lowest ones: the last that is left takes their place.
      if (index > 0 && own && own.length < 2) {
        index = 0;
        written.length = 0;
      }
      let shared = 0;
      while (shared < layers.length && shared <= index && written[shared] === layers[shared]!.id) shared++;
      const target = Math.min(shared, layers.length - 1);
      if (target < 0) return;
      if (index > target) {
        if (await move(target)) continue;
        return;
      }
      for (let position = shared; position < layers.length; position++) {
        write(layers, position, position === index ? 'replaceState' : 'pushState');
      }
      const address = addressAt(layers, layers.length - 1);
      if (address && address !== window.location.pathname + window.location.search) {
        write(layers, layers.length - 1, 'replaceState');
      }
      return;
    }
  };

  const onPopState = ({ state }: PopStateEvent) => {
    const entry = entryOf(state);
    const isForward = entry !== undefined && entry.index > index;
    index = entry?.index ?? 0;
    const isOwn = here() === destination;
    destination = undefined;
    arrived?.();
    if (isOwn) {
      void settle();
      return;
    }
    // The entry says which layer is wanted on top.
    if (navigator.live.some(({ id }) => id === entry?.id)) {
      while (navigator.top?.id !== entry?.id && navigator.pop());
    } else if (entry?.index === 0 && !isAtHome()) {
      while (navigator.live.length > 1 && navigator.pop());
      if (navigator.live.length === 1) {
        void navigator.open(navigator.home).finally(settle);
        return;
      }
    } else if (isForward) {
      const address = window.location.pathname + window.location.search;
      // What has no address of its own is gone for good; the pages below it must not go too.
      if (address !== navigator.url) {
        void navigator.open(address).finally(settle);
        return;
      }
    } else navigator.pop();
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
