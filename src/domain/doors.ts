import type { DozLot } from '#backend/api/lot';
import { type Access, type Provider, provider } from '#state/provider';
import { useContainer } from '#state/react';
import { fetchAsking } from '#theme/layers/fetch-asking';
import type { LotContext } from './lot-context';
import type { SaleContext } from './sale-context';

/** The screen on which a registration begins. */
export type RegistrationActionOrigin = 'lot' | 'sale' | 'planning';

/**
 * All that can be opened over any screen, with what it takes and what comes back when it has closed. The app binds
 * each to what lies behind it; nobody else needs to know.
 */
export interface Doors {
  /**
   * Signing in and, for a signed-in user, the steps that the account still lacks. With a sale it leads on to
   * registering. Tells whether somebody is signed in at the end.
   */
  signIn(from?: { sale?: SaleContext; lot?: LotContext }): boolean;
  registerForSale(from: { sale: SaleContext; lot?: DozLot; origin: RegistrationActionOrigin }): void;
  /** Pay a deposit to bid higher. */
  raiseLimit(saleId: number): void;

  /** Explains once what a live automatic bid does, then lets the user place it. */
  orderWarning(lot: LotContext): void;
  addLiveAutobid(lot: LotContext): void;
  modifyLiveAutobid(lot: LotContext): void;
  addOnlineAutobid(lot: DozLot): void;
  modifyOnlineAutobid(lot: DozLot): void;
  confirmOnlineBid(bid: { amount: number; currency: string; lotId: number; saleId: number }): void;

  similarLots(lotId: number): void;
  /** What it costs to send a lot that the user has won. */
  deliveryInformation(lot: { lotId: number; saleId: number }): void;
  deliveryAddress(lotId: number): void;
  postalAddress(address: { isDelivery: boolean }): void;

  createAlert(): void;
  alertSettings(alertId: number): void;
  /** Tells that there is an alert for this text already. */
  duplicateAlert(query: string): void;

  saleTerms(sale: SaleContext): void;
  /** The house's terms of service or its privacy policy. */
  policy(page: 'terms' | 'privacy'): void;
}

/** What lies behind a door. It settles when all that it opened has closed. */
export type Behind<Name extends keyof Doors> = (
  ref: Access,
  ...given: Parameters<Doors[Name]>
) => Promise<ReturnType<Doors[Name]>>;

/** Each door's code, fetched when it is first opened. */
export type DoorTable = { readonly [Name in keyof Doors]: () => Promise<Behind<Name>> };

/** Filled by the app. */
export const doorsProvider: Provider<Partial<DoorTable>> = provider(() => ({}), {
  keepAlive: true,
  same: Object.is,
});

/** The second tap of a double tap still falls within this time, in milliseconds. */
const doubleTap = 300;
/** The doors of each running app that have just been tapped. */
const tapped = new WeakMap<object, Set<keyof Doors>>();

/** For notifiers; elements on screen take `useDoor`. Without its code a door opens once "Try again" was tapped. */
export async function openDoor<Name extends keyof Doors>(
  ref: Access,
  name: Name,
  ...given: Parameters<Doors[Name]>
): Promise<ReturnType<Doors[Name]> | undefined> {
  const doors = ref.read(doorsProvider);
  const load = doors[name] as (() => Promise<Behind<Name>>) | undefined;
  if (!load) throw new Error(`The app binds no door "${name}"`);
  const opening = tapped.get(doors) ?? new Set();
  tapped.set(doors, opening);
  if (opening.has(name)) return undefined;
  opening.add(name);
  const open = await fetchAsking(load).finally(() => {
    setTimeout(() => opening.delete(name), doubleTap);
  });
  return open?.(ref, ...given);
}

/** The function that opens a door: `useDoor('signIn')`. */
export function useDoor<Name extends keyof Doors>(
  name: Name,
): (...given: Parameters<Doors[Name]>) => Promise<ReturnType<Doors[Name]> | undefined> {
  const container = useContainer();
  return (...given) => openDoor(container, name, ...given);
}
