import { type RegistrationInfo, RegistrationInfoStatusEnum } from '#backend/api/registration';
import type { DozUser } from '#backend/api/user';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import type { SaleContext } from '#domain/sale-context';
import { UserExtension } from '#domain/user';
import { appLifeCycleProvider } from '#services/life-cycle';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { type AsyncValue, asyncProvider, dataOf } from '#state/async';
import { derivedFamily } from '#state/derived';
import type { Ref } from '#state/provider';

/** Whether the user may bid in a sale, and if not, what is missing. */
export type SaleRegistrationState =
  /** Nobody is signed in, and registration is open. */
  | { readonly kind: 'notAuthenticated' }
  /** Without a registration, and the account lacks something that registering takes. */
  | { readonly kind: 'incompleteAccount' }
  | { readonly kind: 'waitingPayment' }
  | { readonly kind: 'missingInformations' }
  | { readonly kind: 'canRegister' }
  /** The deposit can be paid from that date on. */
  | { readonly kind: 'alreadyPreRegistered'; readonly finalizeStartDate: Date }
  /** The user may bid; up to the amount when the limit is active. */
  | {
      readonly kind: 'alreadyRegistered';
      readonly coverageAmount: number;
      readonly isCoverageActive: boolean;
    }
  | { readonly kind: 'awaitingVerification' }
  /** Too late to register. */
  | { readonly kind: 'closed' }
  /** Also for catalogues, which take no registration. */
  | { readonly kind: 'ended' }
  | { readonly kind: 'rejected' };

const dateOf = (seconds: number) => new Date(seconds * 1000);

/**
 * The user's registrations for all sales. Whoever changes one invalidates this; `future` then tells whether the
 * reload worked. The others go on with what was loaded last.
 */
export const registrationsProvider = asyncProvider<readonly RegistrationInfo[]>(
  async (ref) => {
    const isSignedIn = ref.watch(isAuthenticatedProvider);
    const apis = ref.watch(authenticatedApisProvider);
    if (!isSignedIn) return [];
    try {
      const { data } = await (await apis.registrationApi).listRegistrationsInfos();
      // Whom the house has identified it can have admitted too.
      ref.listen(userDetailsProvider, (user, former) => {
        const known = former && dataOf(former);
        if (known && dataOf(user)?.idCheckStatus !== known.idCheckStatus) ref.invalidateSelf();
      });
      const loadedAt = new Date();
      ref.read(appLifeCycleProvider).take('registrations', {
        loadedAt: () => loadedAt,
        resume: () => ref.invalidate(registrationsProvider),
      });
      return data?.registrationsInfos ?? [];
    } catch (error) {
      void ref.read(errorMonitoringServiceProvider).captureException(error);
      throw error;
    }
  },
  // Until they are there, whoever is registered is offered to register: no failure may last.
  { keepAlive: true, owner: authUserIdProvider, retryAfter: () => true },
);

function registrationOf(ref: Ref, saleId: number): AsyncValue<RegistrationInfo | undefined> {
  const all = ref.watch(registrationsProvider);
  if (all.kind === 'loading') return all;
  // Without any answer yet the user counts as not registered.
  const value = all.value?.find((registration) => registration.saleId === saleId);
  return { kind: 'data', value, isLoading: all.isLoading };
}

export const getSaleRegistrationProvider = derivedFamily(registrationOf, { keepAlive: true });

const registrationFlag = (isSet: (registration: RegistrationInfo) => boolean) =>
  derivedFamily<number, boolean>(
    (ref, saleId) => {
      const registration = registrationOf(ref, saleId);
      if (registration.kind !== 'data') return registration as AsyncValue<boolean>;
      return { ...registration, value: registration.value !== undefined && isSet(registration.value) };
    },
    { keepAlive: true },
  );

const isValid = ({ status }: RegistrationInfo) => status === RegistrationInfoStatusEnum.VALID;

