/*
 * Describes companies as found in two sources, and the people who run them. A search answer holds
 * the results of both sources side by side; the enriched organisation is one company with its
 * executives and whether it is active.
 */
import { model, required, type ValueOf } from '#values/model';
import { boolean, dateTime, integer, list, text } from '#values/type';

/**
 * Identified by two required texts. The spelling additionnalAddress is the same in all three
 * company models, so code that reads them has to keep it.
 */
export const AltaresSearchResult = model('AltaresSearchResult', {
  activityCode: text,
  additionnalAddress: text,
  address: text,
  city: text,
  country: integer,
  dun: required(text),
  name: text,
  registrationNumber: required(text),
  zipCode: text,
});
export interface AltaresSearchResult extends ValueOf<typeof AltaresSearchResult> {}

export const AltaresSearchResults = model('AltaresSearchResults', {
  results: list(AltaresSearchResult),
});
export interface AltaresSearchResults extends ValueOf<typeof AltaresSearchResults> {}

export const Executive = model('Executive', {
  birthDate: dateTime,
  firstName: text,
  lastName: text,
});
export interface Executive extends ValueOf<typeof Executive> {}

/**
 * Only a wrapper: the name is one level down, at executive.firstName. AltaresExecutive has the
 * same shape but is a model of its own.
 */
export const FrenchExecutive = model('FrenchExecutive', {
  executive: Executive,
});
export interface FrenchExecutive extends ValueOf<typeof FrenchExecutive> {}

/**
 * Requires siren where the other source requires dun and registrationNumber, and already lists the
 * executives, which AltaresSearchResult does not.
 */
export const RechercheEntrepriseSearchResult = model('RechercheEntrepriseSearchResult', {
  activityCode: text,
  additionnalAddress: text,
  address: text,
  city: text,
  country: integer,
  executives: list(FrenchExecutive),
  name: text,
  siren: required(text),
  zipCode: text,
});
export interface RechercheEntrepriseSearchResult extends ValueOf<typeof RechercheEntrepriseSearchResult> {}

export const RechercheEntrepriseSearchResults = model('RechercheEntrepriseSearchResults', {
  results: list(RechercheEntrepriseSearchResult),
});
export interface RechercheEntrepriseSearchResults extends ValueOf<typeof RechercheEntrepriseSearchResults> {}

/**
 * Each half is an object around a list, so the companies are at altaresSearchResult.results and
 * reSearchResult.results.
 */
export const CompanySearchResult = model('CompanySearchResult', {
  altaresSearchResult: AltaresSearchResults,
  reSearchResult: RechercheEntrepriseSearchResults,
});
export interface CompanySearchResult extends ValueOf<typeof CompanySearchResult> {}

export const AltaresExecutive = model('AltaresExecutive', {
  executive: Executive,
});
export interface AltaresExecutive extends ValueOf<typeof AltaresExecutive> {}

/**
 * Repeats all fields of AltaresSearchResult and adds active and executives; a change to a common
 * field has to be made in both.
 */
export const CompanySearchResultAltaresEnrichedOrganization = model(
  'CompanySearchResultAltaresEnrichedOrganization',
  {
    active: boolean,
    activityCode: text,
    additionnalAddress: text,
    address: text,
    city: text,
    country: integer,
    dun: required(text),
    executives: list(AltaresExecutive),
    name: text,
    registrationNumber: required(text),
    zipCode: text,
  },
);
export interface CompanySearchResultAltaresEnrichedOrganization
  extends ValueOf<typeof CompanySearchResultAltaresEnrichedOrganization> {}

/**
 * The field holds a wrapper, so the last name is at executive.executive.lastName.
 */
export const ProCompanyGetUserExecutiveResponse = model('ProCompanyGetUserExecutiveResponse', {
  executive: AltaresExecutive,
});
export interface ProCompanyGetUserExecutiveResponse
  extends ValueOf<typeof ProCompanyGetUserExecutiveResponse> {}
