/*
 * Tests the checks on a typed automatic bid, and then the path of one order from typing to the
 * house. The checks are pure: a table gives a state, the rules and the first error expected. The
 * last test runs the app against a simulated house, where the state goes from entering through
 * confirmation and loading to register. It holds back the house's answers so that a second tap, a
 * reset and the socket get in between.
 */
import { expect, test } from 'vitest';
import { firstScreenDrawn } from '#platform/first-screen';
import { nextAmount } from '../../../house/world/sale';
import { gate } from '../../../tests/gate';
import { startApp } from '../../../tests/start-app';
import { type AmountRules, AmountValidationState, autobidAmountValidationProvider } from './autobid-amount';
import { isOnlineSocketConnectedProvider } from './online-lot';
import { userBidForLotProvider, userBidsNotifierProvider } from './user-bids';

const typed = (amount: number) => ({ kind: 'initializing', amount, idLot: 7 }) as const;
const change = (amount: number, newAmount?: number) =>
  ({ kind: 'register', amount, newAmount, idLot: 7 }) as const;
/**
 * No bound is given, so isError takes the user's own order for it: a change from 800 to 1500 asks
 * for only 700 of the limit.
 */
const live = (remainingLimit?: number): AmountRules => ({
  checkMultipleOf10: true,
  minAmount: 1,
  remainingLimit,
});
/**
 * Here bound is explicit and 0 unless told, so an order of 800 doesn't count: 1500 is over a limit
 * of 1000. With 360 bound, 700 asks for 340, which fits in 350.
 */
const online = (remainingLimit?: number, bound = 0): AmountRules => ({
  checkMultipleOf10: false,
  minAmount: 120,
  remainingLimit,
  bound,
});

test.each<[string, AmountValidationState, AmountRules, string | undefined]>([
  ['an odd amount for a live sale', typed(1505), live(), 'invalidIncrement'],
  ['which counts before the limit', typed(5), live(3), 'invalidIncrement'],
  ['nothing', typed(0), live(), 'underMinAmount'],
  ['a whole amount', typed(1500), live(), undefined],
  ['less than the next bid, which counts before the limit', typed(110), online(100), 'underMinAmount'],
  ['an odd amount for a timed sale', typed(125), online(), undefined],
  ['exactly the next bid, for all that is left', typed(120), online(120), undefined],
  ['more than the limit', typed(1500), live(1000), 'overCoverage'],
  ['anything once nothing is left', typed(10), live(0), 'overCoverage'],
  ['a change, of which only the increase counts', change(800, 1500), live(1000), undefined],
  ['a lower amount', change(800, 500), live(0), undefined],
  ['an order placed anew after being outbid', change(800, 1500), online(1000), 'overCoverage'],
  ['an order above the price that binds already', change(100, 700), online(350, 360), undefined],
])('an automatic bid is checked: %s', (_, state, rules, error) => {
  expect(AmountValidationState.isError(state, rules)).toBe(error);
  expect(AmountValidationState.isValid(state, rules)).toBe(error === undefined);
});

test('without an amount nothing is valid, and nothing wrong', () => {
  for (const state of [{ kind: 'notInitialize' } as const, change(800)]) {
    expect(AmountValidationState.isError(state, live())).toBeUndefined();
    expect(AmountValidationState.isValid(state, live())).toBe(false);
  }
});

test('the amount that was confirmed is sent, whatever is typed, told or tapped meanwhile', async () => {
  firstScreenDrawn();
  const { app, house } = await startApp('buyer@example.test');
  await expect.poll(() => app.read(userBidsNotifierProvider).kind).toBe('data');
  const lot = house.sales.get(201).lots[39]!;
  const key = { lotId: lot.id, saleId: 201, saleType: 'online' } as const;
  const state = () => app.read(autobidAmountValidationProvider(key));
  const notifier = app.read(autobidAmountValidationProvider(key).notifier);
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  // Well above the price at which the user will lead, so that the bid and the order can be told
  // apart below.
  const amount = nextAmount(lot) + 100;

  notifier.updateAmount('9');
  notifier.updateAmount('');
  expect(state()).toEqual({ kind: 'notInitialize' });
  expect(await notifier.deleteAutoBid()).toBe(false);
  expect(house.log.read({ match: '/delete' })).toEqual([]);
  notifier.updateAmount(String(amount));
  notifier.confirmationNumberState();
  notifier.updateAmount('1');
  expect(state()).toMatchObject({ kind: 'confirmation', amount });

  const answers = gate();
  house.rules.add({ match: 'POST /autobids', until: answers.opened, after: true });
  // The list of orders waits too, or it could tell the full amount before the answer does.
  house.rules.add({ match: 'GET /dozVesko/absentee-bids', until: answers.opened });
  const sent = notifier.addAutobid();
  // The first call has set the state to loading before its first await, so the second finds
  // nothing to confirm.
  expect(await notifier.addAutobid()).toBe(false);
  // The socket tells that the user leads, at a lower price, before the answer is there.
  await expect.poll(() => app.read(userBidForLotProvider(lot.id))).toBeLessThan(amount);
  notifier.resetState();
  expect(state()).toMatchObject({ kind: 'loading', amount });
  answers.open();
  expect(await sent).toBe(true);
  expect(lot.orders.get(house.people.byEmail('buyer@example.test')!.id)?.amount).toBe(amount);
  expect(house.log.read({ match: 'POST /autobids' })).toHaveLength(1);
  expect(state()).toEqual({ kind: 'register', amount, newAmount: undefined, idLot: lot.id });

  expect(await notifier.deleteAutoBid()).toBe(true);
  // A held amount of at least 1 is what makes the state register: the order is gone, but the bid
  // by which the user leads still counts.
  notifier.updateAmount('5000');
  expect(state()).toMatchObject({ kind: 'register', newAmount: 5000 });
});
