import { Logger } from './log';

const logger = new Logger('code');

/** A piece of the app's own code did not arrive. Counts as a failure of the network. */
export class CodeNotLoaded extends Error {
  override readonly name = 'CodeNotLoaded';

  constructor(
    cause: unknown,
    /** Fetches the same piece again. */
    readonly fetch: () => Promise<unknown>,
  ) {
    super('A piece of the app did not arrive', { cause });
  }
}

export interface OnDemand<T> {
  (): Promise<T>;
  /** What has been fetched, for those who can't wait. */
  readonly loaded?: T;
}

/** Code that is fetched when it is first needed, once. A failure isn't kept: the next call fetches again. */
export function onDemand<T>(load: () => Promise<T>): OnDemand<T> {
  let piece: Promise<T> | undefined;
  let hasFailed = false;
  const get: { (): Promise<T>; loaded?: T } = () => {
    piece ??= (hasFailed ? forgetFailures().then(load) : load()).then(
      (loaded) => {
        get.loaded = loaded;
        return loaded;
      },
      (cause: unknown) => {
        piece = undefined;
        hasFailed = true;
        throw new CodeNotLoaded(cause, get);
      },
    );
    return piece;
  };
  return get;
}

/**
 * Browsers may keep an answer like 404 in place of a piece of code, WebKit even when the page is loaded anew, until it is
 * fetched by other means. WebKit doesn't name the status, but such an answer has no size there.
 */
async function forgetFailures(): Promise<void> {
  const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  const lost = entries
    .filter(({ decodedBodySize, responseStatus }) => decodedBodySize === 0 || responseStatus >= 400)
    .map(({ name }) => name)
    .filter((name) => name.startsWith(`${globalThis.origin}/`) && /\.(js|css)$/.test(name));
  const fetchAnew = async (name: string) => (await fetch(name, { cache: 'reload' })).blob();
  await Promise.allSettled([...new Set(lost)].map(fetchAnew));
}

/**
 * What a tap on "Try again" does about missing code; false when there is still no way to it. Some browsers remember
 * that a piece failed, and a new release no longer has the old ones: then the page is loaded anew, where the user
 * is. Call it for a tap only, or while the app starts: somebody may be bidding.
 */
export async function fetchAgain({ fetch: fetchPiece }: CodeNotLoaded): Promise<boolean> {
  try {
    await fetchPiece();
    return true;
  } catch (error) {
    if (!(await isHostThere())) return false;
    logger.severe('A piece of the app is missing at its host', error);
    window.location.reload();
    return new Promise(() => {});
  }
}

/** Without a network the browser would put an error of its own in place of the whole app. */
export async function isHostThere(): Promise<boolean> {
  try {
    // A server's page about its own trouble would take the app's place, too.
    return (await fetch('/', { method: 'HEAD', cache: 'no-store' })).ok;
  } catch {
    return false;
  }
}
