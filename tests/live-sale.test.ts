/*
 * Plays a running sale from both sides: the page is the buyer, and the test is the auctioneer and
 * the rival bidders through the room of the house. Most tests enter sale 101, take part, let the
 * room change and check what the page shows. What counts as a bid is read from the log of the
 * house, so a press that looked right but sent nothing, or sent twice, is noticed. Room and lots
 * are looked up in the house that belongs to the test, so the tests share no state but the sale's
 * id.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import type { House } from '../house/house';
import { openApp } from './app';
import { swipe } from './swipe';

const saleId = 101;
const enter = () => openApp({ account: 'buyer@example.test', path: `/sales/details/${saleId}` });
const roomOf = (house: House) => house.live.get(saleId)!.room;
/**
 * Lots are numbered from 1, the array from 0: lot 3 is at index 2.
 */
const lotOf = (house: House, num: number) => house.sales.get(saleId).lots[num - 1]!;
/**
 * The bids that have arrived at the house over the live line, in order. Entries without a `line`,
 * such as plain requests, are left out first, as they have no message to look into.
 */
const bidsIn = (house: House) =>
  house.log
    .read({ match: `live/${saleId}` })
    .filter(
      (entry) =>
        'line' in entry && entry.direction === 'in' && (entry.message as { type: string }).type === 'BID',
    );

async function takePart(page: Page) {
  await page.getByRole('button', { name: 'Participate in the sale' }).tap();
  await page.getByRole('slider', { name: 'Swipe to start' }).focus();
  // Ten steps of the arrow key take the knob to its end, where the sale is entered, without
  // depending on the size of the screen.
  for (let step = 0; step < 10; step++) await page.keyboard.press('ArrowRight');
  await page.getByRole('button', { name: /^Bid at/ }).waitFor();
}

/** Sooner than anybody could have read the price, no press on it counts. */
const readPrice = (page: Page) => page.waitForTimeout(500);

/** A finger that comes down in the middle of an element; what it gives lifts it again. */
async function press(page: Page, element: Locator) {
  // Measured once. The finger then stays at this point of the screen, even if the element moves or
  // changes under it.
  const { x, y, width, height } = (await element.boundingBox())!;
  // A tap by Playwright comes down and lifts in one go; here the test needs time in between.
  const devTools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [{ x: x + width / 2, y: y + height / 2 }]);
  // No finger is left on the screen, hence the empty list.
  return () => touch('touchEnd', []);
}

test('a buyer wins one lot, loses another, and follows the sale to its end', async () => {
  const { page, house } = await enter();
  const room = roomOf(house);
  await takePart(page);
  await page.getByRole('button', { name: `Bid at €${room.nextAmount}` }).tap();
  await page.getByRole('button', { name: 'Bid submitted' }).waitFor();
  // Who can't see the price turn green is told.
  const told = page.getByRole('status').and(page.getByText(/^(For|Against) you$/));
  await expect.poll(() => told.allInnerTexts()).toEqual(['For you']);
  // 9001 is some other bidder, who now holds the lot.
  room.take(9001);
  await expect.poll(() => told.allInnerTexts()).toEqual(['Against you']);
  // The house gives the lead back to the buyer without a press on the page, which is why a single
  // bid is expected at the end.
  room.take(house.people.byEmail('buyer@example.test')!.id);
  await expect.poll(() => told.allInnerTexts()).toEqual(['For you']);
  room.hammer();
  const won = page.getByText('You won lot 3');
  await won.waitFor();
  // Somebody was overlooked.
  room.select(lotOf(house, 3));
  // The first message must be gone before the second hammer, or the wait below would find the old
  // one.
  await won.waitFor({ state: 'detached' });
  room.hammer();
  await won.waitFor();

  const lost = lotOf(house, 4);
  room.select(lost);
  await page.getByText('Bidding for this lot has not started').first().waitFor();
  // What was said about the last lot must not stand beside the new one.
  expect(await told.count()).toBe(0);
  // Where the first bid may be any, the lot has started.
  room.setFreeBids(true);
  room.start(0);
  await page.getByText('Starting price').waitFor();
  room.setFreeBids(false);
  // The rival takes the 300, so the next bid is 320, and 300 is what the lot is sold for.
  room.start(300);
  room.take(9001);
  // Whoever takes part does so from lot to lot.
  await page.getByRole('button', { name: 'Bid at €320' }).waitFor();
  room.hammer();
  room.select(lotOf(house, 5));
  await page.getByRole('tab', { name: 'Past lots' }).tap();
  await page.getByText('Sold at €300').waitFor();
  await page.getByText('Pre-tendered for you at').waitFor();

  // A lot added while the sale runs, which the page can't have known when it loaded. It has to be
  // created in the room before it can be selected.
  const found = house.sales.addLot(house.sales.get(saleId), lost.kind);
  room.create(found);
  room.select(found);
  await page.getByRole('heading', { name: `Lot ${found.num}` }).waitFor();
  room.setStatus('PAUSED');
  // The pause names the lot that was selected last.
  await page.getByText(`Resuming with lot ${found.num}`).waitFor();
  room.setStatus('CLOSED');
  await page.getByText('Sale is closed').waitFor();
  // Cuts the room off after the sale has closed. Trying again then leads to the list of sales
  // instead of back into the room.
  room.kill();
  await page.getByRole('button', { name: 'Retry' }).tap();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/sales');
  // Of all that happened, one press was the buyer's.
  expect(bidsIn(house)).toHaveLength(1);
});

