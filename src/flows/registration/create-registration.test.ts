import { expect, test } from 'vitest';
import { SaleContext } from '#domain/sale-context';
import { saleProvider } from '#stores/catalogue/sale';
import { updateUserProvider } from '#stores/user/user';
import { password } from '../../../house/seed/people';
import { startApp } from '../../../tests/start-app';
import { createRegistration } from './create-registration';

test('what the house has counts, not the answer that was lost; a 201 is none', async () => {
  const { app, house } = await startApp();
  await app.read(updateUserProvider).signInThenUpdateUser('buyer@example.test', password);
  const sale = SaleContext.fromDozSale((await app.read(saleProvider(103).future))!);
  const answer = { match: 'POST /dozVesko/registrations/{id}', times: 1 };
  for (const spoiled of [{ status: 400 }, { status: 503 }, { status: 201, after: true }]) {
    house.rules.set([{ ...answer, ...spoiled }]);
    await expect(createRegistration(app, sale)).rejects.toThrow();
  }
  house.rules.set([{ ...answer, after: true, cut: true }]);
  await expect(createRegistration(app, sale)).resolves.toMatchObject({ saleId: 103 });
});
