/*
 * Draws tiles in a real browser and checks what a user can read and tap. The first two tests go
 * through textOf, which builds a container with fixed session and bidding state, shows one tile as
 * a page, and boils it down to its texts and its number of buttons. The last test leaves the tile
 * on screen and taps it, to see which part answers.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import {
  DozLotCard,
  DozLotCardSaleStatusEnum as Status,
  DozLotCardTransportSizeEnum as TransportSize,
  DozLotCardSaleTypeEnum as Type,
} from '#backend/api/lot';
import { hashedIdProvider } from '#backend/session';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { doorsProvider } from '#domain/doors';
import { navigatorProvider } from '#navigation/react';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { isOnlineSocketConnectedProvider } from '#stores/bidding/online-lot';
import { hasOnlineBidOnLotProvider } from '#stores/bidding/user-bids';
import { LayerStack } from '#theme/layers/layer-stack';
import '#theme/theme';
import { BatchTile, type BatchTileProps } from './batch-tile';

/**
 * In seconds, like the card's dates. The extra minute keeps the truncated badge at 3d while the
 * tests run; exactly three days would fall to 2d at once.
 */
const soon = Math.floor(Date.now() / 1000) + 3 * 86_400 + 60;

/**
 * A live lot that has not started, with both estimates; each test overrides only the fields it is
 * about.
 */
const card = (fields: Partial<Parameters<typeof DozLotCard.build>[0]> = {}) =>
  DozLotCard.build({
    auctioneerId: 1,
    id: 7,
    num_: 12,
    saleId: 3,
    slug: 'chair',
    description: 'Chair',
    saleStatus: Status.CREATED,
    saleType: Type.LIVE,
    transportSize: TransportSize.S,
    date: soon,
    saleFees: 20,
    lowEstim: 100,
    highEstim: 200,
    ...fields,
  });
/**
 * With no bid so far, the price shown is the next bid of 40.
 */
const timed = { saleType: Type.ONLINE, bidEndDate: soon, currentBid: 0, nextBid: 40 };
const me = 'my hash';

/**
 * Gives the visible texts parted by bars, then the button count in brackets, such as "3d | €100
 * (2)". Two buttons are the picture's surface and the heart or another action.
 */
async function textOf(
  props: Partial<Omit<BatchTileProps, 'lot'>>,
  fields?: Parameters<typeof card>[0],
  { isConnected = true } = {},
) {
  // Whether the user has bid is derived from the fields: naming any winner, even another person,
  // makes the user a bidder.
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(hashedIdProvider, () => me),
    override(hasOnlineBidOnLotProvider, () => fields?.currentWinner !== undefined),
    override(isOnlineSocketConnectedProvider, () => isConnected),
  ]);
  const tile = (
    <BatchTile lot={card(fields)} onTap={() => {}} showLabel={false} origin="recommended" {...props} />
  );
  // The tile is pushed as a page and drawn by the LayerStack, so hooks that ask for their layer or
  // page find one.
  void container.read(navigatorProvider).push(<div data-testid="tile">{tile}</div>);
  const screen = await render(
    <ContainerScope container={container}>
      <LayerStack />
    </ContainerScope>,
  );
  const shown = screen.getByTestId('tile');
  await expect.element(shown).toBeInTheDocument();
  const element = shown.element() as HTMLElement;
  // biome-ignore lint/performance/useDomNodeTextContent: it parts the texts as they stand
  const text = element.innerText
    .replace('No photo available.', '')
    .trim()
    .split(/\s*\n\s*/)
    .join(' | ');
  const buttons = element.querySelectorAll('button').length;
  // Takes this tile away before the next call, since several calls share one test and the test id
  // must match a single element.
  await screen.unmount();
  return `${text} (${buttons})`;
}

test('a tile shows the amount, the badge and the action that fit lot and list', async () => {
  expect(await textOf({})).toBe('3d | €100 (2)');
  // The list of a single sale leaves out the start badge of a live lot.
  expect(await textOf({ origin: 'sale', showLabel: true })).toBe('12 - Chair | €100 (2)');
  expect(await textOf({ origin: 'search', showLabel: true })).toBe('Chair | 3d | €100 (2)');
  // Without a low estimate, missing or 0, the high one takes its place.
  expect(await textOf({}, { lowEstim: undefined })).toBe('3d | €200 (2)');
  expect(await textOf({}, { lowEstim: 0 })).toBe('3d | €200 (2)');
  expect(await textOf({}, { lowEstim: undefined, highEstim: undefined })).toBe('3d | No estimates (2)');
  expect(await textOf({}, { date: undefined })).toBe('€100 (2)');
  expect(await textOf({}, { saleFees: undefined, forProsOnly: true })).toBe('0% fees | Pros | 3d | €100 (2)');
  expect(await textOf({ origin: 'orders', autobid: 150 })).toBe('3d | Autobid of | €150 (2)');
  expect(await textOf({ origin: 'pastFavs' }, { saleStatus: Status.CLOSED })).toBe('Closed | €100 (1)');

  const sold = { tenderingAmount: 900, currentWinner: me };
  // The winner's text replaces the heart, which leaves one button. The sold badge is an icon and
  // adds no text.
  expect(await textOf({ origin: 'orders', autobid: 150 }, sold)).toBe('€900 | For you (1)');
  expect(await textOf({ origin: 'orders' }, { ...sold, currentWinner: 'other' })).toBe('€900 (2)');
});

test('a timed lot tells its price and how the user stands, unless the connection is lost', async () => {
  expect(await textOf({ origin: 'sale' }, timed)).toBe('3d | €40 (2)');
  const bid = { ...timed, currentBid: 30, currentWinner: me };
  expect(await textOf({}, bid)).toBe('For you | 3d | €30 (2)');
  expect(await textOf({}, { ...bid, currentWinner: 'other' })).toBe('Against you | 3d | €30 (2)');
  expect(await textOf({}, { ...bid, reserveNotReached: true })).toBe('3d | €30 (2)');
  // Placeholders stand in for standing, badge and price, so no text is left, yet both buttons
  // remain.
  expect(await textOf({}, bid, { isConnected: false })).toBe(' (2)');
});

test('hearts and photos are tapped apart', async () => {
  const onTap = vi.fn();
  // Resolves to false, a sign-in that was given up, so the heart must not go on to call onTap.
  const signIn = vi.fn(async () => false);
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(doorsProvider, () => ({ signIn: async () => signIn })),
  ]);
  await render(
    <ContainerScope container={container}>
      <BatchTile lot={card()} onTap={onTap} showLabel={false} origin="recommended" />
    </ContainerScope>,
  );
  await page.getByRole('button', { name: 'Favorites' }).click();
  // The door is opened asynchronously, so the call may come a moment after the click.
  await expect.poll(() => signIn.mock.calls.length).toBe(1);
  expect(onTap).not.toHaveBeenCalled();
  await page.getByRole('button', { name: '12 - Chair' }).click();
  expect(onTap).toHaveBeenCalledTimes(1);
});
