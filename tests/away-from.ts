import type { Page } from 'playwright';

/** Leaves the app, lets something happen, and comes back. */
export async function awayFrom(page: Page, happen: () => unknown) {
  const turn = (state: string) =>
    page.evaluate((visibilityState) => {
      Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  await turn('hidden');
  await happen();
  await turn('visible');
}
