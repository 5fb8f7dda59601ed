import { createRoot } from 'react-dom/client';
import { loadTexts } from '#l10n/s';
import { afterFirstScreen } from '#platform/first-screen';
import { lockPortrait } from '#platform/orientation';
import { configureLogging, ErrorMonitoringService } from '#services/monitoring';
import { App } from './app';
import { preloadPage } from './pages';

/** Begun before the first frame, in this order. None of it may keep the app from starting, or make it wait. */
const steps: (() => unknown)[] = [
  lockPortrait,
  () => new ErrorMonitoringService().init(import.meta.env.VITE_SENTRY_DSN),
  configureLogging,
];

function report(error: unknown) {
  console.error(`Uncatched ${error}`);
  void new ErrorMonitoringService().captureException(error);
}

export async function run() {
  window.addEventListener('error', (event) => {
    // Some sizes are told a frame later. Browsers call that an error, but nothing is lost.
    if (!event.message.startsWith('ResizeObserver loop')) report(event.error ?? event.message);
  });
  window.addEventListener('unhandledrejection', (event) => report(event.reason));
  // All of this is needed as soon as the app has its configuration, and its way here is the longest.
  loadTexts().catch(() => {});
  for (const weight of [400, 500]) void document.fonts.load(`${weight} 1em "Brisel Sans"`);
  preloadPage(window.location.pathname);
  for (const step of steps) (async () => step())().catch(report);
  const root = createRoot(document.getElementById('root')!);
  if (import.meta.env.DEV) {
    const { MockedApp } = await import('./mocking/mocked-app');
    root.render(<MockedApp />);
  } else root.render(<App />);
  await afterFirstScreen();
  // Most taps go to a lot.
  preloadPage('/sales/lot/0');
}
