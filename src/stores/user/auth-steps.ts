/*
 * Works out which steps an account still has to complete, from the sign-in state, the user's
 * record and steps that other code has forced. Forced steps pile up in a notifier that
 * authStepsProvider watches, so adding one computes the result anew.
 */
import type { DozUser } from '#backend/api/user';
import { isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { asyncProvider } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';

export type AuthStep =
  'id' | 'phone' | 'kind' | 'personalInformation' | 'address' | 'companyInformation' | 'kyc' | 'creditCard';

export class ForceAuthStepNotifier extends BaseNotifier<readonly AuthStep[]> {
  /** Counts them as missing whatever the user's record says. */
  addStep(steps: readonly AuthStep[]) {
    // A new array, not a push into the old one. Duplicates do no harm, as the steps merely set
    // flags later.
    this.state = [...this.state, ...steps];
  }
}

export const forceAuthStepsProvider = notifierProvider(() => new ForceAuthStepNotifier([]));

/** The others follow from the record alone. */
const forcible = new Set<AuthStep>(['phone', 'personalInformation', 'address', 'kyc', 'creditCard']);

const registryDocuments: (string | undefined)[] = ['kbis', 'inscription au registre du commerce'];

const hasVerifiedRegistryDocument = ({ documents = [] }: DozUser) =>
  documents.some(({ type, status }) => registryDocuments.includes(type) && status === 'verifiee');

/** A professional who has yet to name the company, which then brings its address along. */
export const lacksCompany = (user: DozUser) =>
  user.professional === true && user.idCheckStatus?.name !== 'VALID' && !hasVerifiedRegistryDocument(user);

/** What the account still lacks. */
export const authStepsProvider = asyncProvider(async (ref): Promise<readonly AuthStep[]> => {
  const forced = ref.watch(forceAuthStepsProvider);
  const isSignedIn = ref.watch(isAuthenticatedProvider);
  const user = await ref.watch(userDetailsProvider.future);
  const isIdentified = user?.idCheckStatus?.name === 'VALID';
  const hasNames = Boolean(user?.firstName && user.lastName && user.birthDate);
  const needsCompany = user !== undefined && lacksCompany(user);
  // The order of these keys is the order of the result. Without a user record all but
  // companyInformation are missing, and id too unless someone is signed in.
  const missing: Record<AuthStep, boolean> = {
    id: !isSignedIn,
    phone: !user?.phone || !user.phoneConfirmed,
    personalInformation: !hasNames,
    kind: !hasNames,
    address: !user?.address || needsCompany,
    companyInformation: needsCompany,
    kyc: !isIdentified,
    creditCard: !user?.creditCards?.length,
  };
  // Forcing can add a step but not clear one; id, kind and companyInformation are passed over
  // here.
  for (const step of forced) if (forcible.has(step)) missing[step] = true;
  return (Object.keys(missing) as AuthStep[]).filter((step) => missing[step]);
});
