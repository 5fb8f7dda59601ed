import { authUserIdProvider } from '#backend/session';
import { isOnlineOrEndless, type SaleType } from '#domain/sale-type';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { userBidForLotProvider, userBidsNotifierProvider } from './user-bids';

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

export type AmountValidationErrorType = 'invalidIncrement' | 'underMinAmount' | 'overCoverage';

export interface AmountRules {
  readonly checkMultipleOf10: boolean;
  readonly minAmount: number;
  /** What the user may still bid in the sale; absent where no limit applies. */
  readonly remainingLimit: number | undefined;
  /** How much of the limit a timed lot binds already; for a live one it is the user's order. */
  readonly bound?: number;
}

/** What is typed, or was typed and goes to the house. */
const newAmount = (state: AmountValidationState): number | undefined => {
  if (state.kind === 'notInitialize') return undefined;
  return state.kind === 'register' ? state.newAmount : state.amount;
};

/** What is wrong with the typed amount; the first fault counts. */
function isError(state: AmountValidationState, rules: AmountRules): AmountValidationErrorType | undefined {
  const { checkMultipleOf10, minAmount, remainingLimit } = rules;
  const amount = newAmount(state);
  if (amount === undefined) return undefined;
  if (checkMultipleOf10 && amount % 10 !== 0) return 'invalidIncrement';
  if (amount < minAmount) return 'underMinAmount';
  const { bound = state.kind === 'register' ? state.amount : 0 } = rules;
  return remainingLimit !== undefined && amount - bound > remainingLimit ? 'overCoverage' : undefined;
}

const isValid = (state: AmountValidationState, rules: AmountRules) =>
  newAmount(state) !== undefined && isError(state, rules) === undefined;

export const AmountValidationState = { newAmount, isError, isValid };

interface Key {
  lotId: number;
  saleId: number;
  saleType: SaleType;
}

function entering(idLot: number, held: number, typed?: number): AmountValidationState {
  if (held >= 1) return { kind: 'register', amount: held, newAmount: typed, idLot };
  return typed === undefined ? { kind: 'notInitialize' } : { kind: 'initializing', amount: typed, idLot };
}

function parse(text: string): number | undefined {
  const amount = /^\d+$/.test(text) ? Number(text) : Number.NaN;
  return Number.isSafeInteger(amount) ? amount : undefined;
}

type OrderName =
  | 'addAutobidOnline'
  | 'addLiveAutobid'
  | 'editAutobidOnline'
  | 'editAutobidLive'
  | 'deleteAutobidOnline'
  | 'deleteAutobidLive';

/** Leads an automatic bid from the first digit to the house: what is confirmed is what is sent, once. */
export class AutobidAmountValidationNotifier extends BaseNotifier<AmountValidationState> {
  constructor(
    private readonly key: Key,
    /** The user's amount on the lot; 0 without one. */
    private held: number,
    private readonly ref: Ref,
  ) {
    super(entering(key.lotId, held), 'AutobidAmountValidationNotifier');
  }

  /** Nobody reads one amount and sends another: what is being confirmed or sent stays. */
  private get isEntering() {
    return this.state.kind !== 'confirmation' && this.state.kind !== 'loading';
  }

  private enter(typed?: number) {
    this.state = entering(this.key.lotId, this.held, typed);
  }

  /** The user's amount on the lot has changed, here or on another device. */
  updateHeld(amount: number) {
    this.held = amount;
    if (this.isEntering) this.enter(newAmount(this.state));
  }

  /** Follows the field, which gives its digits. */
  updateAmount(digits: string) {
    if (this.isEntering) this.enter(parse(digits));
  }

  confirmationNumberState() {
    const amount = newAmount(this.state);
    if (!this.isEntering || this.state.kind === 'notInitialize') return;
    if (amount === undefined) {
      throw new Error('New autobid amount should not be null when going to confirmation state');
    }
    this.state = { kind: 'confirmation', amount, idLot: this.key.lotId };
  }

  /** Follows the field in which the amount is typed once more. */
  updateAmountConfirmation(digits: string) {
    const { state } = this;
    if (state.kind === 'confirmation') this.state = { ...state, confirmationNumber: parse(digits) };
  }

  /** Drops what was typed. An order on its way keeps its amount until the house has answered. */
  resetState() {
    if (this.state.kind !== 'loading') this.enter();
  }

  addAutobid(): Promise<boolean> {
    return this.confirm('addAutobidOnline', 'addLiveAutobid');
  }

  updateAutoBid(): Promise<boolean> {
    return this.confirm('editAutobidOnline', 'editAutobidLive');
  }

  async deleteAutoBid(): Promise<boolean> {
    const { state } = this;
    if (state.kind !== 'register') return false;
    return this.send(state.amount, 'deleteAutobidOnline', 'deleteAutobidLive');
  }

  private async confirm(
    online: 'addAutobidOnline' | 'editAutobidOnline',
    live: 'addLiveAutobid' | 'editAutobidLive',
  ): Promise<boolean> {
    return this.state.kind === 'confirmation' && this.send(this.state.amount, online, live);
  }

  private async send(amount: number, online: OrderName, live: OrderName): Promise<boolean> {
    const { lotId, saleId, saleType } = this.key;
    this.state = { kind: 'loading', amount, idLot: lotId };
    const bids = this.ref.read(userBidsNotifierProvider.notifier);
    const isDone = await bids[isOnlineOrEndless(saleType) ? online : live]({ lotId, saleId, amount });
    this.enter();
    return isDone;
  }
}

export const autobidAmountValidationProvider = notifierFamily(
  (ref, key: Key) => {
    // What one user has typed is not the next one's.
    ref.watch(authUserIdProvider);
    const held = userBidForLotProvider(key.lotId);
    const notifier = new AutobidAmountValidationNotifier(key, ref.read(held) ?? 0, ref);
    ref.listen(held, (amount) => notifier.updateHeld(amount ?? 0));
    return notifier;
  },
  { keepAlive: true },
);
