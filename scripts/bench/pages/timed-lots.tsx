/*
 * Draws the prices of many lots from a live socket and records how long after a message each one
 * is drawn. The socket class is replaced when the module loads, ahead of the container that `show`
 * creates, so sockets opened through the global name are timed. Each message sets `heard`, and
 * each drawn price adds its delay to `drawn`.
 */
import { useLayoutEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { Configuration, configurationSlot } from '../../../src/configuration/configuration';
import { settingsFrom } from '../../../src/configuration/settings';
import { firstScreenDrawn } from '../../../src/platform/first-screen';
import { Container, override } from '../../../src/state/provider';
import { ContainerScope, useWatch } from '../../../src/state/react';
import { type OnlineLotKey, onlineLotBidInfoProvider } from '../../../src/stores/bidding/online-lot';
import { onlineEventSocketNotifierProvider } from '../../../src/stores/bidding/online-sale';

/** Every drawing of a price: the lot, and the milliseconds since the socket's last message. */
export const drawn: [lot: number, delay: number][] = [];
/**
 * Shared by all sockets and prices; until the first message it is 0, so delays then count from the
 * start of the page.
 */
let heard = 0;

globalThis.WebSocket = class extends WebSocket {
  constructor(url: string | URL) {
    super(url);
    // Added in the constructor and thus ahead of the app's listeners, which run after it: the
    // delay includes their work.
    this.addEventListener('message', () => {
      heard = performance.now();
    });
  }
};

function Price({ lot }: { lot: OnlineLotKey }) {
  const { currentAmount } = useWatch(onlineLotBidInfoProvider(lot));
  // Without a list of dependencies it runs after every drawing of this price, once the DOM has
  // changed and before the browser paints.
  useLayoutEffect(() => {
    drawn.push([lot.lotId, performance.now() - heard]);
  });
  return <div style={{ contentVisibility: 'auto', height: 20 }}>{currentAmount}</div>;
}

/** Shows the prices of some lots; gives how many the house has told of. */
export async function show({ address, lots }: { address: string; lots: OnlineLotKey[] }): Promise<number> {
  const settings = settingsFrom({ VITE_API_ORIGIN: address, VITE_BIDDING_ORIGIN: address });
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1', settings)),
  ]);
  createRoot(document.body).render(
    <ContainerScope container={container}>
      {Array.from({ length: lots.length / 20 }, (_, row) => (
        <section key={lots[row * 20]!.lotId}>
          {lots.slice(row * 20, row * 20 + 20).map((lot) => (
            <Price key={lot.lotId} lot={lot} />
          ))}
        </section>
      ))}
    </ContainerScope>,
  );
  firstScreenDrawn();
  // The first news from the notifier settles the promise; later ones change nothing.
  return new Promise((resolve) => {
    container.listen(onlineEventSocketNotifierProvider, ({ lots }) =>
      resolve([...lots.values()].reduce((sum, { list }) => sum + list.length, 0)),
    );
  });
}
