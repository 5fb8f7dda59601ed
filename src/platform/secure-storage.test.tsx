import { afterEach, expect, test, vi } from 'vitest';
import { secureStorage } from './secure-storage';
import { ValueStore } from './storage';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('keeps a secret encrypted, over a restart, until it is deleted', async () => {
  await secureStorage().write('refreshToken', 'secret');
  const stored = (await new ValueStore('secrets').all()).get('refreshToken') as { key: CryptoKey };
  expect(stored.key.extractable).toBe(false);
  await expect(crypto.subtle.exportKey('raw', stored.key)).rejects.toThrow();
  expect(await secureStorage().read('refreshToken')).toBe('secret');
  await secureStorage().delete('refreshToken');
  expect(await secureStorage().read('refreshToken')).toBeUndefined();
});

test('keeps a secret only in memory where the browser cannot encrypt', async () => {
  vi.spyOn(crypto.subtle, 'generateKey').mockRejectedValue(new Error('not here'));
  const storage = secureStorage();
  await storage.write('refreshToken', 'secret');
  expect(await storage.read('refreshToken')).toBe('secret');
  expect(await secureStorage().read('refreshToken')).toBeUndefined();
  await storage.delete('refreshToken');
  expect(await storage.read('refreshToken')).toBeUndefined();
});

test("uses the phone's key store inside the shell", async () => {
  const kept = new Map<string, string>();
  const SecureStoragePlugin = {
    keys: async () => ({ value: [...kept.keys()] }),
    get: async ({ key }: { key: string }) => ({ value: kept.get(key) }),
    set: async ({ key, value }: { key: string; value: string }) => kept.set(key, value),
    remove: async ({ key }: { key: string }) => kept.delete(key),
  };
  vi.stubGlobal('Capacitor', { Plugins: { SecureStoragePlugin } });
  const storage = secureStorage();
  expect(await storage.read('refreshToken')).toBeUndefined();
  await storage.write('refreshToken', 'secret');
  expect(kept.get('refreshToken')).toBe('secret');
  expect(await storage.read('refreshToken')).toBe('secret');
  await storage.delete('refreshToken');
  expect(kept.size).toBe(0);
});
