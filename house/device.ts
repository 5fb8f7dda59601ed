/*
 * Runs the app's providers against the given house, with both origins set to its address and a map
 * in place of the device's secure storage. Each call makes its own map, so two apps share no
 * session.
 */
import { secureStorageProvider } from '../src/backend/auth-service';
import { sessionRestoredProvider } from '../src/backend/session';
import { Configuration, configurationSlot } from '../src/configuration/configuration';
import { settingsFrom } from '../src/configuration/settings';
import { Container, override } from '../src/state/provider';
import { apiKey, type House } from './house';

/** The app's shared state without its screens, on a device that may hold somebody's session; for tests. */
export async function startApp(house: House, address: string, email?: string): Promise<Container> {
  const kept = new Map<string, string>();
  if (email !== undefined) {
    const user = house.people.byEmail(email)!;
    // Stored before the container exists, so that the app finds a token to restore from. Without
    // an email the storage starts empty.
    kept.set('refreshToken', house.session.issue(user, 'refresh').val);
  }
  const settings = settingsFrom({
    VITE_ENVIRONMENT: 'dev',
    VITE_API_ORIGIN: address,
    VITE_BIDDING_ORIGIN: address,
    VITE_AUTHORIZATION_API_KEY: apiKey,
  });
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1', settings)),
    override(secureStorageProvider, () => ({
      read: async (key) => kept.get(key),
      write: async (key, value) => void kept.set(key, value),
      delete: async (key) => void kept.delete(key),
    })),
  ]);
  // Callers get the container only once restoring has finished, not halfway through.
  await container.read(sessionRestoredProvider.future);
  return container;
}
