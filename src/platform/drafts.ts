declare const __APP_BUILD_NUMBER__: string;

type Drafts = Readonly<Record<string, unknown>>;

/** Another release may write them in another way. */
const entry = `drafts ${__APP_BUILD_NUMBER__}`;

function store(): Storage | undefined {
  try {
    return globalThis.sessionStorage;
  } catch {
    return undefined;
  }
}

/**
 * What is being typed, kept over a reload: a phone drops the page while somebody looks up a code in their mail. It
 * stays in this tab. Passwords have no place here.
 */
export const drafts = {
  all: (): Drafts => JSON.parse(store()?.getItem(entry) ?? '{}'),
  set: (changes: Drafts) => store()?.setItem(entry, JSON.stringify({ ...drafts.all(), ...changes })),
  clear: () => store()?.removeItem(entry),
};
