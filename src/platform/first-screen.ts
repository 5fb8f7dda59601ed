import { wait } from './timer';

const longestWait = 10_000;

let isThere = false;
let settle: () => void;
const drawn = new Promise<void>((resolve) => {
  settle = resolve;
});

/** The first page is on the screen; what it didn't need may load now. */
export function firstScreenDrawn() {
  isThere = true;
  // The browser paints first, then takes up new work.
  setTimeout(settle, 100);
}

/**
 * Whoever goes back to the app from another page may get it just as it was left. What it was loading then never comes,
 * so that one without a first screen has to begin anew.
 */
export function restartWhenLeftTooSoon() {
  window.addEventListener('pageshow', ({ persisted }) => {
    if (persisted && !isThere) window.location.reload();
  });
}

/** Settles after the first page has been painted, or after a while if none ever is. */
export function afterFirstScreen(): Promise<void> {
  const timer = setTimeout(settle, longestWait);
  return drawn.finally(() => clearTimeout(timer));
}

const longestPictures = 10_000;

/** Settles once the pictures of the first screen have come too: what may be wanted next must not slow them down. */
export async function afterFirstPictures(): Promise<void> {
  await afterFirstScreen();
  const end = Date.now() + longestPictures;
  const isWaiting = () => [...document.images].some(({ complete }) => !complete);
  while (isWaiting() && Date.now() < end) await wait(250);
}
