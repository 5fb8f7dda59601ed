import { isBack } from './life-cycle';
import { systemOfBrowser } from './package-info';
import { isInShell } from './plugin';

declare const __APP_BUILD_NUMBER__: string;

type Drafts = Readonly<Record<string, unknown>>;

export interface Entry {
  build: string;
  /** Of the last change. */
  time: number;
  drafts: Drafts;
}

const name = 'drafts';
/** Tells a tab that has been here before from one that the phone has brought back without what was its own. */
const knownTab = 'tab';

/** Phones end apps as they like, Android also browsers. */
const outlastTab = () => isInShell() || systemOfBrowser().name === 'Android';

/** The first is the app's, or the tab's own with the device's behind it. */
function stores(): Storage[] {
  try {
    const own = isInShell() ? undefined : globalThis.sessionStorage;
    const device = outlastTab() ? globalThis.localStorage : undefined;
    return [own, device].filter((store) => !!store);
  } catch {
    return [];
  }
}

function write(store: Storage, key: string, text: string) {
  try {
    store.setItem(key, text);
  } catch {
    // A full device keeps none.
  }
}

function read(store?: Storage): Entry | undefined {
  const entry: Entry | null = JSON.parse(store?.getItem(name) ?? 'null');
  if (!entry || entry.build === __APP_BUILD_NUMBER__) return entry ?? undefined;
  // Another release may have written it in another way.
  store?.removeItem(name);
  return undefined;
}

/**
 * What is being typed, kept while somebody looks up a code in their mail: a phone drops the page meanwhile, or closes
 * the app. In a browser only the same tab finds it. Passwords have no place here.
 */
export const drafts = {
  /** As the page starts. What other tabs leave on the device later is none of this one's. */
  bringBack() {
    const [own, device] = stores();
    if (!own || !device || own.getItem(knownTab) !== null) return;
    write(own, knownTab, 'known');
    const left = device.getItem(name);
    if (left !== null && isBack()) write(own, name, left);
  },
  all: (): Drafts => read(stores()[0])?.drafts ?? {},
  set(changes: Drafts) {
    const entry: Entry = {
      build: __APP_BUILD_NUMBER__,
      time: Date.now(),
      drafts: { ...drafts.all(), ...changes },
    };
    for (const store of stores()) write(store, name, JSON.stringify(entry));
  },
  clear() {
    for (const store of stores()) store.removeItem(name);
  },
  /** Only where they outlast their tab: what is left on the device may be another one's. */
  clearLeft(isGivenUp: (entry: Entry) => boolean) {
    for (const store of outlastTab() ? stores() : []) {
      const entry = read(store);
      if (entry && isGivenUp(entry)) store.removeItem(name);
    }
  },
};
