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
  const get: { (): Promise<T>; loaded?: T } = () => {
    piece ??= load().then(
      (loaded) => {
        get.loaded = loaded;
        return loaded;
      },
      (cause: unknown) => {
        piece = undefined;
        throw new CodeNotLoaded(cause, get);
      },
    );
    return piece;
  };
  return get;
}

/**
 * What a tap on "Try again" does about missing code; false when there is still no way to it. Some browsers remember
 * that a piece failed, and a new release no longer has the old ones: then the page is loaded anew, where the user
 * is. Call it for a tap only, never by itself: somebody may be bidding.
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
async function isHostThere(): Promise<boolean> {
  try {
    await fetch('/', { method: 'HEAD', cache: 'no-store' });
    return true;
  } catch {
    return false;
  }
}
