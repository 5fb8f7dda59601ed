/*
 * Describes detailed lot and sale records and the web bid replies that carry them. StructsVente
 * brings together auctioneers, places, experts and settings; StructsLot nests a whole StructsVente
 * under vente, and the replies list such lots. Nesting runs one way, from lot to sale. Where a
 * property's name differs from the one in the data, a key option ties them, as with
 * estimationBasse and estimation_basse, so the key has to stay when the property is renamed.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, type ValueOf } from '#values/model';
import { boolean, integer, list, map, number, text } from '#values/type';
import { auctioneerTypes } from '../constants';
import { NmzAttribute, NmzAttributes } from '../lot';
import { AccesLive } from '../older-sale';
import { Photo } from '../photo';
import { SaleLinksLinks } from '../sale';

/**
 * Shares auctioneerTypes with SalePanelCpTypeEnum, so a type added there reaches both.
 */
export const StructsCpCpTypeEnum = enumeration('StructsCpCpTypeEnum', auctioneerTypes);
export type StructsCpCpTypeEnum = ValueOf<typeof StructsCpCpTypeEnum>;

export const StructsPays = model('StructsPays', {
  id: integer,
  nom: text,
});
export interface StructsPays extends ValueOf<typeof StructsPays> {}

/**
 * The country appears twice, nested as pays and as the number paysId. Neither is required, so one
 * can be there without the other.
 */
export const StructsCp = model('StructsCp', {
  addressShort: text,
  adresse: text,
  afterBilling: text,
  catalogBilling: text,
  city: text,
  couranteBilling: text,
  cpSite: text,
  cpType: StructsCpCpTypeEnum,
  description: text,
  emailContact: text,
  emailOrdres: text,
  id: integer,
  isIE: boolean,
  liveBilling: text,
  logoPhoto: text,
  nom: text,
  onlineBilling: text,
  paddleStart: integer,
  pays: StructsPays,
  paysId: integer,
  promptStartingPrice: boolean,
  slug: text,
  telephone: text,
  urlBruvane: text,
  zipcode: text,
});
export interface StructsCp extends ValueOf<typeof StructsCp> {}

export const StructsCurrency = model('StructsCurrency', {
  id: text,
});
export interface StructsCurrency extends ValueOf<typeof StructsCurrency> {}

/**
 * The spelling with one d is part of the data's names: emailAdress is tied to email_adress, and
 * adress has no key option, so changing either spelling would stop it from matching.
 */
export const StructsExperts = model('StructsExperts', {
  adress: text,
  city: text,
  codePostal: text,
  emailAdress: optional(text, { key: 'email_adress' }),
  id: integer,
  nameExport: text,
  phoneNumber: text,
});
export interface StructsExperts extends ValueOf<typeof StructsExperts> {}

/**
 * Refers to its place by lieuExpoId and lieuExpoName, while StructsLieuExpo describes a place in
 * full.
 */
export const StructsExpo = model('StructsExpo', {
  endHour: text,
  expoDate: text,
  lieuExpoId: integer,
  lieuExpoName: text,
  startHour: text,
});
export interface StructsExpo extends ValueOf<typeof StructsExpo> {}

export const StructsLieuExpo = model('StructsLieuExpo', {
  address: text,
  city: text,
  countryId: integer,
  extendedName: text,
  id: integer,
  isBrisel: boolean,
  nom: text,
  pays: StructsPays,
  shortAddress: text,
  zipcode: text,
});
export interface StructsLieuExpo extends ValueOf<typeof StructsLieuExpo> {}

/**
 * The values are non-empty strings, 'NONE' included, so a truthiness test would take None for
 * visible. Compare with the member instead.
 */
export const SiteVisibilitySiteVisibility = enumeration('SiteVisibilitySiteVisibility', {
  None: 'NONE',
  Sale: 'SALE',
  All: 'ALL',
});
export type SiteVisibilitySiteVisibility = ValueOf<typeof SiteVisibilitySiteVisibility>;

/**
 * expos holds full records and expoVentes plain integers; transporters too is a list of integers,
 * unlike the list of records in DozSale. pxdVisibility and showJvq have three states, while
 * showPxd and showKvp are simple booleans. date is a number but dateFictive is text, so the two
 * can't be compared directly. cp and cp2 share one model, as do lieuExpo and retrievalAddress, so
 * a change to either model affects both of its fields.
 */
