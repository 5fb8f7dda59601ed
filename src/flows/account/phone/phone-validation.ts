import { ConfirmPhoneRequest } from '#backend/api/account';
import type { DozUser } from '#backend/api/user';
import {
  type AuthenticatedApisRepository,
  authenticatedApisProvider,
} from '#backend/authenticated-repository';
import { authUserIdProvider, userDetailsProvider } from '#backend/session';
import { HttpFailure, isPassing, isRefusal } from '#platform/http';
import { dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { readUntil } from '#state/read-until';
import { registrationsProvider } from '#stores/bidding/registrations';
import { readUser } from '#stores/user/update-user';
import { updateUserProvider } from '#stores/user/user';
import { keepDraft } from '../../keep-draft';
import { type PhoneNumber, readPhoneNumber } from './phone-number';

export type ValidationCodeError = 'tooManyRequests' | 'unknow';
/** `unanswered`: nobody knows whether the code was right. */
export type OTPCodeError = 'invalid' | 'unanswered' | 'tooManyRequests' | 'unknow';

export type PhoneValidationState =
  | { readonly kind: 'notInitialized' | 'initializing' | 'initializationFailed' }
  | ({ readonly phoneNumber: PhoneNumber } & (
      | { readonly kind: 'phoneNumberUnconfirmed'; readonly validPhoneNumberInput: boolean }
      /** The number is being stored, or a new code asked for. */
      | { readonly kind: 'waitingToSendSMSCode' }
      | { readonly kind: 'failedToSendSMSCode'; readonly validationCodeError: ValidationCodeError }
      /** A code is on its way to the user. */
      | { readonly kind: 'phoneNumberConfirmation' }
      | { readonly kind: 'phoneNumberConfirmationFailed'; readonly otpCodeError: OTPCodeError }
      | { readonly kind: 'phoneNumberConfirmed' }
    ));

export const phoneNumberOf = (state: PhoneValidationState): PhoneNumber | undefined =>
  'phoneNumber' in state ? state.phoneNumber : undefined;

const hasCode = (state: PhoneValidationState) =>
  state.kind === 'phoneNumberConfirmation' || state.kind === 'phoneNumberConfirmationFailed';

/** The record has the number without its "+". */
const holds = (user: DozUser | undefined, { phoneNumber }: PhoneNumber) =>
  Boolean(user?.phone) && `+${user!.phone}` === phoneNumber;

/** By the house itself, not by a gateway before it. */
const isRefused = (error: unknown): error is HttpFailure => isRefusal(error) && !isPassing(error);

const reasonOf = (error: unknown): ValidationCodeError =>
  isRefused(error) && error.response?.statusCode === 403 ? 'tooManyRequests' : 'unknow';

/** Confirms the user's mobile with a code that comes by SMS. */
export class PhoneValidationNotifier extends BaseNotifier<PhoneValidationState> {
  private lastCode = 0;
  /** The house has the number from here: another code can be asked for. */
  private isTaken = false;
  /** A reload came between the code and its page. */
  private isCodeOpen = false;

  constructor(
    private readonly ref: Ref,
    private readonly apis: AuthenticatedApisRepository,
  ) {
    super({ kind: 'notInitialized' }, 'PhoneValidationNotifier');
  }

  get draft() {
    const { state } = this;
    if (state.kind === 'phoneNumberUnconfirmed') return state;
    if (!hasCode(state)) return undefined;
    const { phoneNumber } = state;
    return this.isTaken
      ? { kind: 'phoneNumberConfirmation', phoneNumber }
      : { kind: 'phoneNumberUnconfirmed', phoneNumber, validPhoneNumberInput: true };
  }

  set draft(state: PhoneValidationState | undefined) {
    if (!state) return;
    this.state = state;
    this.isCodeOpen = this.isTaken = state.kind === 'phoneNumberConfirmation';
  }

  /** Tells once that the page of the code comes next. */
  takeUpCode(): boolean {
    const wasOpen = this.isCodeOpen;
    this.isCodeOpen = false;
    return wasOpen;
  }

  async initialise(): Promise<void> {
    if (this.state.kind !== 'notInitialized') return;
    this.state = { kind: 'initializing' };
    try {
      const user = await this.ref.read(userDetailsProvider.future);
      const stored = user?.phone ? readPhoneNumber(`+${user.phone}`) : undefined;
      const { number: phoneNumber = {}, isValid = false } = stored ?? {};
      this.state = user?.phoneConfirmed
        ? { kind: 'phoneNumberConfirmed', phoneNumber }
        : { kind: 'phoneNumberUnconfirmed', phoneNumber, validPhoneNumberInput: isValid };
    } catch (error) {
      this.logger.severe('The phone number could not be read', error);
      this.state = { kind: 'initializationFailed' };
    }
  }

  updateNumberPhone(phoneNumber: PhoneNumber, validPhoneNumberInput: boolean) {
    if (phoneNumber.phoneNumber === phoneNumberOf(this.state)?.phoneNumber) return;
    this.isTaken = false;
    this.state = { kind: 'phoneNumberUnconfirmed', phoneNumber, validPhoneNumberInput };
  }

  /** Has a code sent; tells whether the user can go on. */
  async sendSMSValidation(): Promise<boolean> {
    const { state } = this;
    if (state.kind === 'phoneNumberConfirmed') return true;
    if (!('phoneNumber' in state) || state.kind === 'waitingToSendSMSCode') return false;
    const { phoneNumber } = state;
    const hadCode = hasCode(state);
    const waiting = { kind: 'waitingToSendSMSCode', phoneNumber } as const;
    this.state = waiting;
    let next: PhoneValidationState;
    try {
      next = { kind: await this.askForCode(phoneNumber), phoneNumber };
    } catch (error) {
      if (!(error instanceof HttpFailure)) this.logger.severe('No code could be sent', error);
      const reason = reasonOf(error);
      // It knows of no code that it could send again.
      if (isRefused(error) && reason !== 'tooManyRequests') this.isTaken = false;
      // Where the house has the number, it may have sent a code before, and that one be at hand.
      next =
        hadCode || holds(dataOf(this.ref.read(userDetailsProvider)), phoneNumber)
          ? { kind: 'phoneNumberConfirmationFailed', phoneNumber, otpCodeError: reason }
          : { kind: 'failedToSendSMSCode', phoneNumber, validationCodeError: reason };
    }
    // Somebody who has typed another number meanwhile stays with it.
    if (this.state !== waiting) return false;
    if (next.kind === 'phoneNumberConfirmation') this.isTaken = true;
    this.state = next;
    return next.kind !== 'failedToSendSMSCode';
  }

  /** The house sends a code when it gets the number; for another one it wants to be asked. */
  private async askForCode(phoneNumber: PhoneNumber) {
    const user = (await readUser(this.ref)) ?? dataOf(this.ref.read(userDetailsProvider));
    const isKnown = holds(user, phoneNumber);
    if (isKnown && user!.phoneConfirmed) {
      this.ref.invalidate(registrationsProvider);
      return 'phoneNumberConfirmed';
    }
    if (isKnown && this.isTaken)
      await (await this.apis.userApi).resendSmsCode({ id: this.ref.read(authUserIdProvider)! });
    else await this.store(phoneNumber, isKnown);
    return 'phoneNumberConfirmation';
  }

  private async store(phoneNumber: PhoneNumber, wasKnown: boolean) {
    try {
      await this.ref.read(updateUserProvider).edit({ phone: phoneNumber.phoneNumber }, this.apis);
      this.ref.invalidate(userDetailsProvider);
    } catch (error) {
      // Only the answer may have been lost. A record that had the number before proves nothing.
      if (isRefusal(error) || wasKnown || !holds(await readUser(this.ref), phoneNumber)) throw error;
    }
  }

  submitSMSCode(code: string) {
    const { state } = this;
    if (!hasCode(state)) return;
    const { phoneNumber } = state;
    this.state = { kind: 'phoneNumberConfirmation', phoneNumber };
    void this.postCode(phoneNumber, code);
  }

  private async postCode(phoneNumber: PhoneNumber, code: string) {
    const attempt = ++this.lastCode;
    const next = await this.outcomeOf(code);
    if (next === 'phoneNumberConfirmed') this.ref.invalidate(registrationsProvider);
    else if (attempt !== this.lastCode) return;
    // Somebody who has gone back to type another number stays with it.
    if (phoneNumberOf(this.state) !== phoneNumber) return;
    this.state =
      next === 'phoneNumberConfirmed'
        ? { kind: next, phoneNumber }
        : { kind: 'phoneNumberConfirmationFailed', phoneNumber, otpCodeError: next };
  }

  private async outcomeOf(code: string): Promise<'phoneNumberConfirmed' | OTPCodeError> {
    const isConfirmed = (user: DozUser | undefined) => user?.phoneConfirmed === true;
    try {
      await (await this.apis.userApi).confirmPhone({ body: ConfirmPhoneRequest.build({ code }) });
    } catch (error) {
      // This code, or one before, may have been accepted without the answer getting here.
      const user = await readUser(this.ref);
      if (!isConfirmed(user)) return isRefused(error) ? 'invalid' : 'unanswered';
    }
    // What comes next goes by the record.
    await readUntil(() => readUser(this.ref), isConfirmed);
    return 'phoneNumberConfirmed';
  }
}

export const phoneValidationProvider = notifierProvider(
  (ref) => keepDraft(ref, 'phone', new PhoneValidationNotifier(ref, ref.watch(authenticatedApisProvider))),
  { keepAlive: true },
);
