/*
 * Gathers the operations of the app's API clients into one table, keyed by method and path, and
 * uses it to write the house's records as answers. `rows` pairs each operation with the registry
 * of the API it belongs to, since the four APIs bring their own serializers. `answerText` looks an
 * operation up, passes the record through its model, lets the caller change the JSON and turns it
 * into text. `inOrder` prepares objects for that last step, which removes the marks it set.
 */
import { AbsenteebidAppApi } from '#backend/api/absenteebid-app-api';
import { AlertApi } from '#backend/api/alert-api';
import { AlertAppApi } from '#backend/api/alert-app-api';
import { BidAppApi } from '#backend/api/bid-app-api';
import { FavoritesAppApi } from '#backend/api/favorites-app-api';
import { HotelApi } from '#backend/api/hotel-api';
import { LiveAppApi } from '#backend/api/live-app-api';
import { LotApi } from '#backend/api/lot-api';
import { LotAppApi } from '#backend/api/lot-app-api';
import { MiscApi } from '#backend/api/misc-api';
import { RegistrationAppApi } from '#backend/api/registration-app-api';
import { SaleApi } from '#backend/api/sale-api';
import { SaleAppApi } from '#backend/api/sale-app-api';
import { SearchApi } from '#backend/api/search-api';
import { standardSerializers as main } from '#backend/api/serializers';
import { StatsAppApi } from '#backend/api/stats-app-api';
import { StreamAppApi } from '#backend/api/stream-app-api';
import { TransportQuoteApi } from '#backend/api/transport-quote-api';
import { TransporterApi } from '#backend/api/transporter-api';
import { UserApi } from '#backend/api/user-api';
import { UserAppApi } from '#backend/api/user-app-api';
import { PaymentApi } from '#backend/api_payment/payment-api';
import { standardSerializers as payment } from '#backend/api_payment/serializers';
import { AuthTyrnApi } from '#backend/auth_api/auth-tyrn-api';
import { standardSerializers as auth } from '#backend/auth_api/serializers';
import { OnlineBidsApi } from '#backend/online_api/online-bids-api';
import { standardSerializers as online } from '#backend/online_api/serializers';
import { writeJson } from '#platform/json';
import { type Registry, read } from '#values/registry';
import type { Readable, Type } from '#values/type';

const mainApis = [
  AbsenteebidAppApi,
  AlertApi,
  AlertAppApi,
  BidAppApi,
  FavoritesAppApi,
  HotelApi,
  LiveAppApi,
  LotApi,
  LotAppApi,
  MiscApi,
  RegistrationAppApi,
  SaleApi,
  SaleAppApi,
  SearchApi,
  StatsAppApi,
  StreamAppApi,
  TransportQuoteApi,
  TransporterApi,
  UserApi,
  UserAppApi,
];

/**
 * The part of a client's operation that is used here; `result` is absent where no model for the
 * answer is declared.
 */
interface Row {
  readonly method: string;
  readonly path: string;
  readonly result?: Readable<unknown>;
}

/**
 * `below` goes between method and path, so a path `/x` of the authentication becomes `/tyrn/x` in
 * the key. Keys must differ across the APIs, as a later row would replace an earlier one in the
 * map.
 */
const rows = [
  ...mainApis.map(({ operations }) => ({ operations, registry: main, below: '' })),
  { operations: AuthTyrnApi.operations, registry: auth, below: '/tyrn' },
  { operations: OnlineBidsApi.operations, registry: online, below: '' },
  { operations: PaymentApi.operations, registry: payment, below: '' },
].flatMap(({ operations, registry, below }) =>
  Object.values<Row>(operations).map(
    ({ method, path, result }) => [`${method} ${below}${path}`, { registry, result }] as const,
  ),
);

/** What the app asks for and expects back, by method and path; the authentication's paths begin with /tyrn. */
export const operations: ReadonlyMap<string, { registry: Registry; result?: Readable<unknown> }> = new Map(
  rows,
);

const mark = '\u0001';

/** An object sorts keys like "350" to the front. Marked, they keep their place until the answer is written. */
export const inOrder = (entries: Iterable<readonly [unknown, unknown]>): object =>
  Object.fromEntries([...entries].map(([key, value]) => [`${mark}${key}`, value]));

/**
 * An answer as the app's own model writes it. The house's records hold more than any one model asks for: the
 * model takes its own keys, and fails when one is missing.
 */
export function answerText(operation: string, record: unknown, change = (json: unknown) => json): string {
  // An operation that isn't in the table, or has no `result`, gets its record written as it is.
  // `change` works on the JSON after the model, so it can add what the model wouldn't let through.
  const { registry, result } = operations.get(operation) ?? {};
  const json = registry && result ? (result as Type<unknown>).write(read(registry, result, record)) : record;
  return writeJson(change(json)).replaceAll('"\\u0001', '"');
}
