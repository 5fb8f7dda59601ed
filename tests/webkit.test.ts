/*
 * Runs the built app in WebKit as on an iPhone, once through a faulty start and once along a
 * buyer's whole way from search to live bidding. The house serves both the files and the API on
 * one address. The phone taps and types by visible names, and results are checked on screen or in
 * the house's own objects. The tests are skipped where WebKit is missing.
 */
import { expect, onTestFinished, test } from 'vitest';
import { createHouse } from '../house/house';
import { password } from '../house/seed/people';
import { hasWebKit } from '../scripts/webkit.js';
import { builtApp } from './build-app';
import { builtFiles } from './built-files';
import { openWebKit } from './webkit';

/**
 * WebDriver reads this character, and the one below, as a key and not as text.
 */
const enter = '\uE007';
const arrowRight = '\uE014';

test.skipIf(!hasWebKit())(
  'the app starts on an iPhone whose first requests were answered with errors',
  async () => {
    const house = createHouse();
    const files = builtFiles(builtApp);
    const lost = new Set<string>();
    const address = await house.listen(0, (request, response) => {
      // The piece is the matched path, or undefined for other requests, which are served at once.
      // A path such as assets/en-x.js gets a 503 the first time and its file the second.
      const [piece] = /assets\/(en|index)-.*js/.exec(request.url!) ?? [];
      if (!piece || lost.has(piece)) return files(request, response);
      lost.add(piece);
      response.writeHead(503).end('Not now');
    });
    onTestFinished(() => house.close());
    const phone = await openWebKit(address);
    await phone.see(/Find an object|Discover/);
    // One script of the texts and one of the app were each lost once.
    expect(lost.size).toBe(2);
  },
);

test.skipIf(!hasWebKit())(
  'a buyer with an iPhone finds a lot, signs in, adds a card, and bids in both kinds of sale',
  {
    timeout: 180_000,
  },
  async () => {
    const house = createHouse();
    const address = await house.listen(0, builtFiles(builtApp));
    onTestFinished(() => house.close());
    const buyer = house.people.byEmail('buyer@example.test')!;
    const phone = await openWebKit(address);
    await phone.tap(/^Find an object$/);
    await phone.type(/^Find an object$/, `vase${enter}`);
    await phone.see(/\d+ Results/);
    await phone.tap(/vase/);
    await phone.tap(/^Understood$/);

    const swipe = () =>
      phone.run(() => {
        // The class names carry generated parts, so a fragment of the name is matched.
        const pager = document.querySelector('[class*="_pager_"]')!;
        pager.scrollBy({ left: pager.clientWidth, behavior: 'smooth' });
      });
    /** Which pages can be touched: the one on screen, once it has come to rest. */
    const pages = () =>
      phone.run(() =>
        [...document.querySelectorAll<HTMLElement>('[class*="_pager_"] > [style]:not([inert])')].map(
          ({ style }) => style.left,
        ),
      );
    // Pages lie one width apart: three swipes from the first lead to 300%. A list with a single
    // entry also shows that no neighbour can be touched.
    for (const place of ['100%', '200%', '300%']) {
      await swipe();
      await expect.poll(pages).toEqual([place]);
    }
    const followed = buyer.favorites.size;
    await phone.tap(/^Favorites$/);
    await phone.type(/^Email Address$/, buyer.email);
    await phone.type(/^Password$/, password);
    await phone.tap(/^Sign in$/);
    await phone.tap(/^Favorites$/);
    // Either direction counts, as the lot may have been a favorite before.
    await expect.poll(() => buyer.favorites.size).not.toBe(followed);
    expect(await pages(), 'it stays where it was left').toEqual(['300%']);

    await phone.goto(`${address}/sales/details/108`);
    await phone.tap(/^Finalize$/);
    // Called repeatedly: each round picks the card again and reports true only once the button for
    // adding was enabled and clicked. Until the frame has loaded, the optional steps yield
    // undefined and the round counts as false.
    const addCard = () =>
      phone.run(() => {
        const card = document.querySelector<HTMLIFrameElement>('iframe[data-loaded]')?.contentDocument;
        card?.querySelector<HTMLButtonElement>('#cards button')?.click();
        const add = card?.querySelector<HTMLButtonElement>('#add:enabled');
        add?.click();
        return Boolean(add);
      });
    await expect.poll(addCard).toBe(true);
    await phone.see(/Congratulations!/);

    const lot = house.sales.lot(201040);
    await phone.goto(`${address}/sales/lot/${lot.id}`);
    await phone.tap(/^Bid for/);
    await phone.tap(/^Confirm$/);
    await expect.poll(() => lot.leader).toBe(buyer.id);

    await phone.goto(`${address}/sales/details/101`);
    await phone.tap(/^Participate in the sale$/);
    // Ten presses of the arrow push the slider to its end in place of a finger.
    await phone.type(/^Swipe to start$/, arrowRight.repeat(10));
    await phone.tap(/^Bid at/);
    await phone.see(/Bid submitted/);

    const isMuted = () =>
      phone.run(() => {
        const player = document.querySelector<HTMLIFrameElement>('iframe[src^="/players"]')?.contentDocument;
        return player?.querySelector('video')?.muted;
      });
    // Undefined until the player's frame holds a video, so a boolean means that there is something
    // to mute.
    await expect.poll(isMuted).toBeTypeOf('boolean');
    const wasMuted = await isMuted();
    // Switches there and back: a player that began muted must go to false and then to true.
    for (const muted of [!wasMuted, wasMuted]) {
      await phone.tap(/^Sound$/);
      await expect.poll(isMuted).toBe(muted);
    }
  },
);
