import { pluginNamed } from './plugin';

interface SharePlugin {
  share(content: { text: string }): Promise<unknown>;
}

/** What became of it: the device's own list of apps took it, or it can be pasted now. */
export type Shared = 'shared' | 'copied' | 'failed';

/** Hands a text to other apps. To be called straight from a tap, or the browser refuses. */
export async function share(text: string): Promise<Shared> {
  const plugin = pluginNamed<SharePlugin>('Share');
  try {
    if (plugin) await plugin.share({ text });
    else if (navigator.share) await navigator.share({ text });
    else return await copy(text);
    return 'shared';
  } catch (error) {
    // Closing the list without a choice is no failure.
    if (plugin || (error as Error).name === 'AbortError') return 'shared';
    return copy(text);
  }
}

async function copy(text: string): Promise<Shared> {
  try {
    await navigator.clipboard.writeText(text);
    return 'copied';
  } catch {
    return 'failed';
  }
}
