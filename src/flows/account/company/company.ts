/*
 * Brings companies from two registers into one shape and turns the chosen one into changes to the
 * user's record. The two "from" functions build a Company, numberOf and label serve to identify
 * and show it, and userChangesOf joins it with the executive who was picked. Whether the company's
 * address goes along depends on the address and the number that the user's record already has.
 */
import type { AltaresSearchResult, Executive, RechercheEntrepriseSearchResult } from '#backend/api/company';
import type { DozUser } from '#backend/api/user';
import { mainAddressChanges } from '../../address/postal-address-form';

/**
 * Written as countryId on each company from the French register, and compared with the country of
 * the search to choose its texts.
 */
export const france = 75;

interface Place {
  readonly address: string | undefined;
  readonly additionalAddress: string | undefined;
  readonly zipCode: string | undefined;
  readonly city: string | undefined;
  readonly countryId: number;
}

/**
 * The type and the constant below share a name, so one import gives both. French companies carry a
 * siren, those from Altares a registrationNumber and a duns.
 */
export interface Company extends Place {
  readonly name: string | undefined;
  readonly activityCode: string | undefined;
  readonly registrationNumber?: string;
  readonly duns?: string;
  readonly siren?: string;
}

type Found = Pick<
  AltaresSearchResult,
  'activityCode' | 'additionnalAddress' | 'address' | 'city' | 'name' | 'zipCode'
>;

/**
 * Maps the fields that both registers have in common. The double "n" in additionnalAddress is how
 * the search result spells it; from here on the name is additionalAddress.
 */
const fromRegister = (found: Found, countryId: number) => ({
  name: found.name,
  activityCode: found.activityCode,
  address: found.address,
  additionalAddress: found.additionnalAddress,
  zipCode: found.zipCode,
  city: found.city,
  countryId,
});

/**
 * The siren goes first and the registration number steps in only when the siren is null or
 * undefined. The user's siret is filled from this and compared with it, so both have to use the
 * same function.
 */
const numberOf = ({ siren, registrationNumber }: Company) => siren ?? registrationNumber;

export const Company = {
  fromFrenchEntreprise: (found: RechercheEntrepriseSearchResult): Company => ({
    ...fromRegister(found, france),
    siren: found.siren,
  }),

  // The country is passed in by the caller, as it is not among the fields taken from the result.
  // Its "dun" becomes "duns" here.
  fromAltares: (found: Found & { dun: string; registrationNumber: string }, countryId: number): Company => ({
    ...fromRegister(found, countryId),
    registrationNumber: found.registrationNumber,
    duns: found.dun,
  }),

  /** By which the registers know it. */
  numberOf,

  label: (company: Company) => `${numberOf(company) ?? ''}, ${company.name ?? ''}`,

  getAddressLabel(company: Company, countries: ReadonlyMap<number, string>) {
    const { address = '', additionalAddress, zipCode = '', city = '', countryId } = company;
    if (additionalAddress) return `${address} ${additionalAddress}`;
    // With "12 rue Haute", "69001", "Lyon" and an id that the map knows as "France", this gives
    // "12 rue Haute 69001 Lyon, France". An id that the map lacks leaves nothing after the comma.
    return `${address} ${zipCode} ${city}, ${countries.get(countryId) ?? ''}`;
  },
};

/**
 * Only a whole address takes the place of the user's own, and only once for each company: it may have been corrected
 * since.
 */
const bringsAddress = (company: Company, user: DozUser | undefined) =>
  !user?.address ||
  (user.siret !== numberOf(company) && Boolean(company.address && company.zipCode && company.city));

/** As the record of the user who leads the company has them. */
export const userChangesOf = (company: Company, executive: Executive, user: DozUser | undefined) => ({
  company: company.name,
  siret: numberOf(company),
  activityCode: company.activityCode,
  duns: company.duns,
  ...(bringsAddress(company, user) && mainAddressChanges(user, addressOf(company))),
  firstName: executive.firstName,
  lastName: executive.lastName,
  birthDate: executive.birthDate?.toISOString(),
});

/**
 * Translates to the field names of the user's record, where "adress" has one "d" and the country
 * is a string. An empty street counts as none: address "" with city "Lyon" is sent as adress
 * "Lyon".
 */
const addressOf = ({ address, additionalAddress, zipCode, city = '', countryId }: Company) => ({
  // Without a street the account would never be complete.
  adress: address || city,
  adressComplement: additionalAddress ?? '',
  postalCode: zipCode ?? '',
  city,
  userState: '',
  country: String(countryId),
});
