import { type RegistrationInfo, RegistrationInfoStatusEnum } from '#backend/api/registration';
import type { DozUser } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import { timeSince } from '#platform/timer';
import { dataOf } from '#state/async';
import { family } from '#state/provider';
import { getSaleRegistrationProvider, RegistrationExtension } from '#stores/bidding/registrations';

type RequirementNextStep = 'phone' | 'postalAddress' | 'deposit' | 'creditCard' | 'identity';

export type CheckResult = 'valid' | 'notValid' | 'pending';

function identityValidation({ remainingRequirements }: RegistrationInfo, user: DozUser): CheckResult {
  if (remainingRequirements?.kycPerso === false || user.idCheckStatus?.name === 'VALID') return 'valid';
  return user.idCheckStatus?.name === 'PENDING' ? 'pending' : 'notValid';
}

const hasPostalAddress = ({ address, zipCode, city, country }: DozUser) =>
  Boolean(address && zipCode && city && country);

/** What a registration still lacks, in the order in which it is asked for. */
export function requirementSteps(registration: RegistrationInfo, user: DozUser): RequirementNextStep[] {
  if (registration.status === RegistrationInfoStatusEnum.REFUSED) return [];
  const needsDeposit = RegistrationExtension.isDepositRequired(registration);
  const isOpen: Record<RequirementNextStep, boolean> = {
    phone: !user.phoneConfirmed,
    postalAddress: !hasPostalAddress(user),
    deposit: needsDeposit,
    creditCard:
      !needsDeposit &&
      (RegistrationExtension.lacksCard(registration) ?? !RegistrationExtension.asksNothing(registration)),
    identity: identityValidation(registration, user) !== 'valid',
  };
  return (Object.keys(isOpen) as RequirementNextStep[]).filter((step) => isOpen[step]);
}

/** The same for a sale; nothing until both registration and user are known. */
export const requirementStepsProvider = family((ref, saleId: number) => {
  const registration = dataOf(ref.watch(getSaleRegistrationProvider(saleId)));
  const user = dataOf(ref.watch(userDetailsProvider));
  return registration && user && requirementSteps(registration, user);
});

/** `account`: the steps of the account, which then go on with the registration. `outcome`: how it stands. */
type RegistrationPage = 'account' | 'postalAddress' | 'deposit' | 'creditCard' | 'loader' | 'outcome';

interface Moment {
  isAfterAccountSteps: boolean;
  isReloading: boolean;
  /** When the user has paid the deposit that the house still asks for, in milliseconds. */
  depositPaidAt: number | undefined;
}

/** In milliseconds. */
const patience = 30_000;

/** What its user sees next. */
export function nextPage(
  registration: RegistrationInfo,
  user: DozUser,
  { isAfterAccountSteps, isReloading, depositPaidAt }: Moment,
): RegistrationPage {
  const missing = requirementSteps(registration, user);
  const status = registration.status?.name;
  const isDecided = ['VALID', 'PRE_REGISTERED', 'REFUSED'].includes(status ?? '');
  // The house can go on saying "pre-registered" when the deposit is due already.
  if (isDecided && !missing.includes('deposit')) return 'outcome';
  // Nobody is sent back to the steps that they come from.
  const isSeenTo: Partial<Record<RequirementNextStep, boolean>> = {
    phone: isAfterAccountSteps,
    deposit: depositPaidAt !== undefined,
    // Only the house's own word asks for yet another card.
    creditCard: isAfterAccountSteps && !RegistrationExtension.lacksCard(registration),
    identity: isAfterAccountSteps || identityValidation(registration, user) === 'pending',
  };
  const step = missing.find((one) => !isSeenTo[one]);
  if (step === 'phone' || step === 'identity') return 'account';
  if (step) return step;
  if (missing.includes('deposit')) {
    // The house may just not have seen it yet. Its auctioneer can take days to admit somebody.
    return status !== 'PENDING' && timeSince(depositPaidAt!) < patience ? 'deposit' : 'outcome';
  }
  // What the user has done last may have admitted them.
  return isReloading ? 'loader' : 'outcome';
}
