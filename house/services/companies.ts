/*
 * Answers company lookups from two lists held in memory, one of French companies and one of
 * foreign ones. A search gives two independent results, either of which is undefined when its
 * fields were left empty, and the dun of a foreign hit can then be handed to byDuns for the single
 * record. Names are compared through plain and numbers through letters, so accents, case and
 * punctuation do not matter.
 */
import { plain } from './search';

/**
 * The extra level is part of the shape: an entry of executives is { executive: { … } }, not the
 * bare person. Without a birth date the key stays, as undefined.
 */
const executive = (firstName: string, lastName: string, birthDate?: string) => ({
  executive: { firstName, lastName, birthDate },
});

/**
 * Meant to be spread into a company, where the street lands under the key address. The country
 * must be a number, because search compares it strictly with Number(countryCode).
 */
const address = (street: string, zipCode: string, city: string, country: number) => ({
  address: street,
  zipCode,
  city,
  country,
});

// biome-ignore format: one company a line
const french = [
  { siren: '901234561', name: 'Galerie du Sablier', activityCode: '47.79Z', ...address('12, rue du Sablier', '75003', 'Paris', 75), executives: [executive('Claire', 'Aubin', '1979-04-12T00:00:00Z'), executive('Marc', 'Aubin', '1976-11-03T00:00:00Z')] },
  { siren: '901234562', name: 'Galerie Verrier', activityCode: '47.79Z', ...address('4, place Verrier', '75009', 'Paris', 75), executives: [executive('Jeanne', 'Verrier', '1984-08-25T00:00:00Z'), executive('Jeanne', 'Verrier', '1952-01-09T00:00:00Z')] },
  { siren: '901234563', name: 'Antiquités Lanoix', activityCode: '47.79Z', additionnalAddress: 'Bâtiment B', ...address('31, quai des Lanternes', '69002', 'Lyon', 75), executives: [] },
  { siren: '901234564', name: 'Cabinet Orfila', activityCode: '47.79Z', zipCode: undefined, executives: [executive('Simon', 'Orfila', '1968-05-21T00:00:00Z')] },
];

// biome-ignore format: one company a line
const foreign = [
  { dun: '370000001', registrationNumber: 'BE0123456789', name: 'Atelier Zonneveld', activityCode: '4779', ...address('8, rue Haute', '1000', 'Bruxelles', 28), executives: [executive('Lotte', 'Zonneveld', '1981-02-17T00:00:00Z')] },
  { dun: '370000002', registrationNumber: 'CHE-101.202.303', name: 'Uhrenhaus Perrin', activityCode: '4777', ...address('5, quai du Lac', '1204', 'Genève', 225), executives: [executive('Luc', 'Perrin', '1970-06-30T00:00:00Z'), executive('Anna', 'Perrin')] },
  { dun: '370000003', registrationNumber: 'GB09876543', name: 'Harrowgate Antiques', activityCode: '4779', ...address('17 Harrow Lane', 'N1 7AA', 'London', 196), executives: [] },
];

/** A number as it is compared, however it was typed. */
const letters = (number: string) => number.replace(/\W/g, '').toUpperCase();

/** The two registers in which professional buyers find their company. */
export const companies = {
  known: [
    ...french.map(({ name, siren }) => `${name} ${siren}`),
    ...foreign.map(({ name, registrationNumber, city }) => `${name} ${registrationNumber} in ${city}`),
  ],
  // The postal code only orders the French hits, it excludes none: "galerie" with 75009 puts
  // Galerie Verrier before Galerie du Sablier. Among the foreign ones a name takes precedence, and
  // the number is read only without it.
  search(query: URLSearchParams) {
    const [name, zip] = [query.get('frSearch_q'), query.get('frSearch_zipCode')];
    const [otherName, number] = [
      query.get('otherSearch_companyName'),
      query.get('otherSearch_registrationNumber'),
    ];
    const holds = (text: string, part: string) => plain(text).includes(plain(part));
    // Matches from the start only: "be 0123" becomes BE0123 and finds BE0123456789. The second
    // condition is needed because every string starts with an empty one, so typing just "--" would
    // otherwise match all.
    const begins = (number: string, typed: string) =>
      letters(number).startsWith(letters(typed)) && letters(typed) !== '';
    // A missing code becomes 0, which no company here has, so the foreign results are then an
    // empty list.
    const country = Number(query.get('countryCode'));
    return {
      reSearchResult: name
        ? {
            results: french
              .filter((company) => holds(company.name, name) || begins(company.siren, name))
              .sort((a, b) => Number(b.zipCode === zip) - Number(a.zipCode === zip)),
          }
        : undefined,
      altaresSearchResult:
        otherName || number
          ? {
              results: foreign
                .filter((company) => company.country === country)
                .filter((company) =>
                  otherName ? holds(company.name, otherName) : begins(company.registrationNumber, number!),
                )
                .map(({ executives: _, ...company }) => company),
            }
          : undefined,
    };
  },
  // Takes the whole dun, exactly as listed, and gives undefined for an unknown one. Unlike the
  // search results, the record keeps its executives; active is set on a copy, so the list stays as
  // it is.
  byDuns(duns: string) {
    const company = foreign.find(({ dun }) => dun === duns);
    return company && { ...company, active: true };
  },
};
