/*
 * Describes two answers of the same shape, a list of lot cards; being separate models, one can
 * gain a field without the other.
 */
import { model, type ValueOf } from '#values/model';
import { list } from '#values/type';
import { DozLotCard } from './lot';

export const GetBiddedLotsResponse = model('GetBiddedLotsResponse', {
  lots: list(DozLotCard),
});
export interface GetBiddedLotsResponse extends ValueOf<typeof GetBiddedLotsResponse> {}

export const GetTenderedLotsResponse = model('GetTenderedLotsResponse', {
  lots: list(DozLotCard),
});
export interface GetTenderedLotsResponse extends ValueOf<typeof GetTenderedLotsResponse> {}
