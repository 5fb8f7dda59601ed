import type { FileCache } from '#platform/file-cache';

const most = 300;
const known = new Map<string, string>();
/** Hosts that let their pictures be shown but not be read, so that they can't be kept. */
const unreadable = new Set<string>();

const hostOf = (url: string) => {
  const { href } = window.location;
  return URL.canParse(url, href) ? new URL(url, href).origin : '';
};

/** An address that shows the picture from the device; at once when it was shown a short while ago. */
export function addressOf(cache: FileCache, url: string): string | Promise<string> {
  if (unreadable.has(hostOf(url))) return url;
  const address = known.get(url);
  if (!address) return load(cache, url);
  known.delete(url);
  known.set(url, address);
  return address;
}

/** What shows the picture without a moment's wait, if anything does. */
export const addressAtHand = (url: string): string | undefined => known.get(url);

/** A picture that came straight from its host could not be read before: that need not be tried there again. */
export function noteShown(url: string, shownFrom: string) {
  if (!shownFrom.startsWith('blob:')) unreadable.add(hostOf(url));
}

async function load(cache: FileCache, url: string): Promise<string> {
  try {
    const file = await cache.getSingleFile(url);
    const address = known.get(url) ?? URL.createObjectURL(file);
    known.set(url, address);
    for (const [oldest, unused] of known) {
      if (known.size <= most) break;
      known.delete(oldest);
      URL.revokeObjectURL(unused);
    }
    return address;
  } catch {
    return url;
  }
}
