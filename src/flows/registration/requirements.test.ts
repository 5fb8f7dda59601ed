/*
 * Tables of cases pin down which steps requirementSteps lists and which page nextPage picks from
 * them. Each row gives only the fields that differ from a complete user and an incomplete
 * registration, and the two builders fill in the rest. The first table checks the list of steps,
 * the second the page at three moments without a payment, the third the page once a deposit has
 * been paid. The registrations and users are plain built records, so no provider or network call
 * takes part.
 */
import { expect, test } from 'vitest';
import { RegistrationInfo, RegistrationInfoStatusEnum as Status } from '#backend/api/registration';
import { DozUser, DozUserIdCheckStatusEnum as IdCheck } from '#backend/api/user';
import { nextPage, requirementSteps } from './requirements';

/**
 * Passes each check made on the user: the phone is confirmed, the four address fields are
 * non-empty and the identity is VALID. A step that shows up in a result therefore comes from the
 * registration or from a field that the row overrides.
 */
const complete = {
  phoneConfirmed: true,
  address: '18, rue des Lilas',
  zipCode: '75011',
  city: 'Paris',
  country: '75',
  idCheckStatus: IdCheck.VALID,
};
const userOf = (user: object) => DozUser.build({ ...complete, ...user });
/**
 * Leaves remainingRequirements out, which is not the same as false: unless a row adds it, the
 * house has said nothing about a card or an identity check.
 */
const registrationOf = (registration: object) =>
  RegistrationInfo.build({
    id: 1,
    saleId: 1,
    coverage: 20,
    currency: 'EUR',
    status: Status.INCOMPLETE,
    ...registration,
  });

/**
 * The start date 1 is long past, so the deposit counts as due. Rows that need one still ahead use
 * 9e9 instead.
 */
const deposit = { deposit: 1500, depositStartDate: 1 };
const open = { remainingRequirements: { paymentCard: true, kycPerso: true } };
/**
 * An explicit false for kycPerso settles the identity whatever idCheckStatus says, which is why
 * the REFUSED check below still yields no step.
 */
const met = { remainingRequirements: { paymentCard: false, kycPerso: false } };

// Each row holds the title, the registration's changes, the user's changes and the expected steps.
// In the second row the empty city alone brings in postalAddress, and the due deposit keeps
// creditCard out although paymentCard is true.
test.each([
  ['nothing', met, {}, []],
  [
    'all in order',
    { ...open, ...deposit },
    { phoneConfirmed: false, city: '', idCheckStatus: IdCheck.INVALID },
    ['phone', 'postalAddress', 'deposit', 'identity'],
  ],
  [
    'a card where no deposit is due yet',
    { ...open, deposit: 1500, depositStartDate: 9e9 },
    {},
    ['creditCard'],
  ],
  ['a deposit at once where its date is missing', { ...open, deposit: 1500 }, {}, ['deposit']],
  [
    'no deposit before it can be paid',
    { ...open, deposit: 1500, status: Status.PRE_REGISTERED },
    {},
    ['creditCard'],
  ],
  ['what the house doesn’t mention', {}, { idCheckStatus: IdCheck.PENDING }, ['creditCard', 'identity']],
  ['nothing while it awaits approval', { status: Status.PENDING }, {}, []],
  ['no deposit a second time while it does', { status: Status.PENDING, deposit: 1500 }, {}, []],
  ['a deposit whose date has come all the same', { status: Status.PENDING, ...deposit }, {}, ['deposit']],
  ['no card once the house has admitted the user', { status: Status.VALID }, {}, []],
  ['nor then a card or a deposit that it still names', { ...open, ...deposit, status: Status.VALID }, {}, []],
  [
    'no card until the deposit can be paid',
    { status: Status.PRE_REGISTERED, deposit: 1500, depositStartDate: 9e9 },
    {},
    [],
  ],
  ['an identity that the house wants no more', met, { idCheckStatus: IdCheck.REFUSED }, []],
  ['nothing once refused', { ...open, ...deposit, status: Status.REFUSED }, {}, []],
])('a registration lacks %s', (_, registration, user, steps) => {
  // The order counts here, since toEqual compares arrays position by position.
  expect(requirementSteps(registrationOf(registration), userOf(user))).toEqual(steps);
});

const unidentified = { phoneConfirmed: false, idCheckStatus: IdCheck.INVALID };
/**
 * Says nothing of kycPerso, unlike met, so the identity still hangs on the user's idCheckStatus.
 */
const noCard = { remainingRequirements: { paymentCard: false } };

// For the incomplete address, phone comes first and gives account; after the account steps phone
// and identity count as seen to, which leaves postalAddress; while reloading, phone leads again.
test.each([
  // At first, after the steps of the account, and while the registrations reload.
  ['nothing is missing', met, {}, ['outcome', 'outcome', 'loader']],
  ['the account is incomplete', noCard, unidentified, ['account', 'outcome', 'account']],
  ['so is the address', noCard, { ...unidentified, city: '' }, ['account', 'postalAddress', 'account']],
  [
    'the identity is being checked',
    noCard,
    { idCheckStatus: IdCheck.PENDING },
    ['outcome', 'outcome', 'loader'],
  ],
  ['the house says nothing of a card', {}, {}, ['creditCard', 'outcome', 'creditCard']],
  ['the house asks for a card', open, {}, ['creditCard', 'creditCard', 'creditCard']],
  ['the user is admitted', { status: Status.VALID }, unidentified, ['outcome', 'outcome', 'outcome']],
  [
    'a deposit has become due',
    { status: Status.PRE_REGISTERED, ...deposit },
    {},
    ['deposit', 'deposit', 'deposit'],
  ],
])('a registration goes on to its page when %s', (_, registration, user, pages) => {
  const first = { isAfterAccountSteps: false, isReloading: false, depositPaidAt: undefined };
  // Only one flag is raised at a time, so a difference between two pages in a row can be traced to
  // that flag.
  const times = [first, { ...first, isAfterAccountSteps: true }, { ...first, isReloading: true }];
  const [info, record] = [registrationOf(registration), userOf(user)];
  expect(times.map((time) => nextPage(info, record, time))).toEqual(pages);
});

// The deposit stays among the missing steps here, as the house still names it, except for REFUSED,
// which empties the list. Missing account steps still come before the wait for the payment.
test.each([
  // Just paid, and a minute ago.
  ['awaits approval', { status: Status.PENDING }, {}, ['outcome', 'outcome']],
  ['has yet to see it', { status: Status.WAITING_PAYMENT }, {}, ['deposit', 'outcome']],
  ['has refused the user', { status: Status.REFUSED }, {}, ['outcome', 'outcome']],
  ['wants to know who paid', {}, unidentified, ['account', 'account']],
])('who has paid a deposit is not asked again when the house names it and %s', (_, changes, user, pages) => {
  const [info, record] = [registrationOf({ ...deposit, ...changes }), userOf(user)];
  // The two payments lie on either side of the 30,000 ms of patience: 0 still gives deposit under
  // WAITING_PAYMENT, 60,000 gives outcome. With isReloading true throughout, the rows also show
  // that these cases are settled before the loader is considered.
  const times = [0, 60_000].map((ago) => ({
    isAfterAccountSteps: false,
    isReloading: true,
    depositPaidAt: Date.now() - ago,
  }));
  expect(times.map((time) => nextPage(info, record, time))).toEqual(pages);
});
