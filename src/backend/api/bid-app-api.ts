/*
 * Declares the reads for tendered lots, bidded lots and the highest online bids. The fixed type
 * needs no argument: passing only lang "fr" still asks for
 * "/dozVesko/bidded-lots?lang=fr&type=future".
 */
import { text } from '#values/type';
import { mainApi } from '../backends';
import { call, fixed } from '../operations';
import { PassOnlineBidsResponse } from './bid';
import { GetBiddedLotsResponse, GetTenderedLotsResponse } from './bidded-lots';

export const BidAppApi = mainApi({
  getTenderedLots: call('GET /dozVesko/tendered-lots', { lang: text }, GetTenderedLotsResponse),
  getHighestOnlineBids: call('GET /dozVesko/online/highest-bids', {}, PassOnlineBidsResponse),
  getBiddedLots: call(
    'GET /dozVesko/bidded-lots',
    { lang: text, type: fixed('future') },
    GetBiddedLotsResponse,
  ),
});
export type BidAppApi = InstanceType<typeof BidAppApi>;
