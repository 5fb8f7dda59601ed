/*
 * Renders a small form around usePayment and changes the signed-in user under it, to check that
 * the hook follows to the new notifier and still reports to onPaid.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { RegistrationInfo, RegistrationInfoStatusEnum } from '#backend/api/registration';
import { authUserIdProvider } from '#backend/session';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { usePayment } from './use-payment';

const onPaid = vi.fn();

function Form() {
  const { pay } = usePayment({ purchase: { kind: 'deposit', saleId: 3, amount: 100 }, onPaid });
  return (
    <button type="button" onClick={() => void pay({ token: 'card' })}>
      Pay
    </button>
  );
}

test('a form that outlives a sign-out hears what came of the next payment', async () => {
  let user = 1;
  const status = RegistrationInfoStatusEnum.VALID;
  const registration = RegistrationInfo.build({ id: 1, saleId: 3, coverage: 20, currency: 'EUR', status });
  const container = new Container([
    override(authUserIdProvider, () => user),
    // Another device has paid already.
    override(registrationsProvider.future, async () => [registration]),
  ]);
  const screen = await render(
    <ContainerScope container={container}>
      <Form />
    </ContainerScope>,
  );
  // The variable must change before the invalidation, because the overridden provider reads it
  // when it is computed again.
  user = 2;
  container.invalidate(authUserIdProvider);
  await screen.getByText('Pay').click();
  // The click does not wait for the payment, hence the polling. Comparing the whole list of calls
  // also proves that onPaid ran exactly once.
  await expect.poll(() => onPaid.mock.calls).toEqual([[{ kind: 'paid', standing: 1 }]]);
});
