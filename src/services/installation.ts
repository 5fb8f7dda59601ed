import { onDemand } from '#platform/on-demand';
import { firebaseSettings } from './firebase-settings';

const loadClient = onDemand(() => import('./installation-client'));

/** What Firebase knows this installation by; the house's stand-in has one of its own. Nothing without either. */
export async function installationId(): Promise<string | undefined> {
  const standIn = import.meta.env.VITE_PUSH_STAND_IN;
  if (standIn) return (await (await fetch(`${standIn}/device`)).json()).installationId;
  const settings = firebaseSettings();
  return settings && (await loadClient()).readInstallationId(settings);
}
