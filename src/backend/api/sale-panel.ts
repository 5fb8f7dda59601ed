/*
 * Describes the panel of details for one sale: texts, addresses, articles, exhibitions, links and
 * registration constraints. SalePanel is put together from models of neighbouring files and
 * wrapped by GetSalePanelResponse under panel. The imported models are read while this module
 * loads, so those files must not import this one in turn.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { integer, list, text } from '#values/type';
import { Address } from './address';
import { JvqArticle } from './article';
import { auctioneerTypes, saleTypes } from './constants';
import { Expo } from './exhibition';
import { DozSaleRegistrationRestrictions, SaleLinksLinks } from './sale';

export const SalePanelCpTypeEnum = enumeration('SalePanelCpTypeEnum', auctioneerTypes);
export type SalePanelCpTypeEnum = ValueOf<typeof SalePanelCpTypeEnum>;

/**
 * Takes its members from saleTypes, so a new sale type is added there and shows up here too.
 */
export const SalePanelTypeEnum = enumeration('SalePanelTypeEnum', saleTypes);
export type SalePanelTypeEnum = ValueOf<typeof SalePanelTypeEnum>;

/**
 * registrationConstraints itself is required, yet maxDate inside it is not, so the object can be
 * present without a maxDate.
 */
export const SalePanel = model('SalePanel', {
  actu: text,
  address: Address,
  articles: list(JvqArticle),
  conditions: text,
  cpType: SalePanelCpTypeEnum,
  date: integer,
  description: text,
  expos: list(Expo),
  links: SaleLinksLinks,
  registrationConstraints: required(DozSaleRegistrationRestrictions),
  retrievalAddress: Address,
  timeZone: text,
  type: SalePanelTypeEnum,
});
export interface SalePanel extends ValueOf<typeof SalePanel> {}

export const GetSalePanelResponse = model('GetSalePanelResponse', {
  panel: SalePanel,
});
export interface GetSalePanelResponse extends ValueOf<typeof GetSalePanelResponse> {}
