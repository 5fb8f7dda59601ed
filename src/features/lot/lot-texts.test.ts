/*
 * Checks the texts and addresses that a lot's page builds: the countdown, the delay until bidding
 * opens, and the links to documents and videos. The clock is held at 0, so a number of seconds in
 * the tables is both a moment and the time left until it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readTexts } from '#l10n/s';
import english from '#l10n/texts/en.json';
import { videoAddress } from '#theme/pictures/youtube-video-player';
import { documentAddress } from './document-section';
import { delayUntil } from './online-lot-actions';
import { timeLeft } from './online-lot-timer';

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  vi.stubGlobal('location', new URL('https://app.example/sales/lot/1'));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const s = readTexts(english);
const [minute, hour, day] = [60, 3600, 86_400];

test('the time left is told to the second, and a long delay in its largest unit', () => {
  // Units of zero stay once a larger one is shown, days don't turn into years, and an end in the
  // past is held at 0s.
  const left = [
    [day + 2 * hour + 3 * minute + 4, '1d 2h 3m 4s'],
    [hour, '1h 0m 0s'],
    [59, '59s'],
    [-5, '0s'],
    [366 * day, '366d 0h 0m 0s'],
  ] as const;
  for (const [seconds, text] of left) expect(timeLeft(seconds, s)).toBe(text);
  // Rounded down with the rest dropped, so 2 days and 5 hours give 2d. A start in the past gives
  // no text.
  const delays = [
    [2 * day + 5 * hour, '2d'],
    [3 * hour + 20 * minute, '3h'],
    [20 * minute, '20m'],
    [-1, undefined],
  ] as const;
  for (const [seconds, text] of delays) expect(delayUntil(new Date(seconds * 1000), s)).toBe(text);
});

test('what the house sends for a link leads nowhere but where it should', () => {
  const base = 'https://cdn.example/d/catalogue?path=LOT/';
  // Spaces, `&` and `#` are escaped, so a path can't add a parameter or cut off the address. Two
  // dots within a name pass; as a segment of their own they are refused, also when partly escaped
  // or behind a backslash.
  expect(documentAddress(base, 'a b.pdf')).toBe(`${base}a%20b.pdf`);
  expect(documentAddress(base, 'a.pdf&path=OTHER#x')).toBe(`${base}a.pdf%26path=OTHER%23x`);
  expect(documentAddress(base, '100%..pdf')).toBe(`${base}100%..pdf`);
  for (const path of ['../a.pdf', 'a/..%2Fb.pdf', 'a\\%2e./b', '..'])
    expect(documentAddress(base, path)).toBeUndefined();
  // Without a slash after the host, the path would lengthen the host's name and lead to another
  // site.
  expect(documentAddress('https://cdn.example', '.evil.example/a.pdf')).toBeUndefined();
  expect(videoAddress('aqz&list=x')).toBe('https://www.youtube.com/watch?v=aqz%26list%3Dx');
});
