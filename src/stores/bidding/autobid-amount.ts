import type { SaleType } from '#domain/sale-type';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import { userBidForLotProvider } from './user-bids';

/** The user's automatic bid on a lot, and what is being typed to place or replace it. */
export type AmountValidationState =
  | { readonly kind: 'notInitialize' }
  | { readonly kind: 'initializing'; readonly amount: number; readonly idLot: number }
  | {
      readonly kind: 'confirmation';
      readonly amount: number;
      readonly idLot: number;
      readonly confirmationNumber?: number;
    }
  | { readonly kind: 'loading'; readonly amount: number; readonly idLot: number }
  | {
      readonly kind: 'register';
      readonly amount: number;
      readonly newAmount?: number;
      readonly idLot: number;
    };

interface Key {
  lotId: number;
  saleId: number;
  saleType: SaleType;
}

export class AutobidAmountValidationNotifier extends BaseNotifier<AmountValidationState> {
  constructor({ lotId }: Key, initialAmount: number) {
    super(
      initialAmount < 1
        ? { kind: 'notInitialize' }
        : { kind: 'register', amount: initialAmount, idLot: lotId },
    );
  }
}

/** Begins anew, without what was typed, whenever the user's amount on the lot changes. */
export const autobidAmountValidationProvider = notifierFamily(
  (ref, key: Key) =>
    new AutobidAmountValidationNotifier(key, ref.watch(userBidForLotProvider(key.lotId)) ?? 0),
  { keepAlive: true },
);