export const StructsVente = model('StructsVente', {
  absenteeBidMail: text,
  accesLive: AccesLive,
  autoBidActive: boolean,
  caritative: boolean,
  catalog: text,
  categories: list(integer),
  conditionsDeVente1: optional(text, { key: 'conditions_de_vente_1' }),
  conditionsDeVente2: optional(text, { key: 'conditions_de_vente_2' }),
  coverPhoto: text,
  cp: StructsCp,
  cp2: StructsCp,
  currency: StructsCurrency,
  customBuyerInstruction: text,
  cyberPhone: text,
  cyberclerk: text,
  date: number,
  dateFictive: optional(text, { key: 'date_fictive' }),
  delaiInscription: integer,
  delaiOrdreAchat: integer,
  description: text,
  descriptions: map(text),
  diffusionVideo: boolean,
  duration: text,
  emailContact: text,
  experts: list(StructsExperts),
  expoVentes: optional(list(integer), { key: 'expo_ventes' }),
  expos: list(StructsExpo),
  flagResultsIncludeFees: boolean,
  frais: number,
  hasAdj: boolean,
  hasFolios: boolean,
  hasLot: boolean,
  heures: text,
  hideSiteCpEstimate: boolean,
  hideUnsoldLots: boolean,
  id: integer,
  idExtra: text,
  lang: text,
  lieu: text,
  lieuExpo: StructsLieuExpo,
  links: SaleLinksLinks,
  nomExport: text,
  ogoneId: integer,
  ordreAchatSimple: boolean,
  originalDescription: text,
  originalTitle: text,
  pricing: text,
  pxdMelDate: text,
  pxdVisibility: SiteVisibilitySiteVisibility,
  resultatStatut: optional(text, { key: 'resultat_statut' }),
  retrievalAddress: StructsLieuExpo,
  seoTitle: text,
  showJvq: SiteVisibilitySiteVisibility,
  showJvqDate: text,
  showKvp: boolean,
  showPxd: boolean,
  slugs: map(text),
  statut: text,
  texteInfos: optional(text, { key: 'texte_infos' }),
  timeZone: text,
  title: text,
  titlesMap: map(text),
  traduction: boolean,
  transporters: list(integer),
  type: text,
  v360: text,
  visibleOnPxd: boolean,
});
export interface StructsVente extends ValueOf<typeof StructsVente> {}

/**
 * num_ is tied to num in the data, so the underscore exists in code only. adjudication,
 * preAdjudication, reserve and startingBid are integers, but priceWithFee is a number and may have
 * a fraction. The sale is there both as vente and as venteId, neither of them required.
 */
export const StructsLot = model('StructsLot', {
  adjNotProvided: boolean,
  adjudication: integer,
  attributLot: map(NmzAttribute),
  attributs: NmzAttributes,
  attributsArray: list(NmzAttribute),
  autobidAmount: integer,
  categories: list(integer),
  censorship: text,
  currentWinner: optional(integer, { key: 'current_winner' }),
  description: text,
  descriptions: map(text),
  eoActu: optional(integer, { key: 'eo_actu' }),
  eoDateClose: optional(number, { key: 'eo_date_close' }),
  eoDateFin: optional(number, { key: 'eo_date_fin' }),
  eoSuivante: optional(integer, { key: 'eo_suivante' }),
  estimationBasse: optional(integer, { key: 'estimation_basse' }),
  estimationHaute: optional(integer, { key: 'estimation_haute' }),
  favId: integer,
  hasReachedReservePrice: boolean,
  hasWon: boolean,
  id: integer,
  idExtra: optional(text, { key: 'id_extra' }),
  importPhotosName: text,
  isPro: boolean,
  num_: optional(integer, { key: 'num' }),
  originalDescription: text,
  photos: list(Photo),
  preAdjudication: optional(integer, { key: 'pre_adjudication' }),
  priceWithFee: number,
  rendu: text,
  reserve: integer,
  seoTitle: optional(text, { key: 'seo_title' }),
  slugs: map(text),
  sous: text,
  startingBid: integer,
  status: text,
  vente: StructsVente,
  venteId: integer,
});
export interface StructsLot extends ValueOf<typeof StructsLot> {}

/**
 * Besides the lots, the sales come in a map of their own, which GetUserWebBidsResponse lacks;
 * there a lot's sale can be read only from the lot itself.
 */
export const GetWebBidsResponse = model('GetWebBidsResponse', {
  lots: list(StructsLot),
  sales: map(StructsVente),
  total: integer,
});
export interface GetWebBidsResponse extends ValueOf<typeof GetWebBidsResponse> {}

export const GetUserWebBidsResponse = model('GetUserWebBidsResponse', {
  lots: list(StructsLot),
  total: integer,
});
export interface GetUserWebBidsResponse extends ValueOf<typeof GetUserWebBidsResponse> {}

/**
 * Has the same two fields as GetUserWebBidsResponse but is declared apart, so a field that both
 * need has to be added twice.
 */
export const GetUserWebAbsenteeBidsResponse = model('GetUserWebAbsenteeBidsResponse', {
  lots: list(StructsLot),
  total: integer,
});
export interface GetUserWebAbsenteeBidsResponse extends ValueOf<typeof GetUserWebAbsenteeBidsResponse> {}