export const RegistrationExtension = {
  isAfterDepositStartDate: ({ depositStartDate }: RegistrationInfo) =>
    depositStartDate !== undefined && depositStartDate * 1000 < Date.now(),
  /** The house has what it wants of the user for now, unless it names something more. */
  asksNothing: ({ status }: RegistrationInfo) =>
    ['VALID', 'PENDING', 'PRE_REGISTERED'].includes(status?.name ?? ''),
  /** Whom it has admitted lacks no card, even if it says so beside that. Undefined where it doesn't mention one. */
  lacksCard: (registration: RegistrationInfo) =>
    isValid(registration) ? false : registration.remainingRequirements?.paymentCard,
  /** A deposit without a date is due at once, or nobody could ever pay it, but not a second time. */
  isDepositRequired: (registration: RegistrationInfo) =>
    !isValid(registration) &&
    (registration.deposit ?? 0) > 0 &&
    (registration.depositStartDate === undefined
      ? !RegistrationExtension.asksNothing(registration)
      : RegistrationExtension.isAfterDepositStartDate(registration)),
};

export const isRegistrationValidProvider = registrationFlag(isValid);
export const isDepositRequiredProvider = registrationFlag(RegistrationExtension.isDepositRequired);

const isClosedFor = ({ type, registrationMaxDate }: SaleContext) =>
  type !== 'endless' && registrationMaxDate !== undefined && registrationMaxDate * 1000 < Date.now();

function stateOf(registration: RegistrationInfo): SaleRegistrationState {
  const { depositStartDate, remainingLimit, status } = registration;
  switch (status?.name) {
    case 'REFUSED':
      return { kind: 'rejected' };
    case 'VALID':
      return {
        kind: 'alreadyRegistered',
        coverageAmount: remainingLimit ?? 0,
        isCoverageActive: remainingLimit !== undefined,
      };
    case 'WAITING_PAYMENT':
      return { kind: 'waitingPayment' };
    case 'INCOMPLETE':
      return { kind: 'missingInformations' };
    case 'PRE_REGISTERED':
      if (depositStartDate === undefined) break;
      return { kind: 'alreadyPreRegistered', finalizeStartDate: dateOf(depositStartDate) };
  }
  return { kind: 'awaitingVerification' };
}

const hasVibStatus = (user: DozUser, { auctioneerCard, id }: SaleContext) => {
  const invitedBy = UserExtension.vibAuctioneers(user);
  return [id, auctioneerCard?.link.auctioneerId].some((one) => one !== undefined && invitedBy.has(one));
};

const isComplete = (user: DozUser) =>
  Boolean(user.birthDate && user.address && user.phoneConfirmed && user.creditCards?.length) &&
  user.idCheckStatus?.name === 'VALID';

function derive(ref: Ref, sale: SaleContext): AsyncValue<SaleRegistrationState> {
  const settled = (value: SaleRegistrationState, isLoading = false) =>
    ({ kind: 'data', value, isLoading }) as const;
  if (sale.isClosed || sale.type === 'catalog') return settled({ kind: 'ended' });
  const isClosed = isClosedFor(sale);
  if (!ref.watch(isAuthenticatedProvider)) return settled({ kind: isClosed ? 'closed' : 'notAuthenticated' });

  const registration = registrationOf(ref, sale.id);
  if (registration.kind !== 'data') return registration as AsyncValue<never>;
  if (registration.value) return settled(stateOf(registration.value), registration.isLoading);

  const details = ref.watch(userDetailsProvider);
  if (details.kind === 'loading' || !('value' in details)) return details as AsyncValue<never>;
  const user = details.value;
  const isLoading = registration.isLoading || details.isLoading;
  if (isClosed && !(user && hasVibStatus(user, sale))) return settled({ kind: 'closed' }, isLoading);
  return settled({ kind: user && isComplete(user) ? 'canRegister' : 'incompleteAccount' }, isLoading);
}

/** A context equals another of the same sale whose status or last day differ; here they count. */
const answers = derivedFamily(
  (ref, { sale }: { sale: SaleContext; status: unknown; maxDate: unknown }) => derive(ref, sale),
  { keepAlive: true },
);

export const saleRegistrationProvider = (sale: SaleContext) =>
  answers({ sale, status: sale.status, maxDate: sale.registrationMaxDate });

export const isUserSuccessfullyRegistered = (state: SaleRegistrationState | undefined) =>
  state?.kind === 'alreadyRegistered';
