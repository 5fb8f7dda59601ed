import { isReloaded } from './life-cycle';
import { isInShell } from './plugin';

declare const __APP_BUILD_NUMBER__: string;

type Drafts = Readonly<Record<string, unknown>>;

interface Entry {
  build: string;
  /** When it was changed last. */
  time: number;
  drafts: Drafts;
}

const name = 'drafts';
/** In milliseconds. */
const longestAway = 30 * 60_000;

function store(): Storage | undefined {
  try {
    return isInShell() ? globalThis.localStorage : globalThis.sessionStorage;
  } catch {
    return undefined;
  }
}

function read(): Entry | undefined {
  const text = store()?.getItem(name);
  return text ? JSON.parse(text) : undefined;
}

/**
 * What is being typed, kept while somebody looks up a code in their mail: a phone drops the page meanwhile, or closes
 * the app. In a browser it stays in this tab. Passwords have no place here.
 */
export const drafts = {
  all: (): Drafts => read()?.drafts ?? {},
  set(changes: Drafts) {
    const entry: Entry = {
      build: __APP_BUILD_NUMBER__,
      time: Date.now(),
      drafts: { ...drafts.all(), ...changes },
    };
    store()?.setItem(name, JSON.stringify(entry));
  },
  clear: () => store()?.removeItem(name),
};

/** Whoever starts the app next may be somebody else, who must not find what was given up. */
function isLeftOver(entry: Entry): boolean {
  // Another release may write them in another way.
  if (entry.build !== __APP_BUILD_NUMBER__) return true;
  const isGivenUp = entry.drafts.steps === undefined || Date.now() - entry.time > longestAway;
  return isGivenUp && isInShell() && !isReloaded();
}

const found = read();
if (found && isLeftOver(found)) drafts.clear();
