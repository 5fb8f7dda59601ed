/*
 * Loses and restores a connection by hand and checks which pages load again, and when. A flag
 * drives the connected state, and two stacked pages watch it with the same hook. The page on top
 * answers at once, while the one below answers only after it is uncovered.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { navigatorProvider } from '#navigation/react';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { isOnlineSocketConnectedProvider } from '#stores/bidding/online-lot';
import {
  type OnlineSaleSocketNotifier,
  onlineEventSocketNotifierProvider,
} from '#stores/bidding/online-sale';
import { LayerStack } from '#theme/layers/layer-stack';
import { useOnlineDisconnectionWhenActive } from './online-disconnection';

afterEach(() => void vi.useRealTimers());

function Page({ path, onReconnect }: { path: string; onReconnect: (path: string) => void }) {
  useOnlineDisconnectionWhenActive(() => onReconnect(path));
  return path;
}

test('a page loads again after a loss of more than two seconds, at once or when the user is back', async () => {
  const isConnected = notifierProvider(() => new BaseNotifier(true), { keepAlive: true });
  // The connected state follows the flag, and start does nothing, so no real connection decides
  // the outcome.
  const container = new Container([
    override(isOnlineSocketConnectedProvider, (ref) => ref.watch(isConnected)),
    override(onlineEventSocketNotifierProvider.notifier, () => ({ start() {} }) as OnlineSaleSocketNotifier),
  ]);
  const navigator = container.read(navigatorProvider);
  await navigator.open('/sales/lot/12');
  const reload = vi.fn();
  await render(
    <ContainerScope container={container}>
      <LayerStack draw={({ path }) => <Page path={path!} onReconnect={reload} />} />
    </ContainerScope>,
  );
  // Only the clock is faked; lose moves it between the two changes of the flag, and the hook
  // measures that difference.
  vi.useFakeTimers({ toFake: ['Date'] });
  const flag = container.read(isConnected.notifier);
  const lose = (milliseconds: number) => {
    flag.state = false;
    vi.setSystemTime(Date.now() + milliseconds);
    flag.state = true;
  };

  // The limit itself is not enough: 2000 > 2000 is false, 2001 > 2000 is true.
  lose(2000);
  expect(reload).not.toHaveBeenCalled();
  lose(2001);
  lose(5000);
  expect(reload.mock.calls).toEqual([['/sales/lot/12'], ['/sales/lot/12']]);
  // The lower page missed two losses but notes only that a reload is pending, so it loads once.
  navigator.pop();
  expect(reload.mock.calls.slice(2)).toEqual([['/sales']]);
});
