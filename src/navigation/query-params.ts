const lotsDetailOrigins = [
  'recommended',
  'search',
  'category',
  'sale',
  'myLotsForSale',
  'details',
  'futurFavorites',
  'pastFavorites',
  'alerts',
  'singleHitAlert',
  'tenders',
  'bids',
  'similarLots',
] as const;

/** Where a lot's page was opened from, which decides the list that its pager swipes through. */
export type LotsDetailOrigin = (typeof lotsDetailOrigins)[number];

/** A lot that comes from no list known here is shown alone. */
export const LotsDetailOrigin = {
  fromString: (text: string | null): LotsDetailOrigin =>
    lotsDetailOrigins.find((origin) => origin === text) ?? 'details',
};

/** Every query parameter that pages hand to one another. */
export interface CustomQueryParams {
  origin?: LotsDetailOrigin;
  selected?: number;
  forceLive?: boolean;
  lotId?: number;
  query?: string;
  shouldBack?: boolean;
  categoryId?: number;
  defaultTab?: number;
}

const order = [
  'origin',
  'selected',
  'forceLive',
  'lotId',
  'query',
  'shouldBack',
  'categoryId',
  'defaultTab',
] as const satisfies (keyof CustomQueryParams)[];

/** The parameters that are present, always in the same order. */
export function toQuery(parameters: CustomQueryParams): URLSearchParams {
  const query = new URLSearchParams();
  for (const key of order) {
    const value = parameters[key];
    if (value !== undefined) query.set(key, String(value));
  }
  return query;
}
