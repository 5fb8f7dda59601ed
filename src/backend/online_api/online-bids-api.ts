/*
 * Turns a table of four POST calls into a class with a method for each row. `lotId` fills the
 * placeholder in the path, `body` is written by its model, and each answer is read as a
 * `BidResponse`.
 */
import { integer } from '#values/type';
import { onlineApi } from '../backends';
import { call } from '../operations';
import { Bid, BidAmount, BidResponse } from './bid';

export const OnlineBidsApi = onlineApi({
  bidPost: call('POST /bid', { body: Bid }, BidResponse),
  autobidsPost: call('POST /autobids', { body: Bid }, BidResponse),
  autobidsLotIdEditPost: call(
    'POST /autobids/{lotId}/edit',
    { lotId: integer, body: BidAmount },
    BidResponse,
  ),
  autobidsLotIdDeletePost: call('POST /autobids/{lotId}/delete', { lotId: integer }, BidResponse),
});
export type OnlineBidsApi = InstanceType<typeof OnlineBidsApi>;
