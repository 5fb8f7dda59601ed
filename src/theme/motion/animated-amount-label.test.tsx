/*
 * Checks that the label reads out a rounded amount and that its digits roll, stop and change
 * course as they should. Each test mounts the label through `open` and then reads the cells
 * straight from the DOM. Where exact frames matter, `requestAnimationFrame` is replaced, the
 * label's own draw callback is taken from the mock, and the test calls it with chosen times.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { VantorelAnimatedAmountLabel } from './animated-amount-label';
import '../theme';

const label = (amount: number) => (
  <VantorelAnimatedAmountLabel amount={amount} currencySymbol="€" size="title50" fontWeight={500} />
);

async function open(amount: number) {
  // Cells are queried anew at each call, since a rerender can add or take away places.
  const screen = await render(label(amount));
  const cells = () => [...screen.container.querySelectorAll<HTMLElement>('[data-place]')];
  /** What the eye sees: of each place the digit that covers more of it. */
  const digits = () =>
    cells()
      .map((cell) => cell.firstElementChild!.textContent)
      .join('');
  // The upper digit has opacity 1 just when the value of its place is whole, so a half-rolled
  // digit fails this.
  const restsAt = () =>
    cells().every((cell) => (cell.firstElementChild as HTMLElement).style.opacity === '1');
  return { screen, cells, digits, restsAt, text: () => screen.container.firstElementChild!.textContent };
}

test.each([
  [0, '0 €'],
  [-0.4, '0 €'],
  [2.5, '3 €'],
  [-2.5, '-3 €'],
  [123, '123 €'],
  [1234567, '1234567 €'],
])('%d is read out as %s and stands still at first', async (amount, expected) => {
  const { screen, digits, restsAt } = await open(amount);
  // The first child holds the spoken text. The visible digits are checked apart from it, without
  // minus and currency, which lie outside the cells.
  expect(screen.container.firstElementChild!.firstElementChild!.textContent).toBe(expected);
  expect(digits()).toBe(expected.replace(/\D/g, ''));
  expect(restsAt()).toBe(true);
});

test('every place rolls through all values of the number that ends there, and all stop together', async () => {
  const { screen, cells, digits, restsAt } = await open(1234);
  // A busy machine leaves frames out; these are the ones of an idle one.
  const frames = vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  await screen.rerender(label(1300));
  const draw = frames.mock.lastCall![0];
  frames.mockRestore();
  const seen = cells().map(() => new Set<string>());
  // The last frame is at 304 ms, just past the 300 ms of a roll. The third place goes from 123 to
  // 130 meanwhile and so passes more than four digits.
  for (let time = 0; time < 320; time += 16) {
    draw(time);
    for (const [index, cell] of cells().entries()) seen[index]!.add(cell.firstElementChild!.textContent!);
  }
  expect([digits(), restsAt()]).toEqual(['1300', true]);
  expect([...seen[0]!]).toEqual(['1']);
  expect([...seen[1]!].sort()).toEqual(['2', '3']);
  expect(seen[2]!.size).toBeGreaterThan(4);
  expect(seen[3]!.size).toBeGreaterThan(4);
});

test('a new leading digit is there at once; a change on the way goes on from where the digits are', async () => {
  const { screen, cells, digits, restsAt } = await open(999);
  await screen.rerender(label(1000));
  expect(cells()).toHaveLength(4);
  expect(cells()[0]!.firstElementChild!.textContent).toBe('1');
  expect((cells()[0]!.firstElementChild as HTMLElement).style.opacity).toBe('1');
  // Waits out the 100 ms within which a further change would jump.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await screen.rerender(label(990));
  expect(cells()).toHaveLength(3);
  await expect.poll(digits).toBe('990');
  await expect.poll(restsAt).toBe(true);
});

test('digits that still roll when the next amount comes go on from where they are', async () => {
  const { screen, digits } = await open(990);
  const frames = vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  await screen.rerender(label(1900));
  const draw = frames.mock.lastCall![0];
  // The first time sets the start and the second is halfway: 990 to 1900 stands at 1445.
  for (const time of [5000, 5150]) draw(time);
  const before = digits();
  // Amounts in quick succession don't roll.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await screen.rerender(label(1950));
  frames.mockRestore();
  expect(digits()).toBe(before);
});