test('the sheet that raises a limit closes when the auctioneer lifts that', async () => {
  const { page, house } = await enter();
  await takePart(page);
  await page.getByRole('button', { name: /^Limit/ }).tap();
  const sheet = page.getByRole('dialog', { name: 'Increase my bidding limit' });
  await sheet.getByRole('textbox').fill('500');
  // Lifted before the next bid is taken, so what the house tells about that bid already goes
  // without a limit.
  house.people.byEmail('buyer@example.test')!.registrations.get(saleId)!.limit = undefined;
  roomOf(house).take(9001);
  await sheet.waitFor({ state: 'detached' });
  // The button that led to the sheet has lost its purpose and must go too.
  await page.getByRole('button', { name: /^Limit/ }).waitFor({ state: 'detached' });
});

test('a finger that comes down on one lot bids on no other', async () => {
  const { page, house } = await enter();
  const room = roomOf(house);
  await takePart(page);
  // By the beginning of its name, so that it is still found when the price in it changes.
  const button = page.getByRole('button', { name: /^Bid at/ });
  // Held sideways a phone shows little, but this it must.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(async () => (await button.boundingBox())!.y).toBeLessThan(250);
  // Comes down on lot 3 and stays down while the next lines put lot 4 in its place.
  const lift = await press(page, button);
  room.hammer();
  room.select(lotOf(house, 4));
  room.start(700);
  // The button must already show the new price when the finger lifts; that is the moment in which
  // a wrong bid could go out.
  await page.getByRole('button', { name: 'Bid at €700' }).waitFor();
  await lift();
  await readPrice(page);
  // Two quick presses, which must make one bid.
  await button.dblclick();
  await page.getByRole('button', { name: 'Bid submitted' }).waitFor();
  // The array must match in length as well: one bid of 700, nothing from the lifted finger and
  // nothing from the second press.
  expect(bidsIn(house)).toMatchObject([{ message: { vente: { bid: { amount: 700 } } } }]);
});

