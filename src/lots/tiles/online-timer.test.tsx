/*
 * Checks the texts for the time left and the countdown that shows them, against a clock that the
 * tests move themselves. The first test calls the two text functions directly with offsets from
 * now. The second draws a live timer in a stack of layers, extends its end, covers it and uncovers
 * it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { S } from '#l10n/s';
import { navigatorProvider } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { LayerStack } from '#theme/layers/layer-stack';
import { timeToStart } from './batch-status-badge';
import { OnlineTimer, remainingTime } from './online-timer';

const now = 1_800_000_000_000;

beforeEach(() => vi.useFakeTimers({ now, toFake: ['Date', 'setTimeout', 'clearTimeout'] }));
afterEach(() => vi.useRealTimers());

const s = { dayShort: (days: number) => `${days}d`, onlineClosedLot: 'Closed' } as S;
const [minute, hour, day] = [60, 3600, 86_400];

test('what is left is told in the two largest units, a start in one', () => {
  const left = (seconds: number) => remainingTime(now + seconds * 1000, s);
  // One millisecond past the end is closed, while exactly at the end is still 0m 0s. From 24 hours
  // on only whole days are told: 27 hours give 1d.
  expect([-0.001, 0, hour - 1, hour, day - 1, day + 3 * hour, 366 * day].map(left)).toEqual([
    'Closed',
    '0m 0s',
    '59m 59s',
    '1h 0m',
    '23h 59m',
    '1d',
    '366d',
  ]);
  // A start that has passed counts on below zero, and -30 seconds still give 0m.
  const start = (seconds: number) => timeToStart(now + seconds * 1000, s);
  expect([-5 * minute, -30, 59 * minute, hour, 25 * hour].map(start)).toEqual([
    '-5m',
    '0m',
    '59m',
    '1h',
    '1d',
  ]);
});

test('a countdown goes on when its lot is extended, and rests below another page', async () => {
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  const end = (seconds: number) => <OnlineTimer endTime={now / 1000 + seconds} size="button600" />;
  const { rerender } = await render(end(2), {
    wrapper: ({ children }) => (
      <ContainerScope container={container}>
        <LayerStack draw={(layer) => (layer.content as React.ReactNode) ?? children} />
      </ContainerScope>
    ),
  });
  // A layer without content draws children, which here is the timer.
  void navigator.push(undefined);
  await expect.element(page.getByText('0m 2s')).toBeInTheDocument();
  vi.advanceTimersByTime(3000);
  await expect.element(page.getByText('Closed')).toBeInTheDocument();
  await rerender(end(60));
  // The clock then stands 4 seconds past now, so an end at 60 leaves 56.
  vi.advanceTimersByTime(1000);
  await expect.element(page.getByText('0m 56s')).toBeInTheDocument();

  void navigator.push(<p>Another page</p>);
  await expect.element(page.getByText('Another page')).toBeInTheDocument();
  vi.advanceTimersByTime(10_000);
  await expect.element(page.getByText('0m 56s')).toBeInTheDocument();
  navigator.pop();
  // Uncovered, the timer catches up without another tick: 14 seconds have passed, and 60 - 14 =
  // 46.
  await expect.element(page.getByText('0m 46s')).toBeInTheDocument();
});
