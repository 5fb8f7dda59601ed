/** Stands in for the key store of a phone, which survives reloads. Runs in the page. */
export function holdSession(refreshToken: string) {
  const kept = sessionStorage;
  if (!kept.getItem('holds')) kept.setItem('refreshToken', refreshToken);
  kept.setItem('holds', 'true');
  const SecureStoragePlugin = {
    keys: async () => ({ value: Object.keys(kept) }),
    get: async ({ key }: { key: string }) => ({ value: kept.getItem(key) }),
    set: async ({ key, value }: { key: string; value: string }) => kept.setItem(key, value),
    remove: async ({ key }: { key: string }) => kept.removeItem(key),
  };
  Object.assign(globalThis, { Capacitor: { Plugins: { SecureStoragePlugin } } });
}
