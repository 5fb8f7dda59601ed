import { expect, onTestFinished, test, vi } from 'vitest';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { startApp } from '../../../tests/start-app';
import { paymentFor } from './payment-flow';

test('a limit that an outbid lot has freed is no sign of a payment, and who comes later hears of it too', async () => {
  const { setTimeout } = globalThis;
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0) =>
    setTimeout(callback, wait === 3000 ? 20 : wait)) as typeof setTimeout);
  const screen = { colorDepth: 24, height: 844, width: 390 };
  vi.stubGlobal('window', { location: { origin: 'http://localhost' }, screen });
  vi.stubGlobal('navigator', { language: 'en-GB' });
  const { app, house } = await startApp('buyer@example.test');
  onTestFinished(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  const purchase = { kind: 'raise', saleId: 201, amount: 100 } as const;
  const { remainingLimit: before = 0 } = (await app.read(getSaleRegistrationProvider(201).future))!;
  const token = house.people.byEmail('buyer@example.test')!.cards[0]!.alias;
  house.rules.add({ match: 'POST /coverage', times: 1, after: true, cut: true });
  const payment = app.read(paymentFor(purchase).notifier);
  const paid = payment.pay(purchase, { token, cvv: '500' });
  await expect.poll(() => payment.state).toBe('unknown');

  house.timed.outbid(house.sales.lot(201022), 9001, 100);
  const reads = () => house.log.read({ match: 'GET /dozVesko/registrations' }).length;
  const count = reads();
  await expect.poll(reads).toBeGreaterThan(count + 2);
  expect(payment.state).toBe('unknown');
  const later = payment.resume(purchase);

  house.clock.set({ speed: 1000 });
  house.payments.decide(house.payments.books()[0]!.id, true);
  const outcome = { standing: before + 60 + 500 };
  expect(await Promise.all([paid, later])).toEqual([outcome, outcome]);
});
