/*
 * Renders the notice in a browser, first as unknown and then as overdue, and checks when the retry
 * button and its warning show.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { PaymentUnderWay } from './payment-notice';

test('a payment can be tried again only once its outcome is overdue, and with a warning', async () => {
  const notice = (progress: 'unknown' | 'overdue') => (
    <ContainerScope container={new Container()}>
      <PaymentUnderWay progress={progress} purpose={{ kind: 'raise', saleId: 3 }} tryAgain={() => {}} />
    </ContainerScope>
  );
  const screen = await render(notice('unknown'));
  // Looked up anew at each use, so it also finds the button that the rerender brings.
  const button = screen.getByRole('button', { name: 'Try again' });
  await expect.element(screen.getByText('We don’t know yet')).toBeVisible();
  // Doesn't wait, so the text above must be visible first.
  expect(button.query()).toBeNull();
  await screen.rerender(notice('overdue'));
  await expect.element(button).toBeVisible();
  await expect.element(screen.getByText('you may be charged twice')).toBeVisible();
});
