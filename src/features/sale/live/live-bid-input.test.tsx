/*
 * Renders LiveBidInput in a real browser page, with the session, the limit and the live state
 * replaced by values from each case. The helper show builds a connected room around one lot and
 * returns the mocked bid along with tell, which swaps that lot as a message from the room would.
 * The table checks which texts a given state leaves on screen. The tests after it change the state
 * midway and check which presses become bids, whether things stay in place, when the warning about
 * the limit appears and which amounts a free bid may have.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DozLotLive, DozLotLiveSaleStatusEnum } from '#backend/api/live-lot';
import { isProfessionalUserProvider } from '#backend/session';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { formatMoney } from '#l10n/money';
import { BaseNotifier } from '#state/notifier';
import { override } from '#state/provider';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import '#theme/theme';
import { inContainer } from '../../../../tests/scope';
import { LiveBidInput } from './live-bid-input';
import { liveStateProvider } from './live-sale-notifier';
import type { LiveLotState, LiveRoom, LiveSaleState } from './live-sale-state';

const lot = DozLotLive.build({ id: 1, saleStatus: DozLotLiveSaleStatusEnum.IN_PROGRESS });
const listed = { index: 0, num: '1', lot };
/**
 * An auction at 1500 with 1600 asked next, and somebody else in the lead. The defaults use ??, so
 * a nextAmount of 0 is kept and stands for a lot with no amount to suggest.
 */
const bidding = (more: { nextAmount?: number; isLastBidFromMe?: boolean } = {}): LiveLotState => ({
  kind: 'bidding',
  ...listed,
  lastBid: { amount: 1500, nextAmount: more.nextAmount ?? 1600, type: 0 },
  isLastBidFromMe: more.isLastBidFromMe ?? false,
});

interface Case {
  lot?: LiveLotState;
  /**
   * Left out, coverage is inactive and the limit is endless; 0 is a real limit with nothing left
   * to spend.
   */
  limit?: number;
  takesFreeBids?: boolean;
  isForProsOnly?: boolean;
  isProfessional?: boolean;
}

async function show({
  lot = bidding(),
  limit,
  takesFreeBids = false,
  isForProsOnly = false,
  isProfessional = false,
}: Case) {
  const room = {
    currentLotId: 1,
    isFreebidEnabled: takesFreeBids,
    lots: [lot],
    sale: { currency: 'EUR' },
  } as unknown as LiveRoom;
  const connected: LiveSaleState = { kind: 'connected', ...room };
  const data = (value: LiveSaleState) => ({ kind: 'data', value, isLoading: false }) as const;
  const live = new BaseNotifier<LiveSaleState>(connected);
  // Answers true because the component goes on to log a bid only after a truthy result.
  const bid = vi.fn(() => true);
  await render(
    <LiveBidInput saleId={7} isForProsOnly={isForProsOnly} />,
    inContainer(
      override(configurationSlot, () => Configuration.briselLive('1', '1')),
      override(liveStateProvider, (ref) => {
        // Passes on each state later set on live, which is how tell reaches the mounted component.
        // The subscription ends with the provider.
        ref.onDispose(live.addListener((next) => ref.set(data(next))));
        return data(live.state);
      }),
      override(liveStateProvider.notifier, () => ({ bid }) as never),
      override(isProfessionalUserProvider, () => isProfessional),
      override(isCoverageActiveProvider, () => limit !== undefined),
      override(remainingLimitProvider, () => limit),
    ),
  );
  return { bid, tell: (next: LiveLotState) => (live.state = { ...connected, lots: [next] }) };
}

/**
 * The visible texts in document order, taken from elements without children so that no wrapper
 * repeats its content. Empty ones are dropped, and a placeholder is an attribute, so it does not
 * count.
 */
const texts = () =>
  [...document.body.querySelectorAll('*')]
    .filter((element) => element.children.length === 0 && element.checkVisibility())
    .flatMap(({ textContent }) => textContent || []);

