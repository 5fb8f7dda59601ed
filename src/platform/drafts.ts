import { isInShell } from './plugin';

declare const __APP_BUILD_NUMBER__: string;

type Drafts = Readonly<Record<string, unknown>>;

interface Entry {
  build: string;
  time: number;
  drafts: Drafts;
}

const name = 'drafts';

function store(): Storage | undefined {
  try {
    return isInShell() ? globalThis.localStorage : globalThis.sessionStorage;
  } catch {
    return undefined;
  }
}

function read(): Entry | undefined {
  const entry: Entry | null = JSON.parse(store()?.getItem(name) ?? 'null');
  if (entry?.build === __APP_BUILD_NUMBER__) return entry;
  // Another release may have written it in another way.
  drafts.clear();
  return undefined;
}

/**
 * What is being typed, kept while somebody looks up a code in their mail: a phone drops the page meanwhile, or closes
 * the app. In a browser it stays in this tab. Passwords have no place here.
 */
export const drafts = {
  all: (): Drafts => read()?.drafts ?? {},
  /** When they were changed last. */
  time: () => read()?.time ?? 0,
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
