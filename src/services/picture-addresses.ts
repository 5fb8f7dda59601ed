import { FileRefused } from '#platform/downloads';
import type { FileCache } from '#platform/file-cache';

const most = 300;
const known = new Map<string, string>();
/** Pictures that could not be read, which need not be the host's doing. */
const unread = new Set<string>();
/** Whether a host lets its pictures be read, not only shown; only then they can be kept. */
const readable = new Map<string, boolean>();

/** Stands for a picture that can't be had, and fails as one. */
const nothing = 'data:,';

const hostOf = (url: string) => {
  const { href } = window.location;
  return URL.canParse(url, href) ? new URL(url, href).origin : '';
};

/** An address that shows the picture from the device. `place` is the element that will show it. */
export async function addressOf(cache: FileCache, url: string, place?: Element): Promise<string> {
  if (readable.get(hostOf(url)) === false) return url;
  return addressAtHand(url) ?? load(cache, url, place);
}

/** What shows the picture without a moment's wait: it was shown a short while ago. */
export function addressAtHand(url: string): string | undefined {
  const address = known.get(url);
  if (address) {
    known.delete(url);
    known.set(url, address);
  }
  return address;
}

/** A picture that came straight from its host could not be read before: that need not be tried there again. */
export function noteShown(url: string) {
  const host = hostOf(url);
  if (unread.delete(url) && !readable.has(host)) readable.set(host, false);
}

/** What can't be shown isn't kept either. */
export async function noteFailed(cache: FileCache, url: string) {
  const address = known.get(url);
  if (!address) return;
  known.delete(url);
  URL.revokeObjectURL(address);
  await cache.drop(url);
}

/** Shows the picture in an element that has no address yet. */
export async function showPicture(image: HTMLImageElement, cache: FileCache, url: string) {
  image.onload = () => noteShown(url);
  image.onerror = () => void noteFailed(cache, url);
  image.src = await addressOf(cache, url, image);
}

async function load(cache: FileCache, url: string, place?: Element, isLastTry = false): Promise<string> {
  try {
    const file = await cache.getSingleFile(url, place);
    readable.set(hostOf(url), true);
    const address = known.get(url) ?? (await addressFor(file));
    known.set(url, address);
    for (const [oldest, unused] of known) {
      if (known.size <= most) break;
      known.delete(oldest);
      URL.revokeObjectURL(unused);
    }
    return address;
  } catch (error) {
    const isLost = !(error instanceof FileRefused);
    // A file of the app's own address, opened by itself, would run as the app.
    if (hostOf(url) === window.location.origin)
      return isLost && !isLastTry ? load(cache, url, place, true) : nothing;
    if (isLost) unread.add(url);
    return url;
  }
}

/**
 * A `blob:` address belongs to the app: in a tab of its own a drawing with a script would run as the app. Only what
 * can't hold any gets one.
 */
function addressFor(file: Blob): string | Promise<string> {
  if (/^image\/(?:avif|gif|jpeg|png|webp)$/.test(file.type)) return URL.createObjectURL(file);
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}
