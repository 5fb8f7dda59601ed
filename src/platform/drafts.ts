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

/** Phones end apps as they like, Android also browsers: a tab that it brings back has lost what was its own. */
const outlastPage = () => isInShell() || systemOfBrowser().name === 'Android';

/** The first is the app's, or the tab's own with a copy on the device where they have to outlast that. */
function stores(): Storage[] {
  try {
    const tab = isInShell() ? undefined : globalThis.sessionStorage;
    const device = outlastPage() ? globalThis.localStorage : undefined;
    return [tab, device].filter((store) => !!store);
  } catch {
    return [];
  }
}

function write(store: Storage, text: string) {
  try {
    store.setItem(name, text);
  } catch {
    // A full device keeps none.
  }
}

function read(store: Storage | undefined): Entry | undefined {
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
  all: (): Drafts => read(stores()[0])?.drafts ?? {},
  set(changes: Drafts) {
    const entry: Entry = {
      build: __APP_BUILD_NUMBER__,
      time: Date.now(),
      drafts: { ...drafts.all(), ...changes },
    };
    for (const store of stores()) write(store, JSON.stringify(entry));
  },
  clear() {
    for (const store of stores()) store.removeItem(name);
  },
  /** As the page starts, and only then: what another tab leaves on the device later is none of this one's. */
  bringBack() {
    const [tab, device] = stores();
    if (tab && device && tab.getItem(name) === null) write(tab, (isBack() && device.getItem(name)) || 'null');
  },
  /** Where they outlast the page, those of which `isGivenUp` is true; a tab's own don't depend on another one's. */
  clearLeft(isGivenUp: (entry: Entry) => boolean) {
    if (!outlastPage()) return;
    for (const store of stores()) {
      const entry = read(store);
      if (entry && isGivenUp(entry)) store.removeItem(name);
    }
  },
};
