import { type AddListener, pluginNamed } from './plugin';

interface AppPlugin {
  addListener: AddListener<{ appUrlOpen: { url: string } }>;
}

/** Path and query of a link. One of the app's own scheme has its first segment where others have their host. */
function locationOf(link: string): string | undefined {
  const isOwn = !link.startsWith('https:');
  // Chromium before 130 finds a host only in the schemes of the web.
  const address = isOwn ? link.replace(/^[^:]*/, 'http') : link;
  if (!URL.canParse(address)) return undefined;
  const { host, pathname, search } = new URL(address);
  return `${isOwn ? `/${host}` : ''}${pathname}${search}`;
}

/**
 * Hears of every link that the phone opens in the app, the one that started it too. A browser loads the page anew
 * instead.
 */
export function onLinkOpened(listener: (location: string) => void): () => void {
  const heard = pluginNamed<AppPlugin>('App')?.addListener('appUrlOpen', ({ url }) => {
    const location = locationOf(url);
    if (location) listener(location);
  });
  return () => void heard?.remove();
}