// Each row holds a name, the state and the exact texts expected. The limit rows sit on the
// boundary: with 1600 asked, a limit of 1600 still offers the bid and 1599 does not. In the first
// row the limit is 0 as well, which shows that the notice for professionals comes before the one
// about the limit.
test.each<[string, Case, string[]]>([
  ['a lot for professionals', { isForProsOnly: true, limit: 0 }, ['Reserved for professionals only']],
  ['a professional', { isForProsOnly: true, isProfessional: true }, ['Bid at €1,600']],
  ['enough of the limit', { limit: 1600 }, ['Bid at €1,600']],
  ['too little of it', { limit: 1599 }, ['Your bidding limit is insufficient.', 'Raise limit']],
  ['the lead with what is left', { limit: 0, lot: bidding({ isLastBidFromMe: true }) }, ['Bid submitted']],
  ['no next amount', { lot: bidding({ nextAmount: 0 }) }, []],
  [
    'no next amount but free bids',
    { lot: bidding({ nextAmount: 0 }), takesFreeBids: true },
    ['Place a\u202ffree bid'],
  ],
  [
    'the lead and no next amount',
    { lot: bidding({ nextAmount: 0, isLastBidFromMe: true }) },
    ['Bid submitted'],
  ],
  [
    'a starting price',
    {
      lot: {
        kind: 'starting',
        ...listed,
        startingPrice: 90,
        nextBid: { amount: 90, nextAmount: 90, type: 0 },
      },
    },
    ['Bid at €90'],
  ],
  [
    'no starting price',
    {
      lot: { kind: 'starting', ...listed, startingPrice: 0, nextBid: { amount: 0, nextAmount: 0, type: 0 } },
      takesFreeBids: true,
    },
    ['Place a\u202ffree bid'],
  ],
  ['the hammer', { lot: { kind: 'tendered', ...listed, amount: 1500, isWonByMe: false } }, []],
  ['free bids', { takesFreeBids: true }, ['Bid at €1,600', 'or', 'Place a\u202ffree bid']],
  [
    'free bids and the lead',
    { takesFreeBids: true, lot: bidding({ isLastBidFromMe: true }) },
    ['Bid submitted'],
  ],
])('with %s', async (_, given, expected) => {
  await show(given);
  await expect.poll(texts).toEqual(expected);
});

test('a tap counts only when the finger came down on an offer that could be read, once for a hand', async () => {
  const { bid, tell } = await show({});
  const button = () => page.getByRole('button').element() as HTMLElement;
  // Sets an own timeStamp on the event to shadow the read-only one, so the test can place presses
  // at chosen moments without waiting for them.
  const press = (timeStamp: number, on: Element = button()) => {
    const event = new PointerEvent('pointerdown', { bubbles: true });
    on.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
  };
  // A detail of 1 marks a click made by a pointer. With 0 it would pass for a keyboard click,
  // which SamePress lets through unchecked.
  const lift = () => button().dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  const bids = (...times: number[]) => {
    bid.mockClear();
    for (const time of times) {
      press(time);
      lift();
    }
    return bid.mock.calls.flat();
  };
  // Returns a time taken before the new price is sent, so it is never later than the moment the
  // button counts from. A press at that time plus 249 is therefore still under the 250 ms needed
  // for reading.
  const raise = async (nextAmount: number) => {
    const before = performance.now();
    tell(bidding({ nextAmount }));
    await expect.element(page.getByRole('button')).toHaveTextContent(formatMoney(nextAmount, 'EUR'));
    return before;
  };
  const later = performance.now() + 60_000;
  expect(bids(later)).toEqual([1600]);
  // Pressed on the offer of 1600 but lifted on 1700, so the click is stopped. The next press
  // begins outside the button and fails too, which leaves the count at the one bid made before.
  press(later + 1000);
  await raise(1700);
  lift();
  press(later + 1300, document.body);
  lift();
  expect(bid).toHaveBeenCalledTimes(1);
  // No bid has come of these, so the hand that goes on still gets one through.
  expect(bids(later + 1600)).toEqual([1700]);
  // The gaps are 370, 370 and 380 ms against a threshold of 375. They are measured from the press
  // before, not from the last bid, so the third press is refused although it comes 740 ms after
  // the bid, and the fourth gets through.
  expect(bids(later + 3000, later + 3370, later + 3740, later + 4120)).toEqual([1700, 1700]);

  const shownAfter = await raise(1800);
  expect(bids(shownAfter + 50, shownAfter + 249)).toEqual([]);
  expect(bids(shownAfter + 249, later + 5000)).toEqual([1800]);
  tell({ kind: 'tendered', ...listed, amount: 1800, isWonByMe: true });
  await expect.poll(texts).toEqual([]);
  await raise(1900);
  // The button was removed and drawn anew in between, but the hand is remembered outside it: 300
  // ms after the last press is still the same hand. The press at 5700 comes 400 ms after this one
  // and counts.
  expect(bids(later + 5300), 'on the next lot').toEqual([]);
  expect(bids(later + 5700)).toEqual([1900]);
  button().focus();
  await userEvent.keyboard('{Enter}');
  expect(bid).toHaveBeenCalledTimes(2);
});

