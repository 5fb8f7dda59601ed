/*
 * Runs the download queue against a faked fetch whose answers and bodies take set times. The host
 * records the addresses in the order of asking and the highest number of requests open at once.
 * Timers move only when a test advances them, so promises are collected first and awaited
 * afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Downloads, FileRefused } from './downloads';
import { wait } from './timer';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/** A host that begins to answer and sends a file in so many milliseconds. Lists what it is asked for. */
function openHost(answers: number, sends: number) {
  const asked: string[] = [];
  const line = { running: 0, most: 0 };
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    asked.push(String(address));
    line.most = Math.max(line.most, ++line.running);
    if (address === 'silent') await wait(1e6);
    await wait(answers);
    const end = () => {
      line.running--;
    };
    // The body of a refused answer is never read, so its request ends here.
    if (address === 'refused') end();
    const blob = () =>
      wait(sends)
        .then(end)
        .then(() => new Blob());
    return { ok: address !== 'refused', blob } as unknown as Response;
  });
  return { asked, line };
}

// Sending for 300 ms after an answer in 100 ms keeps the limit at its lowest, 4; sending for 50 ms
// raises it by one per file, up to 10.
test.for([
  ['slow', 300, 4],
  ['fast', 50, 10],
] as const)('a %s line has as many files at a time as it can carry', async ([, sends, most]) => {
  const { line } = openHost(100, sends);
  const downloads = new Downloads();
  const all = Promise.all(Array.from({ length: 50 }, (_, index) => downloads.fetch(`${index}`, [undefined])));
  await vi.advanceTimersByTimeAsync(10_000);
  await all;
  expect(line.most).toBe(most);
});

test('files that fail or never come keep no others back', async () => {
  openHost(100, 300);
  const downloads = new Downloads();
  const fetch = (address: string) => downloads.fetch(address, [undefined]);
  const refused = Promise.allSettled(Array(8).fill('refused').map(fetch));
  // After a second without an answer these no longer count against the limit of 4, and six of them
  // leave room among the ten that may run.
  for (let file = 0; file < 6; file++) void fetch('silent');
  const last = fetch('last');
  await vi.advanceTimersByTimeAsync(5000);
  expect((await refused).map((one) => one.status === 'rejected' && one.reason)).toEqual(
    Array(8).fill(expect.any(FileRefused)),
  );
  expect(await last).toBeInstanceOf(Blob);
});

test('what is in sight comes first, and waits for nothing that is not', async () => {
  const { asked } = openHost(100, 300);
  document.body.innerHTML = `
    <div data-layer aria-hidden="true"><i class="left"></i></div>
    <div data-layer><i class="seen"></i><i class="below" style="position: absolute; top: 2000px"></i></div>`;
  const downloads = new Downloads();
  const fetch = async (name: string, count: number) => {
    for (let file = 0; file < count; file++) {
      void downloads.fetch(name, [document.querySelector(`.${name}`) ?? undefined]);
    }
    // Longer than the 16 ms that the queue waits before it measures.
    await vi.advanceTimersByTimeAsync(20);
  };
  await fetch('left', 5);
  await fetch('below', 5);
  // Four below begin although four are running, because those in the hidden layer count as farther
  // away. The fifth of each waits.
  expect(asked).toEqual([...Array(4).fill('left'), ...Array(4).fill('below')]);
  await fetch('seen', 4);
  await vi.advanceTimersByTimeAsync(3000);
  expect(asked.slice(8, 12)).toEqual(Array(4).fill('seen'));
  // Files begin unmeasured once all fit, so the order of these two is left open.
  expect(asked.slice(12).sort()).toEqual(['below', 'left']);
});
