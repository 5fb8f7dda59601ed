import type { DozLot } from '#backend/api/lot';
import { extraText } from '#l10n/extra-texts';
import { type Provider, provider } from '#state/provider';
import { useContainer } from '#state/react';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import type { LotContext } from './lot-context';
import type { SaleContext } from './sale-context';

/** The screen on which a registration begins. */
export type RegistrationActionOrigin = 'lot' | 'sale' | 'planning';

/**
 * All that can be opened over any screen, with what it takes. Each promise settles when it has closed. The app
 * binds them to what lies behind; nobody else needs to know.
 */
export interface Doors {
  /** For a signed-in user: the steps that the account still lacks. With a sale it leads on to registering. */
  signIn(from?: { sale?: SaleContext; lot?: LotContext; onCloseAuthenticated?: () => void }): Promise<void>;
  registerForSale(from: { sale: SaleContext; lot?: DozLot; origin: RegistrationActionOrigin }): Promise<void>;
  /** Pay a deposit to bid higher. */
  raiseLimit(saleId: number): Promise<void>;

  /** Explains once what a live automatic bid does, then lets the user place it. */
  orderWarning(lot: LotContext): Promise<void>;
  addLiveAutobid(lot: LotContext): Promise<void>;
  modifyLiveAutobid(lot: LotContext): Promise<void>;
  addOnlineAutobid(lot: DozLot): Promise<void>;
  modifyOnlineAutobid(lot: DozLot): Promise<void>;
  confirmOnlineBid(bid: { amount: number; currency: string; lotId: number; saleId: number }): Promise<void>;

  similarLots(lotId: number): Promise<void>;
  /** What it costs to send a lot that the user has won. */
  deliveryInformation(lot: { lotId: number; saleId: number }): Promise<void>;
  deliveryAddress(lotId: number): Promise<void>;
  postalAddress(address: { isDelivery: boolean }): Promise<void>;

  createAlert(): Promise<void>;
  alertSettings(alertId: number): Promise<void>;
  /** Tells that there is an alert for this text already. */
  duplicateAlert(query: string): Promise<void>;

  saleTerms(sale: SaleContext): Promise<void>;
  /** The house's terms of service or its privacy policy. */
  policy(page: 'terms' | 'privacy'): Promise<void>;
}

/** Filled by the app. */
export const doorsProvider: Provider<Partial<Doors>> = provider(() => ({}), {
  keepAlive: true,
  same: Object.is,
});

/** For notifiers; elements on screen take `useDoor`. */
export function openDoor<Name extends keyof Doors>(
  ref: { read<T>(provider: Provider<T>): T },
  name: Name,
  ...given: Parameters<Doors[Name]>
): Promise<void> {
  const open = ref.read(doorsProvider)[name] as ((...given: unknown[]) => Promise<void>) | undefined;
  if (open) return open(...given);
  NotificationSnackBar.showAsToast(() => extraText('notYet'), 'info');
  return Promise.resolve();
}

/** The function that opens a door: `useDoor('signIn')`. */
export function useDoor<Name extends keyof Doors>(
  name: Name,
): (...given: Parameters<Doors[Name]>) => Promise<void> {
  const container = useContainer();
  return (...given) => openDoor(container, name, ...given);
}
