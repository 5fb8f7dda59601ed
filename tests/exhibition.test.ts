/*
 * Moves through the rooms of an exhibition with the mouse, raw touches and made-up sensor events,
 * and reads the result from the scroll position and the transforms of the picture. The
 * measurements build on each other within a test: the tilt starts from where the drag has left the
 * picture. Layers must have come to rest before anything is measured or touched.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import { layersAtRest } from './swipe';

/**
 * Layers lie on top of each other in document order, so the last is the one in front. In it the
 * scroller is the `div` that holds the picture's own wrapper.
 */
const scroller = (page: Page) => page.locator('[data-layer]').last().locator('div:has(> div > img)');
const scrolled = (page: Page) => scroller(page).evaluate((element) => Math.round(element.scrollLeft));

/** Its parts are sent at once: on a busy machine they would arrive as two single taps. */
async function doubleTap({ mouse }: Page, x: number, y: number) {
  await mouse.move(x, y);
  await Promise.all([mouse.down(), mouse.up(), mouse.down(), mouse.up()]);
}

/** What a phone's sensor says while it turns, in degrees per second around its upright axis. */
function turn(rate: number | null) {
  // `page.evaluate` sends this function to the page as text, so it can use nothing else from this
  // module. A rate of null stands for a sensor without a reading.
  const rotationRate = { alpha: 0, beta: rate, gamma: 0 };
  dispatchEvent(new DeviceMotionEvent('devicemotion', { rotationRate }));
}

test('a room is seen by finger, by tap and by tilt, and leads on to the next room', async () => {
  const { page } = await openApp({ path: '/sales/planning/exhibition/101' });
  await page.getByRole('button', { name: 'Understood' }).click();
  await layersAtRest(page);
  const picture = scroller(page);
  await page.getByText('On display in room 5-6').waitFor();
  expect(await picture.locator('img').getAttribute('src')).toMatch(/^data:image/);
  const { mouse } = page;

  await mouse.move(350, 500);
  await mouse.down();
  await mouse.move(150, 500, { steps: 4 });
  // The pointer rests before it lifts, so that no leftover speed carries the picture past 350 -
  // 150 = 200.
  await page.waitForTimeout(80);
  await mouse.up();
  expect(await scrolled(page)).toBe(200);

  await doubleTap(page, 100, 400);
  const transform = () => picture.evaluate((element) => element.style.transform);
  // The tapped point stays under the finger: at 2.5 times the size, 100 * (1 - 2.5) = -150 across
  // and 400 * (1 - 2.5) = -600 down.
  expect(await transform()).toBe('translate(-150px, -600px) scale(2.5)');
  await doubleTap(page, 100, 400);
  expect(await transform()).toBe('');

  await page.context().grantPermissions(['accelerometer', 'gyroscope']);
  const tilt = page.getByRole('button', { name: 'Move by tilting' });
  await tilt.click();
  // Answers without a rate, after which the button must go back to unpressed.
  await page.evaluate(turn, null);
  // The page's own clock: the app has stopped waiting for the sensor by then.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 1100)));
  expect(await tilt.getAttribute('aria-pressed')).toBe('false');
  await tilt.click();
  const isOn = async () => {
    // Sent anew in each round, since an event that comes before the app listens is lost.
    await page.evaluate(turn, -90);
    return tilt.getAttribute('aria-pressed');
  };
  await expect.poll(isOn).toBe('true');
  // `e` is the horizontal part of the matrix, in pixels.
  const shift = () => picture.locator('img').evaluate((image) => new DOMMatrix(image.style.transform).e);
  await expect.poll(shift).toBeLessThan(-100);
  // Ends the turning first, so that the shift holds still while the tilt is switched off.
  await page.evaluate(turn, 0);
  await tilt.click();
  // The picture stays where the tilt has left it.
  expect(await scrolled(page)).toBeGreaterThan(300);

  const rooms = page.getByRole('combobox', { name: 'Room' });
  // Ordered by number: as text, Room 10 would come right after Room 1.
  expect(await rooms.locator('option').allTextContents()).toEqual([
    'Room 1',
    'Room 2',
    'Room 5-6',
    'Room 10',
  ]);
  await rooms.selectOption('Room 2');
  await page.getByText('On display in room 2').waitFor();
  // A single step back reaches the calendar, although a second room was chosen in between.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect.poll(() => page.url()).toMatch(/\/sales\/planning$/);
});

test('two fingers zoom, and a touch that the browser takes away stops nothing', async () => {
  const { page } = await openApp({ path: '/sales/planning/exhibition/101' });
  await page.getByRole('button', { name: 'Understood' }).click();
  await layersAtRest(page);
  await page.getByText('On display in room 5-6').waitFor();
  // Playwright's own touchscreen just taps; two fingers, moves and cancelled touches go through
  // the protocol of Chromium.
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', ...places: number[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((x, id) => ({ x, y: 500, id })),
    });
  await touch('touchStart', 100, 200);
  // From 100 to 200 pixels apart, hence twice the size.
  await touch('touchMove', 50, 250);
  expect(await scroller(page).evaluate((element) => element.style.transform)).toMatch(/scale\(2\)$/);
  // No finger is left after this. If the app still counted the two, the single finger that follows
  // would not scroll.
  await touch('touchCancel');
  await touch('touchStart', 300);
  await touch('touchMove', 100);
  expect(await scrolled(page)).toBe(100);
  await touch('touchEnd');
});

test('a picture that does not come can be asked for again', async () => {
  const { page } = await openApp({
    path: '/sales/planning/exhibition/102',
    before: async (page) => {
      await page.route('**/image/rooms/1', (route) => route.abort());
    },
  });
  await page.getByRole('heading', { name: 'Error loading' }).waitFor();
  // Lifted before the retry, which would fail like the first request otherwise.
  await page.unroute('**/image/rooms/1');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByText('On display in room 1 ').waitFor();
});
