import { createRoot } from 'react-dom/client';
import { clearLeftOvers } from '#flows/keep-draft';
import { loadTexts } from '#l10n/s';
import { afterFirstPictures, restartWhenLeftTooSoon } from '#platform/first-screen';
import { lockPortrait } from '#platform/orientation';
import { configureLogging, ErrorMonitoringService } from '#services/monitoring';
import { App } from './app';
import { preloadDoors } from './doors';
import { preloadPage } from './pages';

/** Begun before the first frame, in this order. None of it may keep the app from starting, or make it wait. */
const steps: (() => unknown)[] = [
  restartWhenLeftTooSoon,
  lockPortrait,
  () => new ErrorMonitoringService().init(import.meta.env.VITE_SENTRY_DSN),
  configureLogging,
  clearLeftOvers,
];

function report(error: unknown) {
  console.error(`Uncatched ${error}`);
  void new ErrorMonitoringService().captureException(error);
}

/** Without it the texts are there in another one. */
const loadFont = (font: string) => void document.fonts.load(font).catch(() => {});

export async function run() {
  window.addEventListener('error', (event) => {
    // Some sizes are told a frame later. Browsers call that an error, but nothing is lost.
    if (!event.message.startsWith('ResizeObserver loop')) report(event.error ?? event.message);
  });
  window.addEventListener('unhandledrejection', (event) => report(event.reason));
  // All of this is needed as soon as the app has its configuration, and its way here is the longest.
  loadTexts().catch(() => {});
  for (const weight of [400, 500]) loadFont(`${weight} 1em "Brisel Sans"`);
  void preloadPage(window.location.pathname);
  for (const step of steps) (async () => step())().catch(report);
  const root = createRoot(document.getElementById('root')!);
  if (import.meta.env.DEV) {
    const { MockedApp } = await import('./mocking/mocked-app');
    root.render(<MockedApp />);
  } else root.render(<App />);
  await afterFirstPictures();
  // Nobody's first tap waits for these. A font that comes late would also have everything laid out anew.
  const headline = getComputedStyle(document.documentElement).getPropertyValue('--font-headline');
  loadFont(`500 1em ${headline}`);
  for (const path of ['/sales/lot/0', '/sales/details/0', '/sales/planning']) await preloadPage(path);
  await preloadDoors();
}
