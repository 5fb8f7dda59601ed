/*
 * Turns the positional arguments of a text into the named values that fill its placeholders.
 * `readTexts` in `s.ts` looks up a function here by the key of the text, calls it with the
 * caller's arguments and hands the result to `insert`. Each returned name must therefore match a
 * `{name}` in the catalogues, or that placeholder stays visible. The parameter lists also become
 * the signatures in `S`, and `satisfies` checks the entries without widening them.
 */
import { encode } from '#platform/address';

/**
 * Either kind ends up as a string in the text; a number goes in without grouping.
 */
type Value = string | number;

/** A rate is shown with its decimal, also when it is whole: 25 reads 25.0. */
const decimal = (value: number) => (Number.isInteger(value) ? value.toFixed(1) : String(value));

/** The values end up in the address of a mail link, where `&` would add a field and `)` end the link. */
const inMailLink = (text: string) => encode(text).replaceAll('%40', '@');

/** What each text that takes arguments is asked with, and where they go in it. */
export const messages = {
  autobidAt: (amount: string) => ({ amount }),
  autobidEditSuccess: (amount: Value) => ({ amount }),
  autobidPostSuccess: (amount: Value) => ({ amount }),
  autobidUnderAmountErrorLabel: (minimumAmount: string) => ({ minimumAmount }),
  bidFor: (amount: string) => ({ amount }),
  // Unlike the rates that pass through `decimal`, this one is inserted as given, so 25 reads 25.
  buyersPremium: (feesRate: Value) => ({ feesRate }),
  cardAugmentCoverage: (deposit: string) => ({ deposit }),
  confirmBoldAmountBid: (amount: string) => ({ amount }),
  countFavoritesList: (count: number) => ({ count }),
  coverageIncreaseStartDateHint: (date: string) => ({ date }),
  coverageNotificationSuccessBody: (limit: string) => ({ limit }),
  createAlertOn: (query: Value) => ({ query }),
  dayShort: (days: number) => ({ days }),
  // A plain number keeps its digits together: 12345 is shown as 12345, without a thousands mark.
  deleteAccountConfirmInput: (accountNumber: number) => ({ accountNumber }),
  deleteAccountFormLabel: (accountNumber: number) => ({ accountNumber }),
  deleteAutoBid: (amount: string) => ({ amount }),
  depositPayementPageDescription: (deposit: string) => ({ deposit }),
  duplicateAlertErrorModalContent: (query: Value) => ({ query }),
  estimateCost: (price: string) => ({ price }),
  exhibitionTimeAndPlace: (room: Value, start: Value, end: Value) => ({ room, start, end }),
  filtersEstimationFormatMax: (max: number) => ({ max }),
  filtersEstimationFormatMin: (min: number) => ({ min }),
  // Callers pass the values by position, and two numbers swapped by mistake would satisfy the
  // types.
  filtersEstimationFormatMinMax: (min: number, max: number) => ({ min, max }),
  filtersShowResults: (count: number) => ({ count }),
  freeBidTooSmall: (minimumAmount: string) => ({ minimumAmount }),
  liveSaleBidButton: (amount: string) => ({ amount }),
  liveSaleLotIndex: (lotNumber: string) => ({ lotNumber }),
  liveSalePresaledAt: (amount: string) => ({ amount }),
  // 25 goes in as 25.0, while 12.5 stays 12.5.
  liveSaleStartConfirmationDescription: (feesRate: number) => ({ feesRate: decimal(feesRate) }),
  liveSaleTitle: (date: string) => ({ date }),
  liveSaleWonBid: (lotNumber: number) => ({ lotNumber }),
  liveSaleWonByYouLabel: (amount: string) => ({ amount }),
  liveUpcomingLot: (count: number) => ({ count }),
  lotListTileLostLabel: (price: string) => ({ price }),
  lotListTileWonLabel: (price: string) => ({ price }),
  modifyMyAccountDetails: (userId: string, email: string) => ({
    userId: inMailLink(userId),
    email: inMailLink(email),
  }),
  myCoverageDescription: (depositRate: number) => ({ depositRate }),
  negativeRemainingLimitOvercome: (amount: string) => ({ amount }),
  // Where the catalogue has plural forms, `choose` takes the first argument as the count. It must
  // be a number and stay in first place.
  numberOfAlertsInProgress: (count: number) => ({ count }),
  numberOfResults: (count: number) => ({ count }),
  onlIneAutobidDialogConfirm: (amount: string) => ({ amount }),
  onlineBidModalBody: (amount: string) => ({ amount }),
  onlineClosingAt: (date: string) => ({ date }),
  onlineErrorInterstep: (previous: Value, next: Value) => ({ previous, next }),
  openingIn: (delay: string) => ({ delay }),
  orderOf: (amount: Value) => ({ amount }),
  // The number may begin with "+"; `insert` keeps that from doubling a "+" in the text.
  phoneStepVerificationHint: (phoneNumber: Value) => ({ phoneNumber }),
  preRegistered: (date: string) => ({ date }),
  registerHouseTermsPart2: (feesRate: number) => ({ feesRate: decimal(feesRate) }),
  saleOn: (date: string) => ({ date }),
  sendCodeEmail: (email: string) => ({ email }),
  shareLotCorvaletMessage: (lotId: string) => ({ lotId }),
  shareLotMessage: (lotId: string) => ({ lotId }),
  successSignUpStepTitle: (appName: string) => ({ appName }),
  textOnExhibition: (date: string) => ({ date }),
  textOnSale: (date: string) => ({ date }),
  userAutoBidDescription: (amount: string) => ({ amount }),
  userAutobidOnLot: (amount: string) => ({ amount }),
} satisfies Record<string, (...values: never[]) => Record<string, Value>>;
