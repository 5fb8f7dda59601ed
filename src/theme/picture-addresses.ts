import type { FileCache } from '#platform/file-cache';

const most = 300;
const known = new Map<string, string>();

/** An address that shows the picture from the device; at once when it was shown a short while ago. */
export function addressOf(cache: FileCache, url: string): string | Promise<string> {
  const address = known.get(url);
  if (!address) return load(cache, url);
  known.delete(url);
  known.set(url, address);
  return address;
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
    // A host may let its pictures be shown but not be read.
    return url;
  }
}