test('whoever types sees price and button, and the tap that closes the keyboard bids', async () => {
  const { page, house } = await enter();
  const room = roomOf(house);
  const window = { width: 360, height: 640 };
  await page.setViewportSize(window);
  await takePart(page);
  // Where any amount is allowed there is a field to type it into.
  room.setFreeBids(true);
  room.take(9001);
  const field = page.getByPlaceholder('Amount€');
  await field.tap();
  // As a web view does that gives way to its keyboard.
  await page.setViewportSize({ ...window, height: 380 });
  // Height of the area for pictures and video: at a width of 360 it is 360 * 9 / 16 = 202.5 when
  // open, and 80 when folded.
  const media = async () => (await page.locator('[data-main]').boundingBox())!.height;
  await expect.poll(media).toBeCloseTo(80, 0);
  // A long message, so that there is too little room unless something gives way.
  room.say('The auctioneer speaks to bidders on the telephone. '.repeat(9));
  await page.getByText('The auctioneer speaks').waitFor();
  const bid = page.getByRole('button', { name: `Bid at €${room.nextAmount}` });
  const isSeen = (element: Element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    // Asks what lies at the middle of the element. Anything that covers it is not inside it, and
    // outside the window there is nothing, for which `contains` gives false.
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  for (const one of [page.getByRole('button', { name: /^Lot 3 .+ Online/ }), bid, field])
    expect(await one.evaluate(isSeen)).toBe(true);

  await readPrice(page);
  // The finger comes down, the field loses the focus and the window grows before it lifts, so the
  // button moves away from under it. The bid must still go out, and once.
  const lift = await press(page, bid);
  await field.blur();
  await page.setViewportSize(window);
  // Longer than the app waits for a tap.
  await page.waitForTimeout(300);
  await lift();
  await page.getByRole('button', { name: 'Bid submitted' }).waitFor();
  await expect.poll(media).toBe(202.5);
  expect(bidsIn(house)).toHaveLength(1);
});

test('a swipe beside the knob is not the way back', async () => {
  const { page } = await enter();
  await page.getByRole('button', { name: 'Participate in the sale' }).tap();
  const slider = page.getByRole('slider', { name: 'Swipe to start' });
  const { y } = (await slider.boundingBox())!;
  // Runs 20 pixels above the slider, from 15 to 95 percent of the width. The height is handed over
  // as a share of the window.
  await swipe(page, (y - 20) / page.viewportSize()!.height, 0.15, 0.95);
  // The browser's Back would take a moment.
  await page.waitForTimeout(500);
  expect(await slider.isVisible()).toBe(true);
});

test('what is being read stays in its place when the sale goes on', async () => {
  const { page, house } = await enter();
  const room = roomOf(house);
  const tile = (num: number) => page.getByRole('article').filter({ hasText: `Lot ${num}` });
  await tile(4).scrollIntoViewIfNeeded();
  await tile(7).scrollIntoViewIfNeeded();
  const before = await tile(7).boundingBox();
  // Two lots are passed while the reader is at lot 7, so the list above it gets shorter.
  for (const num of [4, 5]) room.select(lotOf(house, num));
  // Waits until the page has heard of it; before that the place would be the same in any case.
  await page.getByText('Lot 5').first().waitFor();
  expect(await tile(7).boundingBox()).toEqual(before);

  await page.getByRole('tab', { name: 'Lots', exact: true }).evaluate((tab) => {
    // Back to the start of the list, where the passed lots must be gone: lot 5 is the first now.
    tab.closest('[data-layer]')!.querySelector('article')!.closest('ul')!.scrollIntoView();
  });
  await page.getByRole('article').first().filter({ hasText: 'Lot 5' }).waitFor();
});

test('the pictures fold up beside the price as the page is scrolled by what lies under them', async () => {
  const { page } = await openApp({
    account: 'buyer@example.test',
    path: `/sales/details/${saleId}`,
    viewport: { width: 360, height: 760 },
  });
  await page.getByRole('button', { name: 'See the video' }).waitFor();
  const media = async () => (await page.locator('[data-main]').boundingBox())!;
  const height = async () => (await media()).height;
  const short = page.getByRole('button', { name: /^Lot 3/ }).first();
  // Scrolls by a share of the height of the lot that stands before the tabs. The share is passed
  // along, since the inner function runs in the page and can't see it otherwise.
  const scrollBy = (share: number) =>
    page.getByRole('tablist').evaluate((tabs, share) => {
      const { parentElement: below, previousElementSibling: lot } = tabs.parentElement!;
      below!.parentElement!.scrollTop = share * (lot as HTMLElement).offsetHeight;
    }, share);
  expect(await height()).toBe(202.5);
  await scrollBy(0.5);
  // Halfway between 202.5 and 80: (202.5 + 80) / 2 = 141.25.
  await expect.poll(height).toBeCloseTo(141.25);
  // All of the price is in sight: a part of it is another price.
  const [picture, line] = [await media(), (await short.boundingBox())!];
  // The line with the price begins where the picture ends and, as the next check has it, reaches
  // to the edge of the window at 360.
  expect(line.x).toBeCloseTo(picture.x + picture.width, 0);
  expect(line.x + line.width).toBeCloseTo(360, 0);
  await scrollBy(1);
  await expect.poll(height).toBeCloseTo(80);
  // It goes with the tap.
  await short.tap({ force: true });
  // The tap on the line unfolds the pictures again.
  await expect.poll(height).toBe(202.5);
});

test('nobody enters the room below the page of a lot', async () => {
  const { page, house } = await openApp({
    account: 'buyer@example.test',
    path: `/sales/details/${saleId}/lot/101010`,
  });
  await page.getByRole('button', { name: 'Understood' }).tap();
  // Gives the page time to enter the room if it were going to; asked at once, the log would be
  // empty anyway.
  await page.waitForLoadState('networkidle');
  // Any entry of the live line counts, not just a bid.
  const hasEntered = () => house.log.read({ match: `live/${saleId}` }).length > 0;
  expect(hasEntered()).toBe(false);
  await page.getByRole('button', { name: 'Back' }).tap();
  await page.getByRole('button', { name: 'Participate in the sale' }).waitFor();
  // The way back enters the room, so the check above can't pass merely because the log misses such
  // entries.
  expect(hasEntered()).toBe(true);
});

test('the camera plays in a frame of its own, and goes on when it changes places with the photos', async () => {
  const { page, house } = await enter();
  const frames: string[] = [];
  // Notes the path of each frame that loads from here on, so a player that starts anew shows as a
  // second entry.
  page.on('framenavigated', (frame) => frames.push(new URL(frame.url()).pathname));
  await page.getByRole('button', { name: 'See the video' }).waitFor();
  const camera = page.frameLocator('iframe').locator('video');
  await camera.waitFor();
  const time = () => camera.evaluate((video: HTMLVideoElement) => video.currentTime);
  // A time above 0 means that the video plays and is not just there.
  await expect.poll(time, { timeout: 20_000 }).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'See the video' }).tap();
  await page.getByRole('button', { name: 'See lot' }).waitFor();
  // The lot changes while the camera is in the large place, which must not restart it either.
  roomOf(house).select(lotOf(house, 4));
  await page.getByRole('heading', { name: 'Lot 4' }).waitFor();
  await page.getByRole('button', { name: 'See lot' }).tap();
  await page.getByRole('button', { name: 'See the video' }).waitFor();
  // Two changes of place and a new lot, but one load: a frame that is moved in the document would
  // have loaded again.
  expect(frames.filter((path) => path.startsWith('/players'))).toHaveLength(1);

  const sound = page.getByRole('button', { name: 'Sound' });
  // The sound may be on or off at first. It is switched on if need be, so that the next tap surely
  // switches it off.
  if ((await sound.getAttribute('aria-pressed')) === 'false') await sound.tap();
  // Matches once the button is pressed, so the tap waits for the first one to take effect.
  await sound.and(page.locator('[aria-pressed=true]')).tap();
  await sound.and(page.locator('[aria-pressed=false]')).waitFor();
  roomOf(house).line.cut();
  // A cut line brings a new player, the second load.
  await expect.poll(() => frames.filter((path) => path.startsWith('/players')).length).toBe(2);
  await expect.poll(time, { timeout: 20_000 }).toBeGreaterThan(0);
  // The new player must keep to the choice made before the cut.
  expect(await camera.evaluate((video: HTMLVideoElement) => video.muted)).toBe(true);
});
