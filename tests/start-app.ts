import { onTestFinished } from 'vitest';
import { apiKey, createHouse } from '../house/house';
import { secureStorageProvider } from '../src/backend/auth-service';
import { sessionRestoredProvider } from '../src/backend/session';
import { Configuration, configurationSlot } from '../src/configuration/configuration';
import { settingsFrom } from '../src/configuration/settings';
import { Container, override } from '../src/state/provider';

/**
 * Starts the app's shared state without its screens, on a device that still holds the session of `account`, with
 * an auction house of its own or as one more device at `house`. Both end with the test.
 */
export async function startApp(account?: string, house = createHouse()) {
  if (house.address === undefined) {
    await house.listen();
    onTestFinished(() => house.close());
  }
  const kept = new Map<string, string>();
  if (account !== undefined) {
    const user = house.people.byEmail(account)!;
    kept.set('refreshToken', house.session.issue(user, 'refresh').val);
  }
  const settings = settingsFrom({
    VITE_ENVIRONMENT: 'dev',
    VITE_API_ORIGIN: house.address,
    VITE_BIDDING_ORIGIN: house.address,
    VITE_AUTHORIZATION_API_KEY: apiKey,
  });
  const app = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1', settings)),
    override(secureStorageProvider, () => ({
      read: async (key) => kept.get(key),
      write: async (key, value) => void kept.set(key, value),
      delete: async (key) => void kept.delete(key),
    })),
  ]);
  onTestFinished(() => app.dispose());
  await app.read(sessionRestoredProvider.future);
  return { app, house };
}
