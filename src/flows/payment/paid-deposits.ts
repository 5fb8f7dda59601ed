import { type RegistrationInfo, RegistrationInfoStatusEnum } from '#backend/api/registration';
import { authUserIdProvider } from '#backend/session';
import { ValueStore } from '#platform/storage';
import { timeSince } from '#platform/timer';
import { type AsyncValue, asyncProvider, dataOf } from '#state/async';
import { type Access, family, provider } from '#state/provider';
import { readAnew } from '#state/read-until';
import { getSaleRegistrationProvider, RegistrationExtension } from '#stores/bidding/registrations';
import { keptFor } from './kept-payment';

interface Deposit {
  readonly saleId: number;
  /** In euros. */
  readonly amount: number;
}

const store = new ValueStore('deposits');
/** Those since the start: a full device keeps none, and doesn't always say so. */
const notedProvider = provider(() => new Map<string, number>(), { keepAlive: true });

const nameOf = (user: number | undefined, { saleId, amount }: Deposit) => [user, saleId, amount].join(' ');

/**
 * When deposits were paid on this device, in milliseconds. Until the auctioneer has admitted the buyer, the house can
 * go on asking for one that it has.
 */
export const paidDepositsProvider = asyncProvider(async (ref) => {
  const paid = new Map<string, number>();
  const kept = await store.all().catch(() => new Map<string, unknown>());
  for (const [name, paidAt] of [...kept, ...ref.read(notedProvider)]) {
    if (Number(paidAt) > Date.now() - keptFor.deposit) paid.set(name, Number(paidAt));
    else void store.remove(name).catch(() => {});
  }
  return paid;
});

/** From now on the user isn't asked for it again on this device. */
export async function noteDeposit(ref: Access, deposit: Deposit): Promise<void> {
  const name = nameOf(ref.read(authUserIdProvider), deposit);
  const paidAt = Date.now();
  ref.read(notedProvider).set(name, paidAt);
  await store.set(name, paidAt).catch(() => {});
  await readAnew(ref, paidDepositsProvider);
}

/** By then the house has seen a payment, in milliseconds. */
const seenAfter = 3_600_000;

/** When it was paid, unless the house has given it back: it waits for one again. */
function lastingly(paidAt: number | undefined, registration: RegistrationInfo | undefined) {
  const isAwaited = registration?.status === RegistrationInfoStatusEnum.WAITING_PAYMENT;
  return paidAt !== undefined && isAwaited && timeSince(paidAt) > seenAfter ? undefined : paidAt;
}

/** Whether the user has paid it on this device, perhaps in another tab. */
export async function isDepositPaid(ref: Access, deposit: Deposit): Promise<boolean> {
  const paid = await readAnew(ref, paidDepositsProvider);
  const paidAt = paid.get(nameOf(ref.read(authUserIdProvider), deposit));
  const registration = dataOf(ref.read(getSaleRegistrationProvider(deposit.saleId)));
  return lastingly(paidAt, registration) !== undefined;
}

/** When the user has paid the deposit that the house still asks for; undefined when they haven't. */
export const depositPaidAtProvider = family((ref, saleId: number): AsyncValue<number | undefined> => {
  const registration = dataOf(ref.watch(getSaleRegistrationProvider(saleId)));
  const amount = registration?.deposit;
  if (!amount || !RegistrationExtension.isDepositRequired(registration))
    return { kind: 'data', value: undefined, isLoading: false };
  const paid = ref.watch(paidDepositsProvider);
  if (paid.kind === 'loading') return paid;
  const paidAt = dataOf(paid)?.get(nameOf(ref.watch(authUserIdProvider), { saleId, amount }));
  return { kind: 'data', value: lastingly(paidAt, registration), isLoading: false };
});
