/*
 * Describes the reply listing live autobids, where each entry embeds a whole Lot and a flag for
 * whether the autobid won.
 */
import { model, type ValueOf } from '#values/model';
import { boolean, integer, list } from '#values/type';
import { Lot } from '../older-lot';

export const Autobid = model('Autobid', {
  hasAutobidWon: boolean,
  id: integer,
  lot: Lot,
});
export interface Autobid extends ValueOf<typeof Autobid> {}

export const GetLiveAutobidsResponse = model('GetLiveAutobidsResponse', {
  autobids: list(Autobid),
});
export interface GetLiveAutobidsResponse extends ValueOf<typeof GetLiveAutobidsResponse> {}
