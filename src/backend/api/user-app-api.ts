/*
 * Binds the main back end's account, company search and identity check endpoints to typed methods.
 * A name in braces in a path has a parameter of the same name beside it, so the two must be
 * renamed together.
 */
import { integer, json, text } from '#values/type';
import { mainApi } from '../backends';
import { call, fixed, optional } from '../operations';
import { AnonymizeResponse, CanSelfAnoResponse, ConfirmPhoneRequest, SumsubTokenResponse } from './account';
import { CompanySearchResult, CompanySearchResultAltaresEnrichedOrganization } from './company';
import { DozEditUserInfosRequest, DozUser } from './user';

/**
 * `optional` comes from `operations` here and takes the name used in the request: callers write
 * `frSearchZipCode`, the query says `frSearch_zipCode`. It is not the `optional` of the models,
 * which takes options. `fixed(false)` ties `isEuropean` to one value.
 */
export const UserAppApi = mainApi({
  editUserInfos: call('PATCH /dozVesko/users/{id}', { id: integer, body: DozEditUserInfosRequest }, DozUser),
  resendSmsCode: call('POST /dozVesko/users/{id}/resend-sms-code', { id: integer }, json),
  confirmPhone: call('POST /dozVesko/users/phone/confirm', { body: ConfirmPhoneRequest }, json),
  getUserInfos: call('GET /dozVesko/users', {}, DozUser),
  proCompanySearchGetEnrichedInfo: call(
    'GET /dozVesko/users/pro/company/{duns}',
    { duns: text },
    CompanySearchResultAltaresEnrichedOrganization,
  ),
  proCompanySearch: call(
    'GET /dozVesko/users/pro/company/search',
    {
      countryCode: integer,
      frSearchZipCode: optional(text, 'frSearch_zipCode'),
      frSearchQ: optional(text, 'frSearch_q'),
      otherSearchCompanyName: optional(text, 'otherSearch_companyName'),
      otherSearchRegistrationNumber: optional(text, 'otherSearch_registrationNumber'),
    },
    CompanySearchResult,
  ),
  getSumsubToken: call('GET /dozVesko/users/kyc/token', { isEuropean: fixed(false) }, SumsubTokenResponse),
  requestAnonymize: call('GET /anonymize', {}, AnonymizeResponse),
  canSelfAnonymize: call('GET /can-self-anonymize', {}, CanSelfAnoResponse),
});
export type UserAppApi = InstanceType<typeof UserAppApi>;
