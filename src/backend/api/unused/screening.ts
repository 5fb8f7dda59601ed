/*
 * Describes the screening questions put to buyers: origin of the money, purchase motives,
 * nationality and third persons. A common set of answers is spread into the pro and part models,
 * and a form nests both beside its progress fields. The buying-info request reuses the same two
 * enumerations, so a value added to one of them becomes available to the forms and the request
 * together.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, integer, list, text } from '#values/type';

export const ModelMoneyOrigin = enumeration('ModelMoneyOrigin', {
  MoneyOriginPersonalFunds: 'personalFunds',
  MoneyOriginResell: 'resell',
  MoneyOriginIncome: 'income',
  MoneyOriginLoans: 'loans',
  MoneyOriginOther: 'other',
});
export type ModelMoneyOrigin = ValueOf<typeof ModelMoneyOrigin>;

export const ModelPurchaseMotive = enumeration('ModelPurchaseMotive', {
  PurchaseMotiveCollection: 'collection',
  PurchaseMotiveInvestment: 'investment',
  PurchaseMotiveResale: 'resale',
  PurchaseMotiveOther: 'other',
});
export type ModelPurchaseMotive = ValueOf<typeof ModelPurchaseMotive>;

/**
 * moneyOrigin is a single value while purchaseMotives is a list, so a buyer can give several
 * motives but one origin. A field added here appears in both form models but not in
 * UpdateBuyingInfoRequest, which spells out its own fields.
 */
const answers = {
  homeJustificationPaperPath: text,
  moneyOrigin: ModelMoneyOrigin,
  nationality: text,
  purchaseMotives: list(ModelPurchaseMotive),
  thirdPersonsImplied: list(text),
};

export const ScreeningProFormData = model('ScreeningProFormData', answers);
export interface ScreeningProFormData extends ValueOf<typeof ScreeningProFormData> {}

export const ModelActivityField = enumeration('ModelActivityField', {
  ActivityFieldEmpty: '',
  ActivityFieldNone: 'none',
  ActivityFieldUnsure: 'unsure',
  ActivityFieldBuildings: 'buildings',
  ActivityFieldStorage: 'storage',
  ActivityFieldComputerScience: 'computerScience',
  ActivityFieldCleaning: 'cleaning',
  ActivityFieldSecurity: 'security',
  ActivityFieldMining: 'mining',
  ActivityFieldRestaurant: 'restaurant',
  ActivityFieldTelecommunication: 'telecommunication',
  ActivityFieldCommerce: 'commerce',
  ActivityFieldFinance: 'finance',
  ActivityFieldOrganization: 'organization',
});
export type ModelActivityField = ValueOf<typeof ModelActivityField>;

/**
 * The spread comes last, so a field called activityField in answers would replace the one set
 * here.
 */
export const ScreeningPartFormData = model('ScreeningPartFormData', {
  activityField: ModelActivityField,
  ...answers,
});
export interface ScreeningPartFormData extends ValueOf<typeof ScreeningPartFormData> {}

/**
 * part_ is the name used in code and 'part' the key given to the model. It is also marked optional
 * where pro isn't, so readers must handle a form without it.
 */
export const ScreeningForm = model('ScreeningForm', {
  cpName: text,
  daysRemaining: integer,
  isValidated: boolean,
  part_: optional(ScreeningPartFormData, { key: 'part' }),
  pro: ScreeningProFormData,
});
export interface ScreeningForm extends ValueOf<typeof ScreeningForm> {}

/**
 * Leaves out homeJustificationPaperPath and marks purchaseMotives as required, which the form
 * models don't.
 */
export const UpdateBuyingInfoRequest = model('UpdateBuyingInfoRequest', {
  moneyOrigin: ModelMoneyOrigin,
  nationality: text,
  purchaseMotives: required(list(ModelPurchaseMotive)),
  thirdPersonsImplied: list(text),
});
export interface UpdateBuyingInfoRequest extends ValueOf<typeof UpdateBuyingInfoRequest> {}

export const GetScreeningFormDataResponse = model('GetScreeningFormDataResponse', {
  form: ScreeningForm,
  validatedCount: integer,
});
export interface GetScreeningFormDataResponse extends ValueOf<typeof GetScreeningFormDataResponse> {}

export const UpdateFormResponse = model('UpdateFormResponse', {
  form: ScreeningForm,
});
export interface UpdateFormResponse extends ValueOf<typeof UpdateFormResponse> {}
