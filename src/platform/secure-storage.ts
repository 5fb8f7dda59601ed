import { pluginNamed } from './plugin';
import { ValueStore } from './storage';
import { wait } from './timer';

/** Small secrets that survive a restart. */
export interface SecureStorage {
  read(key: string): Promise<string | undefined>;
  write(key: string, value: string): Promise<void>;
  delete(key: string): Promise<void>;
  /** Tells when another tab of this browser has written or deleted something. */
  onForeignChange?(listener: () => void): void;
}

/** The key store of the phone, as the shell's plugin offers it. */
interface KeyStorePlugin {
  keys(): Promise<{ value: string[] }>;
  get(entry: { key: string }): Promise<{ value: string }>;
  set(entry: { key: string; value: string }): Promise<unknown>;
  remove(entry: { key: string }): Promise<unknown>;
}

/** What the phone deletes with the app. */
interface PreferencesPlugin {
  get(entry: { key: string }): Promise<{ value: string | null }>;
  set(entry: { key: string; value: string }): Promise<void>;
}

const mark = { key: 'isInstalled', value: 'true' };

/** The phone's own key store inside the shell, encrypted values in a plain browser. */
export function secureStorage(): SecureStorage {
  const plugin = pluginNamed<KeyStorePlugin>('SecureStoragePlugin');
  return plugin ? new PhoneKeyStore(plugin) : new BrowserKeyStore();
}

class PhoneKeyStore implements SecureStorage {
  private readonly cleared: Promise<void>;

  constructor(private readonly plugin: KeyStorePlugin) {
    this.cleared = this.clear();
    this.cleared.catch(() => {});
  }

  /** On an iPhone secrets outlive a deleted app, and whoever installs it again may be somebody else. */
  private async clear() {
    const preferences = pluginNamed<PreferencesPlugin>('Preferences');
    // Before the phone's first unlocking neither can be read: no mark then means nothing, but no key is found either.
    const keys = await this.plugin.keys().catch(() => undefined);
    const marked = await Promise.race([preferences?.get(mark), wait(2000)]).catch(() => undefined);
    if (!keys || !marked || marked.value) return;
    for (const key of keys.value) await this.plugin.remove({ key });
    await preferences!.set(mark).catch(() => {});
  }

  private async has(key: string): Promise<boolean> {
    return (await this.plugin.keys()).value.includes(key);
  }

  async read(key: string) {
    await this.cleared;
    return (await this.has(key)) ? (await this.plugin.get({ key })).value : undefined;
  }

  async write(key: string, value: string) {
    await this.cleared.catch(() => {});
    await this.plugin.set({ key, value });
  }

  async delete(key: string) {
    if (await this.has(key)) await this.plugin.remove({ key });
  }
}

/** A value beside the key that opens it. The browser uses the key but never gives it out. */
interface Sealed {
  key: CryptoKey;
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const algorithm = 'AES-GCM';

/** Firefox refuses it to whoever blocks all cookies. */
function openChannel(name: string): BroadcastChannel | undefined {
  try {
    return new BroadcastChannel(name);
  } catch {
    return undefined;
  }
}

class BrowserKeyStore implements SecureStorage {
  /** Worth a wait: without it the user would have to sign in again. */
  private readonly store = new ValueStore('secrets', 5000);
  /** What the browser refuses to encrypt or to keep lives as long as the page. */
  private readonly memory = new Map<string, string>();
  private readonly tabs = openChannel('secrets');

  constructor() {
    // Opens it, which takes a while.
    void this.store.all();
  }

  onForeignChange(listener: () => void) {
    this.tabs?.addEventListener('message', listener);
  }

  async read(key: string) {
    const kept = this.memory.get(key);
    if (kept !== undefined) return kept;
    const sealed = (await this.store.all()).get(key) as Sealed | undefined;
    if (!sealed) return undefined;
    const opened = await crypto.subtle.decrypt({ name: algorithm, iv: sealed.iv }, sealed.key, sealed.data);
    return new TextDecoder().decode(opened);
  }

  async write(key: string, value: string) {
    try {
      await this.store.set(key, await seal(value));
      this.memory.delete(key);
      this.tabs?.postMessage(key);
    } catch {
      this.memory.set(key, value);
      // An older secret must not come back in its place.
      await this.store.remove(key).catch(() => {});
    }
  }

  async delete(key: string) {
    this.memory.delete(key);
    await this.store.remove(key);
    this.tabs?.postMessage(key);
  }
}

async function seal(value: string): Promise<Sealed> {
  const key = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const data = await crypto.subtle.encrypt({ name: algorithm, iv }, key, new TextEncoder().encode(value));
  return { key, iv, data };
}
