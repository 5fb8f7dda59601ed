/*
 * Renders the registration button and the sale card in a browser against a container whose
 * session, registrations and doors are replaced. Each fake door writes its name to a list, so the
 * tests can check which way a tap leads without opening a real dialog. The first test walks a
 * table of user and registration states; the second follows taps on two cards.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { RegistrationInfo, RegistrationInfoStatusEnum } from '#backend/api/registration';
import { DozSaleCard, DozSaleCardStatusEnum, DozSaleCardTypeEnum } from '#backend/api/sale';
import { DozUser, DozUserIdCheckStatusEnum } from '#backend/api/user';
import { isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { doorsProvider } from '#domain/doors';
import { SaleContext } from '#domain/sale-context';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { visitedSalesNotifierProvider } from '#stores/catalogue/visited-sales';
import { SaleCard } from './sale-card';
import { SaleRegistrationCta } from './sale-registration-cta';

/**
 * In seconds, the unit of the sale and deposit dates below.
 */
const now = Math.floor(Date.now() / 1000);

/**
 * By default a live sale with id 3 that starts in a day. Fields passed in win, so date: now - 60
 * makes it one that began a minute ago.
 */
const sale = (fields: Partial<Parameters<typeof DozSaleCard.build>[0]> = {}) =>
  SaleContext.fromSaleCard(
    DozSaleCard.build({
      saleId: 3,
      title: 'Asian art',
      date: now + 86_400,
      type: DozSaleCardTypeEnum.LIVE,
      status: DozSaleCardStatusEnum.CREATED,
      ...fields,
    }),
  );

/**
 * An account with no step left to complete; the tests derive the incomplete one from it by
 * changing a single field.
 */
const complete = DozUser.build({
  firstName: 'Ada',
  lastName: 'Verlant',
  birthDate: '1980-01-01',
  address: 'here',
  phone: '+33145550111',
  phoneConfirmed: true,
  idCheckStatus: DozUserIdCheckStatusEnum.VALID,
  creditCards: [{ id: 1, alias: 'a', date: '2099-01-01' }],
});

/**
 * One starting situation. No user means a guest, and no status means no registration; the last two
 * fields then have no effect.
 */
interface Given {
  user?: DozUser;
  status?: RegistrationInfoStatusEnum;
  remainingLimit?: number;
  depositStartDate?: number;
}

function containerFor({ user, status, ...rest }: Given) {
  const opened: string[] = [];
  // Logs when the door is called and resolves to undefined, which SaleCard takes as a sign-in that
  // did not succeed.
  const door = (name: string) => async (): Promise<never> => {
    opened.push(name);
    return undefined as never;
  };
  // Uses saleId 3 to match the default sale. The rest fields land on the registration, so
  // remainingLimit and depositStartDate come from the case.
  const registrations = status
    ? [RegistrationInfo.build({ id: 1, saleId: 3, coverage: 0, currency: 'EUR', status, ...rest })]
    : [];
  const data = <T,>(value: T) => ({ kind: 'data', value, isLoading: false }) as const;
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(isAuthenticatedProvider, () => user !== undefined),
    override(userDetailsProvider, () => data(user)),
    override(userDetailsProvider.future, async () => user),
    override(registrationsProvider, () => data(registrations)),
    override(doorsProvider, () => ({
      // An entry is a loader that resolves to the door, so loading it leaves the list empty and
      // only a call adds a name.
      signIn: async () => door('steps'),
      registerForSale: async () => door('dialog'),
      raiseLimit: async () => door('limit'),
    })),
  ]);
  return { container, opened };
}

test('the button leads to the next step towards bidding', async () => {
  const { INCOMPLETE, WAITING_PAYMENT, VALID, PENDING, REFUSED } = RegistrationInfoStatusEnum;
  // An unconfirmed phone is enough to send the user to the steps instead of the dialog.
  const half = complete.rebuild({ phoneConfirmed: false });
  // Pairs a situation with the button's text and the door it opens, or 'nothing' when no button
  // renders. A limit of 2000 reads 'Limit €2,000', while -1 falls below zero and reads as
  // insufficient; a deposit start an hour ahead hides the button.
  const cases: [Given, string][] = [
    [{}, 'Register: steps'],
    [{ user: half }, 'Register: steps'],
    [{ user: complete }, 'Register: dialog'],
    [{ user: half, status: INCOMPLETE }, 'Finalize: steps'],
    // Nothing is missing in the account: only the dialog can say what the sale wants.
    [{ user: complete, status: INCOMPLETE }, 'Finalize: dialog'],
    [{ user: complete, status: WAITING_PAYMENT }, 'Finalize: dialog'],
    [{ user: complete, status: VALID, remainingLimit: 2000 }, 'Limit €2,000: limit'],
    [{ user: complete, status: VALID, remainingLimit: -1 }, 'Insufficient limit: limit'],
    [{ user: complete, status: VALID, remainingLimit: 1, depositStartDate: now + 3600 }, 'nothing'],
    [{ user: complete, status: VALID }, 'nothing'],
    [{ user: complete, status: PENDING }, 'nothing'],
    [{ user: complete, status: REFUSED }, 'nothing'],
  ];
  const found: string[] = [];
  for (const [given] of cases) {
    // A new container for each case keeps registrations and logged doors from leaking into the
    // next.
    const { container, opened } = containerFor(given);
    const screen = await render(
      <ContainerScope container={container}>
        <SaleRegistrationCta sale={sale()} origin="sale" />
      </ContainerScope>,
    );
    const button = screen.container.querySelector('button');
    button?.click();
    // The door is reached asynchronously after the click, so the test polls until one name is
    // logged.
    if (button) await expect.poll(() => opened).toHaveLength(1);
    found.push(button ? `${button.textContent}: ${opened}` : 'nothing');
    await screen.unmount();
  }
  // Comparing the full lists at once shows every mismatch in a single failure.
  expect(found).toEqual(cases.map(([, expected]) => expected));
});

test('a guest signs in before entering a live room; other sales are marked as visited', async () => {
  const { container, opened } = containerFor({});
  const onTap = vi.fn();
  const props = { onTap, displayRegistrationCta: true };
  const screen = await render(
    <ContainerScope container={container}>
      <SaleCard {...props} sale={sale({ title: 'Room', date: now - 60 })} />
      <SaleCard {...props} sale={sale({ saleId: 4 })} />
    </ContainerScope>,
  );
  // Clicks near the corner of the card, because its centre could hit the registration button
  // nested inside.
  await screen.getByRole('button', { name: 'ROOM' }).click({ position: { x: 5, y: 5 } });
  // The guest was sent to sign in, and as that did not succeed the room stayed shut.
  expect([opened, onTap.mock.calls.length]).toEqual([['steps'], 0]);
  await screen.getByRole('button', { name: 'ASIAN ART' }).click({ position: { x: 5, y: 5 } });
  expect(onTap).toHaveBeenCalledTimes(1);
  // Only the second sale is recorded; the live one returned before the visit could be added.
  expect(Object.keys(container.read(visitedSalesNotifierProvider))).toEqual(['4']);
});
