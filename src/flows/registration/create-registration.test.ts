/*
 * Runs createRegistration against a test house whose answers are spoiled one at a time, while its
 * list of registrations lags behind.
 */
import { expect, test } from 'vitest';
import { SaleContext } from '#domain/sale-context';
import { saleProvider } from '#stores/catalogue/sale';
import { updateUserProvider } from '#stores/user/user';
import { password } from '../../../house/seed/people';
import { startApp } from '../../../tests/start-app';
import { createRegistration } from './create-registration';

test('what the house has counts, not a lost answer or a list that lags behind; a 201 is none', async () => {
  const { app, house } = await startApp();
  await app.read(updateUserProvider).signInThenUpdateUser('buyer@example.test', password);
  const sale = SaleContext.fromDozSale((await app.read(saleProvider(103).future))!);
  const answer = { match: 'POST /dozVesko/registrations/{id}', times: 1 };
  const list = { match: 'GET /dozVesko/registrations', behind: 1000 };
  const attempt = (spoiled: object) => {
    house.rules.set([{ ...answer, ...spoiled }, list]);
    return createRegistration(app, sale);
  };
  // The attempts share one house, so their order matters: a registration already in the list could
  // turn an unclear failure into a success.
  await expect(attempt({ status: 400 })).rejects.toThrow();
  await expect(attempt({ status: 503 })).rejects.toThrow();
  await expect(attempt({ after: true, cut: true })).resolves.toMatchObject({ saleId: 103 });
  // The attempt before has left a registration for sale 103, yet this one rejects, because the
  // status is checked before the list is read.
  await expect(attempt({ after: true, status: 201 })).rejects.toThrow();
});
