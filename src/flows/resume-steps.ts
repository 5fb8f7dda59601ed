import { sessionRestoredProvider } from '#backend/session';
import { openDoor } from '#domain/doors';
import { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { drafts } from '#platform/drafts';
import type { Container } from '#state/provider';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { getLotProvider } from '#stores/catalogue/lot';
import { saleProvider } from '#stores/catalogue/sale';
import { authStepsProvider } from '#stores/user/auth-steps';
import { takeDrafts } from './keep-draft';

interface Place {
  /** The sale that the user is registering for, and the lot from which. */
  saleId?: number;
  lotId?: number;
}

/** Leads on through what is now missing. */
export async function resumeSteps(ref: Container, { saleId, lotId }: Place) {
  const [sale, registration, lot, steps] = await Promise.all([
    saleId === undefined ? undefined : ref.read(saleProvider(saleId).future),
    saleId === undefined ? undefined : ref.read(getSaleRegistrationProvider(saleId).future),
    lotId === undefined ? undefined : ref.read(getLotProvider(lotId).future),
    ref.read(authStepsProvider.future),
  ]);
  const context = sale && SaleContext.fromDozSale(sale);
  // Who has paid a deposit is registered, with or without a card in the account.
  if (context && (steps.length === 0 || registration?.status?.name === 'VALID')) {
    drafts.set({ steps: undefined });
    return openDoor(ref, 'registerForSale', { sale: context, lot, origin: lot ? 'lot' : 'sale' });
  }
  return openDoor(ref, 'signIn', { sale: context, lot: lot && LotContext.fromDozLot(lot) });
}

/** Goes on where a reload has cut somebody off, unless they have left meanwhile. */
export async function resumeAfterReload(ref: Container) {
  await ref.read(sessionRestoredProvider.future);
  const { steps } = takeDrafts(ref);
  if (steps) await resumeSteps(ref, steps);
}