test('whoever is outbid finds the button where it was', async () => {
  // Waits for two animation frames, so that a frame has passed with the new layout before
  // positions are measured.
  const drawn = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
  const { tell } = await show({ takesFreeBids: true, lot: bidding({ isLastBidFromMe: true }) });
  await drawn();
  const button = page.getByRole('button').element();
  const { y } = button.getBoundingClientRect();
  tell(bidding());
  // Reads the element found before the change. Had it been replaced, its text would never turn
  // into the new offer.
  await expect.poll(() => button.textContent).toBe('Bid at €1,600');
  await drawn();
  expect(button.getBoundingClientRect().y).toBe(y);
});

test('the hammer moves no lot that lies below', async () => {
  const { tell } = await show({});
  const { parentElement: place } = document.querySelector('[data-current]')!;
  const before = place!.getBoundingClientRect().height;
  tell({ kind: 'tendered', ...listed, amount: 1500, isWonByMe: false });
  await expect.poll(texts).toEqual([]);
  expect(place!.getBoundingClientRect().height).toBe(before);
});

test('a limit that is too low is told once it stays so: what a lost lead frees comes a moment later', async () => {
  const { tell } = await show({ limit: 0, lot: bidding({ isLastBidFromMe: true }) });
  // Faked after the first render and before the lead is lost, so the one-second delay begins on
  // the fake clock. Until it has run out the bid button stays, but disabled.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  tell(bidding());
  await expect.poll(texts).toEqual(['Bid at €1,600']);
  expect(page.getByRole('button').element()).toHaveProperty('disabled', true);
  vi.advanceTimersByTime(1000);
  await expect.poll(texts).toContain('Raise limit');
});

test('a free bid lies between the last bid and the limit, both included', async () => {
  const { bid } = await show({ takesFreeBids: true, limit: 2000 });
  const field = page.getByPlaceholder('Amount€');
  const said = async (text: string) => {
    await userEvent.fill(field, text);
    await userEvent.keyboard('{Enter}');
    return document.querySelector('[role=status]')!.textContent;
  };
  expect(await said('')).toBe('');
  expect(await said('1499')).toBe('The bid amount should be greater than 1500 €');
  expect(await said('2001')).toBe('Amount exceeding your limit');
  expect(bid).not.toHaveBeenCalled();
  // Spaces and decimals are dropped, so this is sent as 1500, exactly the last bid and still
  // accepted.
  expect(await said('1 500.50')).toBe('');
  expect(await said('2000')).toBe('');
  expect(bid.mock.calls).toEqual([[1500], [2000]]);
});
