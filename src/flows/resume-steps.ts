import { sessionRestoredProvider } from '#backend/session';
import { openDoor } from '#domain/doors';
import { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { navigatorProvider } from '#navigation/react';
import { drafts } from '#platform/drafts';
import type { Container } from '#state/provider';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { getLotProvider } from '#stores/catalogue/lot';
import { saleProvider } from '#stores/catalogue/sale';
import { authStepsProvider } from '#stores/user/auth-steps';
import { takeDrafts } from './keep-draft';

interface Place {
  /** What the user comes back from paying, if anything. */
  kind?: 'card' | 'deposit';
  /** The sale that the user is registering for, and the lot from which. */
  saleId?: number;
  lotId?: number;
}

/** Gives what leads on through what is now missing. */
async function findSteps(ref: Container, { kind, saleId, lotId }: Place): Promise<() => Promise<unknown>> {
  const [sale, registration, lot, steps] = await Promise.all([
    saleId === undefined ? undefined : ref.read(saleProvider(saleId).future),
    saleId === undefined ? undefined : ref.read(getSaleRegistrationProvider(saleId).future),
    lotId === undefined ? undefined : ref.read(getLotProvider(lotId).future),
    ref.read(authStepsProvider.future),
  ]);
  const context = sale && SaleContext.fromDozSale(sale);
  const status = registration?.status?.name;
  // A deposit takes the place of a card in the account, also while its auctioneer has yet to admit the buyer.
  const lacksNothing = steps.length === 0 || (steps.join() === 'creditCard' && status === 'PENDING');
  const isRegistering = kind === 'deposit' || lacksNothing || status === 'VALID';
  if (context && isRegistering) {
    return () => {
      drafts.set({ steps: undefined });
      return openDoor(ref, 'registerForSale', { sale: context, lot, origin: lot ? 'lot' : 'sale' });
    };
  }
  return () => openDoor(ref, 'signIn', { sale: context, lot: lot && LotContext.fromDozLot(lot) });
}

export const resumeSteps = async (ref: Container, place: Place) => (await findSteps(ref, place))();

/**
 * Goes on where a reload has cut somebody off. When they have gone on by themselves meanwhile, or a notice has led them
 * away from the app's first page, the steps wait for the next start.
 */
export async function resumeAfterReload(ref: Container, firstPage: string) {
  await ref.read(sessionRestoredProvider.future);
  const { steps } = takeDrafts(ref);
  if (!steps) return;
  const open = await findSteps(ref, steps);
  const { url, live } = ref.read(navigatorProvider);
  if (url === firstPage && !live.some(({ modal }) => modal)) await open();
}
