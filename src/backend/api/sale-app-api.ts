/*
 * Binds four GET calls about sales to the main backend, each pairing a route with its parameter
 * types and the model of its reply.
 */
import { boolean, integer, text } from '#values/type';
import { mainApi } from '../backends';
import { call, fixed, integers, optional, texts } from '../operations';
import { GetSaleCardsRequest, GetSaleResponse } from './sale';
import { GetSalePanelResponse } from './sale-panel';
import { GetUpcomingSalesResponse } from './upcoming-sales';

/**
 * GetSaleCardsRequest is passed where the other calls pass their reply model, so despite its name
 * it describes what comes back. includePxdSales is pinned to false with fixed, while dateRange,
 * auctioneer and country may be left out.
 */
export const SaleAppApi = mainApi({
  dozVeskoSaleIdGet: call('GET /dozVesko/sale/{id}', { id: integer, lang: text }, GetSaleResponse),
  getSaleCards: call('GET /dozVesko/sale-cards', { lang: text, saleIds: integers }, GetSaleCardsRequest),
  getSalePanel: call('GET /dozVesko/sale/{id}/panel', { id: integer, lang: text }, GetSalePanelResponse),
  upcomingSales: call(
    'GET /dozVesko/upcoming-sales',
    {
      type: texts,
      dateRange: optional(texts),
      auctioneer: optional(integers),
      country: optional(integers),
      lang: text,
      cat: integers,
      page: integer,
      facet: boolean,
      includePxdSales: fixed(false),
    },
    GetUpcomingSalesResponse,
  ),
});
export type SaleAppApi = InstanceType<typeof SaleAppApi>;
