/*
 * Checks how secrets are kept in a browser, where they are encrypted or held in memory, and in a
 * phone's shell, where plugins keep them. Each call of `secureStorage()` plays a new start of the
 * app, so what a second call reads has outlived the first. The phone is played by plugins over
 * plain maps, which the tests fill, empty or make fail to act out a new installation or a broken
 * device.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { secureStorage } from './secure-storage';
import { ValueStore } from './storage';

afterEach(() => {
  vi.restoreAllMocks();
  // Restoring mocks leaves stubbed globals in place; a leftover `Capacitor` would make a later
  // browser test run as if on a phone.
  vi.unstubAllGlobals();
});

test('keeps a secret encrypted, over a restart, until it is deleted', async () => {
  await secureStorage().write('refreshToken', 'secret');
  // Reads the stored entry past the storage itself, to see the key that lies beside the secret.
  const stored = (await new ValueStore('secrets').all()).get('refreshToken') as { key: CryptoKey };
  // Such a key can still decrypt, but its raw bytes can't be read out by script.
  expect(stored.key.extractable).toBe(false);
  await expect(crypto.subtle.exportKey('raw', stored.key)).rejects.toThrow();
  expect(await secureStorage().read('refreshToken')).toBe('secret');
  await secureStorage().delete('refreshToken');
  expect(await secureStorage().read('refreshToken')).toBeUndefined();
});

test('keeps a secret only in memory where the browser cannot encrypt', async () => {
  await secureStorage().write('refreshToken', 'of the former user');
  vi.spyOn(crypto.subtle, 'generateKey').mockRejectedValue(new Error('not here'));
  const storage = secureStorage();
  await storage.write('refreshToken', 'secret');
  expect(await storage.read('refreshToken')).toBe('secret');
  // The new secret was never stored, and the former user's must be gone too: a write that falls
  // back to memory may not leave the old value to return at the next start.
  expect(await secureStorage().read('refreshToken')).toBeUndefined();
  await storage.delete('refreshToken');
  expect(await storage.read('refreshToken')).toBeUndefined();
});

/** A phone's plugins over what they keep; its shell has no preferences without `marks`. */
function playPhone(kept: Map<string, string>, marks?: Map<string, string>) {
  const SecureStoragePlugin = {
    keys: async () => ({ value: [...kept.keys()] }),
    get: async ({ key }: { key: string }) => ({ value: kept.get(key) }),
    set: async ({ key, value }: { key: string; value: string }) => kept.set(key, value),
    remove: async ({ key }: { key: string }) => kept.delete(key),
  };
  // Without `marks` this is undefined, so looking the plugin up finds nothing.
  const Preferences = marks && {
    get: async ({ key }: { key: string }) => ({ value: marks.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => marks.set(key, value),
  };
  vi.stubGlobal('Capacitor', { Plugins: { SecureStoragePlugin, Preferences } });
  // The same objects that the shell offers, so a test can spy on them after the stub is in place.
  return { Preferences, SecureStoragePlugin };
}

test("uses the phone's key store inside the shell", async () => {
  const kept = new Map<string, string>();
  playPhone(kept);
  const storage = secureStorage();
  expect(await storage.read('refreshToken')).toBeUndefined();
  await storage.write('refreshToken', 'secret');
  expect(kept.get('refreshToken')).toBe('secret');
  expect(await storage.read('refreshToken')).toBe('secret');
  await storage.delete('refreshToken');
  expect(kept.size).toBe(0);
});

test('drops on a phone what a deleted app has left, and keeps what this one writes', async () => {
  const kept = new Map([['refreshToken', 'of the former user']]);
  // A filled key store beside empty preferences is what a new installation finds: the first
  // outlives the app, the second doesn't.
  const marks = new Map<string, string>();
  playPhone(kept, marks);
  const storage = secureStorage();
  expect(await storage.read('refreshToken')).toBeUndefined();
  expect(kept.size).toBe(0);
  await storage.write('refreshToken', 'own');
  // A second start finds the mark left by the first, so it must not drop the secret again.
  expect(await secureStorage().read('refreshToken')).toBe('own');

  // The app is deleted and installed again, and its first user signs in at once.
  marks.clear();
  // Here a write comes before any read. The clearing has to be over by then, or it would take
  // "next" away with the old secret.
  await secureStorage().write('refreshToken', 'next');
  expect(await secureStorage().read('refreshToken')).toBe('next');
});

test("uses nothing that can't be dropped, and keeps all when the phone doesn't tell", async () => {
  const kept = new Map([['refreshToken', 'kept']]);
  const { SecureStoragePlugin, Preferences } = playPhone(kept, new Map());
  // When the old secret can't be removed, reading must fail rather than hand it out.
  vi.spyOn(SecureStoragePlugin, 'remove').mockRejectedValue(new Error('locked'));
  await expect(secureStorage().read('refreshToken')).rejects.toThrow('locked');
  // Failing preferences prove no new installation, so the secret stays. `remove` still rejects
  // here: an attempt to drop it would fail the read.
  vi.spyOn(Preferences!, 'get').mockRejectedValue(new Error('broken'));
  expect(await secureStorage().read('refreshToken')).toBe('kept');
  // Preferences that never answer must not hold up the read forever.
  vi.spyOn(Preferences!, 'get').mockReturnValue(new Promise(() => {}));
  expect(await secureStorage().read('refreshToken')).toBe('kept');
});
