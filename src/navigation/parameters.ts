interface Parameter<T> {
  /** Nothing when the text says nothing that makes sense. */
  read: (text: string) => T | undefined;
  write: (value: T) => string;
}

const number: Parameter<number> = {
  read: (text) => (/^\d+$/.test(text) ? Number(text) : undefined),
  write: String,
};
const text: Parameter<string> = { read: (value) => value, write: (value) => value };
const flag: Parameter<boolean> = { read: (value) => value === 'true', write: String };
/** On whatever it is set to. */
const mark: Parameter<true> = { read: () => true, write: String };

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

const lotOrigin: Parameter<LotsDetailOrigin> = {
  read: (value) => lotsDetailOrigins.find((origin) => origin === value),
  write: (value) => value,
};

/** What can stand in the path of a location. */
export const pathParameters = { lotId: number, saleId: number, alertId: number };

/** What pages hand to one another in the query of a location, always in this order. */
export const queryParameters = {
  origin: lotOrigin,
  selected: number,
  live: flag,
  forceLive: flag,
  lotId: number,
  query: text,
  shouldBack: flag,
  categoryId: number,
  defaultTab: number,
  search: text,
  myReg: mark,
  paymentId: text,
  email: text,
};

type Values<Table> = { [Key in keyof Table]: Table[Key] extends Parameter<infer T> ? T : never };

export type PathParams = Values<typeof pathParameters>;
export type CustomQueryParams = Partial<Values<typeof queryParameters>>;

export type PathKey = keyof PathParams;
export type QueryKey = keyof CustomQueryParams;

/** The parameters that are present. */
export function toQuery(
  values: Readonly<Record<string, unknown>>,
  keys: readonly QueryKey[],
): URLSearchParams {
  const query = new URLSearchParams();
  for (const [key, parameter] of Object.entries(queryParameters) as [QueryKey, Parameter<unknown>][]) {
    if (keys.includes(key) && values[key] !== undefined) query.set(key, parameter.write(values[key]));
  }
  return query;
}
