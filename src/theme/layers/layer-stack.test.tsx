/*
 * Checks how stacked layers share the screen, the focus and the taps while they come, cover each
 * other and go. `openStack` draws a page as an input named by its path, so that `field` finds it
 * by address and it can hold text and focus; other layers show their content as plain text. What
 * holds after a motion is polled for, while what holds during one is caught by an observer that
 * must be set up before navigating.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { navigatorProvider } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { LayerStack } from './layer-stack';

async function openStack(path: string) {
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  await navigator.open(path);
  const screen = await render(
    <ContainerScope container={container}>
      <LayerStack
        draw={(layer) => (layer.page ? <input aria-label={layer.path} /> : (layer.content as string))}
        shell={(pages) => (
          <>
            {pages}
            <nav>tabs</nav>
          </>
        )}
      />
    </ContainerScope>,
  );
  // Looks anew on each call and gives null, in spite of its type, while the page isn't drawn; some
  // polls below wait for just that.
  const field = (name: string) => screen.container.querySelector<HTMLElement>(`[aria-label="${name}"]`)!;
  return { navigator, screen, field };
}

const isOutOfReach = (element: Element) => element.closest('[inert], [aria-hidden]') !== null;

test('only the top page can be used; those below keep what was typed into them', async () => {
  const { navigator, field } = await openStack('/sales/lot/12');
  const home = field('/sales') as HTMLInputElement;
  home.value = 'kept';
  // No wait is needed here: a page that is already covered when it first appears is hidden from
  // the start.
  expect(isOutOfReach(home)).toBe(true);
  expect(home.checkVisibility()).toBe(false);
  expect(isOutOfReach(field('/sales/lot/12'))).toBe(false);

  navigator.pop();
  await expect.poll(() => field('/sales/lot/12')).toBeNull();
  expect(field('/sales')).toBe(home);
  expect(isOutOfReach(home)).toBe(false);
  expect(home.checkVisibility()).toBe(true);
  // Nothing in this page had the focus before, so there is no place to return to and the layer
  // itself takes it.
  expect(document.activeElement).toBe(home.closest('[data-layer]'));
});

// `LayerStack` marks a page as resizing when its frame asks for it or when it lies outside the
// shell; 0 means that the page keeps its height.
test.each([
  ['/sales/planning', 0],
  ['/sales/details/42', 300],
  ['/sales/lot/5', 300],
])('a keyboard of 300 px shortens %s by %i px', async (path, height) => {
  const { field } = await openStack(path);
  document.documentElement.style.setProperty('--keyboard', '300px');
  const { bottom } = field(path).closest('[data-layer]')!.getBoundingClientRect();
  document.documentElement.style.removeProperty('--keyboard');
  expect(window.innerHeight - bottom).toBe(height);
});

test('a page is seen until the next has slid over it, takes no tap meanwhile, and keeps its place', async () => {
  const { navigator, field } = await openStack('/sales');
  const home = field('/sales');
  const page = home.closest<HTMLElement>('[data-layer]')!;
  // Makes the page long enough to scroll, or the position of 5 set below would not hold.
  home.style.marginBottom = '2000px';
  home.focus();
  page.scrollTop = 5;
  const { x, y } = home.getBoundingClientRect();
  const isHit = () => document.elementFromPoint(x + 5, y + 5) === home;
  expect(isHit()).toBe(true);
  // What holds while the other page moves, which a busy machine could miss.
  const duringMotion = () =>
    new Promise<unknown[]>((resolve) => {
      const look = () => resolve([home.checkVisibility(), isHit(), page.scrollTop, document.activeElement]);
      // `aria-hidden` changes in the same commit that covers or uncovers the page, and the
      // observer answers before the next frame, so the look falls at the start of the motion.
      new MutationObserver(look).observe(page, { attributeFilter: ['aria-hidden'] });
    });

  const covering = duringMotion();
  await navigator.goTo('LotDetailsLayout', { lotId: 5 });
  expect(await covering).toEqual([true, false, 5, field('/sales/lot/5').closest('[data-layer]')]);
  await expect.poll(() => home.checkVisibility()).toBe(false);

  const uncovering = duringMotion();
  navigator.pop();
  // The focus is back in the field at once, though taps don't reach it until the motion is over.
  expect(await uncovering).toEqual([true, false, 5, home]);
  await expect.poll(isHit).toBe(true);
});

test('a page takes no tap as it comes in, also of a hand that goes on: they were meant for what opened it', async () => {
  const { navigator, screen, field } = await openStack('/sales');
  const placeOf = (page: HTMLElement) => page.closest('[data-layer]')!.parentElement!;
  const isHit = () => {
    const page = field('/sales/lot/5');
    // Where it has slid to is not what keeps taps away.
    for (const motion of page.closest('[data-layer]')!.getAnimations()) motion.finish();
    const { x, y } = page.getBoundingClientRect();
    return document.elementFromPoint(x + 5, y + 5) === page;
  };
  const isOnPseudo = ({ effect }: Animation) => (effect as KeyframeEffect).pseudoElement !== null;
  // Stops the clock as soon as it is there, or a busy machine could be too late.
  const coming = new Promise<Animation>((resolve) => {
    const observer = new MutationObserver(() => {
      const page = field('/sales/lot/5');
      const [guard] = page ? placeOf(page).getAnimations({ subtree: true }).filter(isOnPseudo) : [];
      guard?.pause();
      if (guard) resolve(guard);
    });
    observer.observe(screen.container, { childList: true, subtree: true });
  });
  await navigator.goTo('LotDetailsLayout', { lotId: 5 });
  const guard = await coming;
  const pass = (time: number) => {
    guard.currentTime = Number(guard.currentTime) + time;
  };
  expect(isHit()).toBe(false);
  pass(250);
  // A touch meanwhile makes the wait start over: 250 ms after it taps are still kept off, though
  // 500 ms have been passed in all, and 300 ms after it they get through.
  placeOf(field('/sales/lot/5')).dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  pass(250);
  expect(isHit()).toBe(false);
  pass(50);
  expect(isHit()).toBe(true);
});

test('nor does what lies below a page that goes, when the finger stays down until that is gone', async () => {
  const { navigator, field } = await openStack('/sales/lot/5');
  const place = field('/sales/lot/5').closest('[data-layer]')!.parentElement!;
  const touch = (type: string) => {
    const event = new Event(type, { bubbles: true, cancelable: type !== 'touchcancel' });
    place.dispatchEvent(event);
    return event;
  };
  touch('touchstart');
  touch('touchcancel');
  expect(touch('touchend').defaultPrevented, 'the next tap after one that the system took away').toBe(false);
  navigator.pop();
  // A touch goes on sending its events to the element it began on, even when that has left the
  // document. Preventing its end keeps the browser from making a click of it, which would land on
  // the page below.
  touch('touchstart');
  await expect.poll(() => place.isConnected).toBe(false);
  expect(touch('touchend').defaultPrevented).toBe(true);
});

test('a sheet gives the focus back, and what opens from it lies over the shell', async () => {
  const { navigator, screen, field } = await openStack('/sales');
  const tabs = screen.getByText('tabs', { exact: true }).element();
  field('/sales').focus();
  const sheet = navigator.show('a sheet');
  await expect.poll(() => field('/sales').closest('[inert]')).not.toBeNull();
  expect(document.activeElement?.textContent).toBe('a sheet');
  await navigator.goTo('LotDetailsLayout', { lotId: 5 });
  await expect.poll(() => field('/sales/lot/5')).not.toBeNull();
  expect(tabs.parentElement?.contains(field('/sales/lot/5'))).toBe(false);
  navigator.close(sheet.id);
  // Inputs add no text, so this only says that the sheet is gone. The focus says more: `/sales`
  // gets it back only as the top layer, so the page opened from the sheet was closed along with
  // it.
  await expect.poll(() => screen.container.textContent).toBe('tabs');
  expect(document.activeElement).toBe(field('/sales'));
});

test('when a sheet gives the focus back and its button has gone, what lay around that takes it', async () => {
  const { navigator, field } = await openStack('/sales');
  const row = document.createElement('div');
  const button = document.createElement('button');
  row.append(button);
  field('/sales').after(row);
  button.focus();
  const sheet = navigator.show('a sheet');
  await expect.poll(() => document.activeElement?.textContent).toBe('a sheet');
  // The focus is already in the sheet, so the page still remembers the path from the button
  // outwards. The button can't take the focus any more; the row, a plain div, can once
  // `focusFirst` has given it a tabindex.
  button.remove();
  navigator.close(sheet.id);
  await expect.poll(() => document.activeElement).toBe(row);
});

test('nothing moves in a page that another hides, and what has no end goes on when it is back', async () => {
  const { navigator, field } = await openStack('/sales');
  const home = field('/sales');
  await navigator.goTo('LotDetailsLayout', { lotId: 5 });
  await expect.poll(() => home.checkVisibility()).toBe(false);
  // Both start after the page was hidden, so a single sweep on hiding would miss them; the look is
  // repeated every second. The one with an end is finished early, while the endless one is paused
  // so that it can go on later.
  const [fade, pulse] = [{ duration: 60_000 }, { duration: 500, iterations: Number.POSITIVE_INFINITY }].map(
    (timing) => home.animate({ opacity: [0, 1] }, timing),
  );
  await expect
    .poll(() => [fade!.playState, pulse!.playState], { timeout: 5000 })
    .toEqual(['finished', 'paused']);
  navigator.pop();
  await expect.poll(() => pulse!.playState).toBe('running');
});
