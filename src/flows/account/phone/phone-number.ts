import { AsYouType, type CountryCode, getCountryCallingCode } from 'libphonenumber-js/min';
import type { TextInputFormatter } from '#theme/controls/typed-text';

export interface PhoneNumber {
  /** In international form, "+33612345678"; as far as it has been typed. */
  readonly phoneNumber?: string | undefined;
  readonly dialCode?: string | undefined;
  readonly isoCode?: string | undefined;
}

/** Where a mobile can be from, in the order in which it is offered. */
export const regions =
  `FR GB ES IT CH AL AF DZ AS AD AO AI AG AR AM AW AU AT AZ BS BH BD BB BY BE BZ BJ BM BT BO BA BW BR IO VG
  BN BG BF BI KH CM CA CV BQ KY CF TD CL CN CX CC CO KM CD CG CK CR CI HR CU CW CY CZ DK DJ DM DO EC EG SV
  GQ ER EE ET FK FO FJ FI GF PF GA GM GE DE GH GI GR GL GD GP GU GT GG GN GW GY HT HN HK HU IS IN ID IR IQ
  IE IM IL JM JP JE JO KZ KE KI XK KW KG LA LV LB LS LR LY LI LT LU MO MK MG MW MY MV ML MT MH MQ MR MU YT
  MX FM MD MC MN ME MS MA MZ MM NA NR NP NL NC NZ NI NE NG NU NF KP MP NO OM PK PW PS PA PG PY PE PH PL PT
  PR QA RE RO RU RW BL SH KN LC MF PM VC WS SM ST SA SN RS SC SL SG SX SK SI SB SO ZA KR SS LK SD SR SJ SZ
  SE SY TW TJ TZ TH TL TG TK TO TT TN TR TM TC TV VI UG UA AE US UY UZ VU VA VE VN WF EH YE ZM ZW AX`.split(
    /\s+/,
  ) as CountryCode[];

export const dialCodeOf = (region: CountryCode) => `+${getCountryCallingCode(region)}`;

/** The device's own region; a language alone stands for its largest. */
export function regionOf(locale: string): CountryCode {
  const region = new Intl.Locale(locale.replaceAll('_', '-')).maximize().region as CountryCode;
  return regions.includes(region) ? region : regions[0]!;
}

interface Reading {
  readonly number: PhoneNumber;
  readonly region: CountryCode;
  readonly isValid: boolean;
  /** As people of the region write it. */
  readonly text: string;
}

/** A number may name its region itself, whichever is chosen. */
export function readPhoneNumber(text: string, chosen = regions[0]!): Reading {
  const typed = new AsYouType(chosen);
  typed.input(text);
  const region = typed.getCountry() ?? chosen;
  return {
    number: { phoneNumber: typed.getNumberValue(), dialCode: dialCodeOf(region), isoCode: region },
    region,
    isValid: typed.isValid(),
    text: typed.getNumber()?.formatNational() ?? '',
  };
}

/** Spaces come as the number grows; who deletes is left alone. A pasted one can begin with a bracket or a space. */
export const phoneFormatter =
  (region: CountryCode): TextInputFormatter =>
  (text, previous, isPasted) =>
    isPasted || text.length > previous.length
      ? new AsYouType(region).input(text.replace(/^[^\d+]+|\s/g, ''))
      : text;
