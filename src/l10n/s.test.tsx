/*
 * Shows in a real browser that a mounted component takes on new texts and a new number format
 * together when the device's language changes.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { formatMoney } from './money';
import { loadTexts, useTexts } from './s';

function Price() {
  const s = useTexts();
  return <p>{`${s.currentBid} ${formatMoney(1500)}`}</p>;
}

afterEach(async () => {
  vi.restoreAllMocks();
  // The spoken language belongs to the module and outlives a test, so it is set back.
  await loadTexts(['en']);
});

it('changes texts and amounts at once with the language of the device', async () => {
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(['en']);
  const screen = await render(
    <ContainerScope container={new Container()}>
      <Price />
    </ContainerScope>,
  );
  await expect.element(screen.getByText('Current bid €1,500')).toBeVisible();
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(['pt-BR', 'de-CH']);
  // Replacing the getter notifies nobody, so the event is sent by hand.
  window.dispatchEvent(new Event('languagechange'));
  await expect.element(screen.getByText('Aktuelles Gebot 1.500 €')).toBeVisible();
  expect(document.documentElement.lang).toBe('de');
});
