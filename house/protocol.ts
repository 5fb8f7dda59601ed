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
import { orderedObject } from '#platform/json';
import { type Registry, read, write } from '#values/registry';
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

interface Row {
  readonly method: string;
  readonly path: string;
  readonly result?: Readable<unknown>;
}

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
 * An answer as the app's own model writes it. The house's records hold more than any one model asks for: the
 * model takes its own keys, and fails when one is missing.
 */
export function asAnswer(operation: string, record: unknown): unknown {
  const { registry, result } = operations.get(operation) ?? {};
  if (!registry || !result) return record;
  return write(registry, result as Type<unknown>, read(registry, result, record));
}

/** Entries keyed by ids keep their order on the wire, which a plain object would lose. */
export const inOrder = (entries: Iterable<readonly [unknown, unknown]>): object =>
  orderedObject([...entries].map(([key, value]) => [String(key), value]));
