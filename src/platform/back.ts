import { type AddListener, pluginNamed } from './plugin';

interface AppPlugin {
  addListener: AddListener<{ backButton: unknown }>;
  minimizeApp(): Promise<void>;
}

const app = () => pluginNamed<AppPlugin>('App');

/** A phone leaves its Back to the app. In a browser it goes through the history. */
export function onBack(listener: () => void): () => void {
  const heard = app()?.addListener('backButton', listener);
  return () => void heard?.remove();
}

/** To whatever was on the phone's screen before. */
export const leaveApp = () => void app()?.minimizeApp();
