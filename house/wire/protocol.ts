/*
 * Shapes the house's answers with the app's own API models. On import, the operations that the API
 * classes declare are gathered into one table, keyed by method and path, each with the serializers
 * of its family. Writing an answer looks up its operation there, passes the record through the
 * model, applies an optional change and turns the result into text. Keys that must keep their
 * order carry a mark through all these steps and lose it only in the finished text.
 */
import { AbsenteebidAppApi } from '../../src/backend/api/absenteebid-app-api';
import { AlertApi } from '../../src/backend/api/alert-api';
import { AlertAppApi } from '../../src/backend/api/alert-app-api';
import { BidAppApi } from '../../src/backend/api/bid-app-api';
import { FavoritesAppApi } from '../../src/backend/api/favorites-app-api';
import { HotelApi } from '../../src/backend/api/hotel-api';
import { LiveAppApi } from '../../src/backend/api/live-app-api';
import { LotApi } from '../../src/backend/api/lot-api';
import { LotAppApi } from '../../src/backend/api/lot-app-api';
import { MiscApi } from '../../src/backend/api/misc-api';
import { RegistrationAppApi } from '../../src/backend/api/registration-app-api';
import { SaleApi } from '../../src/backend/api/sale-api';
import { SaleAppApi } from '../../src/backend/api/sale-app-api';
import { SearchApi } from '../../src/backend/api/search-api';
import { standardSerializers as main } from '../../src/backend/api/serializers';
import { StatsAppApi } from '../../src/backend/api/stats-app-api';
import { StreamAppApi } from '../../src/backend/api/stream-app-api';
import { TransportQuoteApi } from '../../src/backend/api/transport-quote-api';
import { TransporterApi } from '../../src/backend/api/transporter-api';
import { UserApi } from '../../src/backend/api/user-api';
import { UserAppApi } from '../../src/backend/api/user-app-api';
import { PaymentApi } from '../../src/backend/api_payment/payment-api';
import { standardSerializers as payment } from '../../src/backend/api_payment/serializers';
import { AuthTyrnApi } from '../../src/backend/auth_api/auth-tyrn-api';
import { standardSerializers as auth } from '../../src/backend/auth_api/serializers';
import { OnlineBidsApi } from '../../src/backend/online_api/online-bids-api';
import { standardSerializers as online } from '../../src/backend/online_api/serializers';
import { writeJson } from '../../src/platform/json';
import { type Registry, read } from '../../src/values/registry';
import type { Readable, Type } from '../../src/values/type';

/**
 * These share the main serializers; an API with serializers of its own belongs in the list of rows
 * below instead.
 */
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

interface Row {
  readonly method: string;
  readonly path: string;
  /**
   * Without it there is no model, and the record is written as it stands.
   */
  readonly result?: Readable<unknown>;
}

/**
 * One pair for each declared operation. A GET of "/x" in the authentication API is keyed "GET
 * /tyrn/x", the same form that the gateway builds from `below`. Should two rows share a key, the
 * Map keeps the later one.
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

/**
 * A control character in front makes "350" an ordinary string key. Plain objects list 12 before
 * 350 whatever the order of insertion; marked keys stay as they were inserted.
 */
const mark = '\u0001';

/** An object sorts keys like "350" to the front. Marked, they keep their place until the answer is written. */
export const inOrder = (entries: Iterable<readonly [unknown, unknown]>): object =>
  Object.fromEntries([...entries].map(([key, value]) => [`${mark}${key}`, value]));

/**
 * An answer as the app's own model writes it. The house's records hold more than any one model asks for: the
 * model takes its own keys, and fails when one is missing.
 */
export function answerText(operation: string, record: unknown, change = (json: unknown) => json): string {
  // An unknown operation finds neither registry nor result and also falls back to the bare record.
  const { registry, result } = operations.get(operation) ?? {};
  const json = registry && result ? (result as Type<unknown>).write(read(registry, result, record)) : record;
  // The change comes after the model, so a patch may put in values that the model itself would not
  // write. JSON text shows the mark as a backslash and u0001, hence the escaped form here; the
  // opening quote in the search ties it to the start of a string.
  return writeJson(change(json)).replaceAll('"\\u0001', '"');
}
