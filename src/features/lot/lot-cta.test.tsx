/*
 * Mounts the bar under a lot in a browser page and compares the labels of its buttons, in order,
 * with what each situation should offer. A situation lists only how it differs from the default: a
 * signed-in user without registration or order, looking at a live lot two days ahead. buttonsFor
 * turns it into provider overrides and a lot, renders them and hands back a function that reads
 * the buttons anew on each call. The tests poll that function, as the bar may still change after
 * it is first drawn.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import {
  DozLot,
  DozLotSaleStatusEnum as Status,
  DozLotTransportSizeEnum as TransportSize,
  DozLotSaleTypeEnum as Type,
} from '#backend/api/lot';
import { RegistrationInfoStatusEnum as Registration, RegistrationInfo } from '#backend/api/registration';
import { DozSaleInfoTypeEnum } from '#backend/api/sale';
import { hashedIdProvider, isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { navigatorProvider } from '#navigation/react';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { type AmountValidationState, autobidAmountValidationProvider } from '#stores/bidding/autobid-amount';
import { registrationsProvider } from '#stores/bidding/registrations';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { UserBidsData } from '#stores/bidding/user-bids-data';
import { LayerStack } from '#theme/layers/layer-stack';
import { LotCta } from './lot-cta';

// Runs after a failed test too, so the faked clock of the last test can't leak into another.
afterEach(() => void vi.useRealTimers());

/**
 * Unix time in whole seconds, the unit LotCta expects of a lot's date. Two days ahead is now +
 * 172,800.
 */
const inDays = (days: number) => Math.floor(Date.now() / 1000) + days * 86_400;
const data = <T,>(value: T) => ({ kind: 'data', value, isLoading: false }) as const;
const me = 'my hash';

interface Case {
  lot?: Partial<Parameters<typeof DozLot.build>[0]>;
  registration?: Registration;
  order?: AmountValidationState;
  isGuest?: boolean;
  areBidsKnown?: boolean;
}

async function buttonsFor(given: Case) {
  const { lot, registration, order = { kind: 'notInitialize' }, isGuest, areBidsKnown = true } = given;
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(isAuthenticatedProvider, () => !isGuest),
    override(hashedIdProvider, () => (isGuest ? undefined : me)),
    override(userDetailsProvider, () => data(undefined)),
    override(userBidsNotifierProvider, () => (areBidsKnown ? data(UserBidsData.zero) : { kind: 'loading' })),
    override(registrationsProvider, () =>
      data(
        registration
          ? [
              RegistrationInfo.build({
                id: 1,
                saleId: 3,
                coverage: 20,
                currency: 'EUR',
                status: registration,
                remainingLimit: 5000,
                depositStartDate: registration === Registration.PRE_REGISTERED ? inDays(1) : undefined,
              }),
            ]
          : [],
      ),
    ),
    override(autobidAmountValidationProvider, () => order),
  ]);
  // The order of the spreads counts: lot replaces the defaults, then saleInfo is merged field by
  // field, so a case that names one field of it keeps the rest. A date given for the lot leaves
  // saleInfo.date two days ahead.
  const built = DozLot.build({
    auctioneerId: 1,
    id: 7,
    saleId: 3,
    slug: 'chair',
    saleStatus: Status.CREATED,
    saleType: Type.LIVE,
    transportSize: TransportSize.S,
    date: inDays(2),
    ...lot,
    saleInfo: { saleId: 3, date: inDays(2), type: DozSaleInfoTypeEnum.LIVE, ...lot?.saleInfo },
  });
  void container.read(navigatorProvider).push(
    <div data-testid="bar">
      <LotCta lot={built} />
    </div>,
  );
  const screen = await render(
    <ContainerScope container={container}>
      <LayerStack />
    </ContainerScope>,
  );
  const bar = screen.getByTestId('bar');
  // The reader below looks the bar's element up, so it must be in the page first; from then on an
  // empty list means that nothing is offered.
  await expect.element(bar).toBeInTheDocument();
  return () => [...bar.element().querySelectorAll('button')].map((button) => button.textContent);
}

/**
 * Inside buttonsFor the same name stands for the validation state of an order, not for this label.
 */
const order = 'Place an automatic bid';
const amounts = { amount: 1500, idLot: 7 };

// The lists are compared whole, so an extra button or a changed order fails a case. Text outside
// buttons doesn't count: a placed order also shows its amount, yet 'Edit' alone is expected.
test.each<[string, Case, string[]]>([
  ['a guest', { isGuest: true }, ['Register', order]],
  ['an account that lacks something', {}, ['Register', order]],
  ['a registered buyer', { registration: Registration.VALID }, ['Limit €5,000', order]],
  [
    'a registered buyer whose orders are not known yet',
    { registration: Registration.VALID, areBidsKnown: false },
    ['Limit €5,000'],
  ],
  ['a deposit that is due', { registration: Registration.WAITING_PAYMENT }, ['Finalize']],
  ['a card that is missing', { registration: Registration.INCOMPLETE }, ['Finalize']],
  ['a registration under review', { registration: Registration.PENDING }, []],
  ['a deposit to come', { registration: Registration.PRE_REGISTERED }, []],
  ['a refused buyer', { registration: Registration.REFUSED }, []],
  ['a private buyer among professionals', { lot: { forProsOnly: true } }, ['Register']],
  ['an amount being typed', { order: { kind: 'initializing', ...amounts } }, ['Register']],
  ['an amount being confirmed', { order: { kind: 'confirmation', ...amounts } }, []],
  ['an order on its way', { order: { kind: 'loading', ...amounts } }, []],
  ['an order that is placed', { order: { kind: 'register', ...amounts } }, ['Edit']],
  ['a timed lot', { lot: { saleType: Type.ONLINE } }, ['Register']],
  ['a sale under way', { lot: { saleStatus: Status.IN_PROGRESS } }, ['Join the sale']],
  ['a closed lot', { lot: { saleStatus: Status.CLOSED } }, []],
  [
    'its winner',
    { lot: { saleStatus: Status.CLOSED, tenderingAmount: 90, currentWinner: me } },
    ['Organize your delivery'],
  ],
])('the bar under a lot offers what fits %s', async (_, given, expected) => {
  const buttons = await buttonsFor(given);
  await expect.poll(buttons).toEqual(expected);
});

test('a page left open turns to the sale three seconds after it should have begun', async () => {
  // Only timeouts and the date are faked. With shouldAdvanceTime the fake clock also moves along
  // with the real one, so short timeouts during rendering still fire.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true });
  const date = Math.floor(Date.now() / 1000) + 60;
  const buttons = await buttonsFor({ isGuest: true, lot: { date } });
  await expect.poll(buttons).toEqual(['Register', order]);
  // The start is at most 60 seconds ahead, as rounding down can only bring it nearer. Three
  // seconds more make 63, so 64 goes past the turn.
  vi.advanceTimersByTime(64_000);
  await expect.poll(buttons).toEqual(['Join the sale']);
});
