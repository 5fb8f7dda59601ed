/*
 * Runs the watcher in a browser with a socket that the test switches by hand, and follows when the
 * warning appears. Time is moved in steps around the 3000 ms that the watcher waits before it
 * calls a missing connection a loss.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { navigatorProvider } from '#navigation/react';
import { firstScreenDrawn } from '#platform/first-screen';
import { BaseNotifier } from '#state/notifier';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { isOnlineSocketConnectedProvider } from '#stores/bidding/online-lot';
import { Toasts } from '#theme/layers/snack-bar';
import { useOnlineWatcher } from './online-watcher';

function Shell() {
  useOnlineWatcher();
  return <Toasts />;
}

test('a socket that connects anew is no loss, whatever page is opened meanwhile', async () => {
  // Animation frames stay real, as `warnings` waits for one so that React can draw first.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const socket = new BaseNotifier(false);
  const container = new Container([
    override(isOnlineSocketConnectedProvider, (ref) => {
      ref.onDispose(socket.addListener((isConnected) => ref.set(isConnected)));
      return socket.state;
    }),
  ]);
  await render(
    <ContainerScope container={container}>
      <Shell />
    </ContainerScope>,
  );
  const warnings = async () => {
    await new Promise(requestAnimationFrame);
    return page.getByRole('alert').elements().length;
  };
  let lots = 0;
  // Each call opens another lot, so the route changes every time and the watcher checks again.
  const openLot = () => container.read(navigatorProvider).open(`/sales/lot/${++lots}`);

  await openLot();
  firstScreenDrawn();
  await vi.advanceTimersByTimeAsync(2900);
  socket.state = true;
  await vi.advanceTimersByTimeAsync(10_000);
  // The loss starts a new wait of 3000 ms; until it ends, opening a page must not warn.
  socket.state = false;
  await openLot();
  expect(await warnings()).toBe(0);
  await vi.advanceTimersByTimeAsync(2900);
  await openLot();
  expect(await warnings()).toBe(0);
  // 2900 + 100 ms complete the wait, and the warning comes without a change of page.
  await vi.advanceTimersByTimeAsync(100);
  expect(await warnings()).toBe(1);

  await page.getByRole('alert').getByRole('button').last().click();
  expect(await warnings()).toBe(0);
  // Closing the warning doesn't mend the connection, so the next page brings it back.
  await openLot();
  expect(await warnings()).toBe(1);
  // A connection takes the warning off at once, with no wait.
  socket.state = true;
  expect(await warnings()).toBe(0);
});
