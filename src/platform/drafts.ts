import { isBack } from './life-cycle';
import { systemOfBrowser } from './package-info';
import { isInShell } from './plugin';

declare const __APP_BUILD_NUMBER__: string;

type Drafts = Readonly<Record<string, unknown>>;

interface Entry {
  build: string;
  time: number;
  drafts: Drafts;
}

const name = 'drafts';

/** Phones end apps as they like, Android also browsers: a tab that it brings back has lost what was its own. */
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

function parse(text: string | null | undefined): Entry | undefined {
  const entry: Entry | null = JSON.parse(text ?? 'null');
  if (!entry || entry.build === __APP_BUILD_NUMBER__) return entry ?? undefined;
  // Another release may have written it in another way.
  drafts.clear();
  return undefined;
}

function read(): Entry | undefined {
  const [own, device] = stores();
  // Decided once: what other tabs leave there later is none of this one's.
  if (own && device && own.getItem(name) === null) {
    own.setItem(name, (isBack() && device.getItem(name)) || 'null');
  }
  return parse(own?.getItem(name));
}

/**
 * What is being typed, kept while somebody looks up a code in their mail: a phone drops the page meanwhile, or closes
 * the app. In a browser only the same tab finds it. Passwords have no place here.
 */
export const drafts = {
  all: (): Drafts => read()?.drafts ?? {},
  /** What the device keeps beyond the tab, with the time of its last change. */
  left: () => (outlastTab() ? parse(stores().at(-1)?.getItem(name)) : undefined),
  set(changes: Drafts) {
    const entry: Entry = {
      build: __APP_BUILD_NUMBER__,
      time: Date.now(),
      drafts: { ...drafts.all(), ...changes },
    };
    for (const store of stores()) store.setItem(name, JSON.stringify(entry));
  },
  clear() {
    for (const store of stores()) store.removeItem(name);
  },
};
