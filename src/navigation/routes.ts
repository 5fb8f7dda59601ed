import { encodeSegment } from '#platform/address';
import { type Frame, type Given, type PageName, pageOf } from './pages';
import { toQuery } from './parameters';

/** A place in the table of locations. */
export interface Route {
  /** Segments below the parent's; ":" marks a parameter. */
  path: string;
  name?: string;
  page?: PageName;
  /** The frame that its page has here, in place of its own. */
  frame?: Frame;
  redirect?: (match: { params: Params; query: URLSearchParams }) => string;
  children?: Route[];
}

export type Params = Readonly<Record<string, string>>;

const at = (page: PageName, name?: string, children?: Route[]): Route => ({
  path: pageOf(page).path,
  page,
  name,
  children,
});

/** A lot leads on to its sale, a sale to its lots, and so on as deep as the buyer goes. */
function lotStack(name: string, path?: string): Route {
  return {
    ...at('LotDetailsLayout', name),
    ...(path && { path }),
    get children() {
      return [saleStack(`${name}_sale`)];
    },
  };
}

function saleStack(name: string, path?: string): Route {
  return {
    ...at('SaleDetailsPage', name),
    ...(path && { path }),
    get children() {
      return [lotStack(`${name}_lot`)];
    },
  };
}

const alertLotsStack = (name: string) => at('LotPerAlertPage', name, [lotStack(`${name}_lot`)]);

/** The addresses of the brand's web site that open the app, with and without the site's language prefix. */
const webLinks: Route[] = (
  [
    ['recommended', () => '/sales'],
    ['auctions/future', () => '/sales/planning'],
    ['l/:lotId', ({ params }) => `/sales/lot/${encodeSegment(params.lotId!)}`],
    ['v/:saleId', ({ params }) => `/sales/details/${encodeSegment(params.saleId!)}`],
    [
      's',
      ({ query }) => {
        const search = query.get('query')?.trim();
        return search ? `/sales/search?${new URLSearchParams({ search })}` : '/sales/search';
      },
    ],
    ['account/alerts', () => '/favorites?defaultTab=2'],
  ] satisfies [string, NonNullable<Route['redirect']>][]
).flatMap(([path, redirect]) => [
  { path: `/app-friendly/${path}`, redirect },
  { path: `/app-friendly/:lang/${path}`, redirect },
]);

/** Which pages lie over which. */
export const routes: Route[] = [
  { path: '/', redirect: () => '/sales' },
  { path: '/app-friendly', redirect: () => '/sales' },
  ...webLinks,
  at('SalesLayout', 'home', [
    { ...saleStack('home_sale_details', 'details/:saleId'), frame: { resizes: true } },
    lotStack('lot'),
    at('SalesPlanningLayout', 'planning', [saleStack('sale'), at('ExhibitionLayout', 'exhibition')]),
    at('SaleSearchLayout', 'search', [lotStack('search_lot')]),
    at('CategoryLayout', 'category', [lotStack('category_lot')]),
  ]),
  at('UserProfileLayout', 'profile', [
    at('IdentifiantPage', undefined, [at('UpdatePasswordPage')]),
    at('PersonalInformationsPage'),
    at('NotificationPreferencesLayout'),
    at('TermsPage'),
    at('PrivacyPage'),
    at('FaqPage'),
    at('AddressPage', undefined, [at('DeliveryAddressFormPage'), at('MainAddressFormPage')]),
  ]),
  at('FollowedLotsPage', 'favorites', [
    saleStack('favorites_sale'),
    lotStack('favorites_lot'),
    lotStack('singleHitAlert_lot', 'alert/:alertId/lot/:lotId'),
    at('FullAlertListPage', 'favorites_alerts', [alertLotsStack('favorites_alerts_lots')]),
    alertLotsStack('favorites_alertsLots'),
  ]),
  at('MyBidsPage', 'my-sales', [saleStack('my-sales_sale'), lotStack('my-sales_lot')]),
  at('CheatCodeLayout', 'cheatCode', [at('NotificationManager'), at('ThemeTestLayout')]),
  at('ForgetPasswordEmailForm', 'forgot-password'),
  at('ForgetPasswordPasswordForm', 'reset-password'),
  at('PaymentReturnPage', 'payment-return'),
];

/** One page of a location. */
export interface Match {
  route: Route;
  /** The parameters of this page's segments, and those of the pages below it that it doesn't name again. */
  params: Params;
  /** The path up to and with this page. */
  path: string;
}

const segmentsOf = (path: string) => path.split('/').filter(Boolean);

function matchSegments(pattern: string[], given: string[], start: number): Params | undefined {
  if (given.length - start < pattern.length) return undefined;
  const params: Record<string, string> = {};
  for (const [index, expected] of pattern.entries()) {
    const actual = given[start + index]!;
    if (expected.startsWith(':')) {
      try {
        params[expected.slice(1)] = decodeURIComponent(actual);
      } catch {
        return undefined;
      }
    } else if (expected !== actual) return undefined;
  }
  return params;
}

function matchBelow(table: Route[], given: string[], start: number, below: Params): Match[] | undefined {
  for (const route of table) {
    const pattern = segmentsOf(route.path);
    const own = matchSegments(pattern, given, start);
    if (!own) continue;
    const end = start + pattern.length;
    const match = { route, params: { ...below, ...own }, path: `/${given.slice(0, end).join('/')}` };
    if (end === given.length) return [match];
    const rest = route.children && matchBelow(route.children, given, end, match.params);
    if (rest) return [match, ...rest];
  }
  return undefined;
}

/** The pages of a path from the bottom up, or nothing when it leads nowhere. */
export function matchPath(path: string): Match[] | undefined {
  return matchBelow(routes, segmentsOf(path), 0, {});
}

const keysOf = (path: string) => [...path.matchAll(/:(\w+)/g)].map(([, key]) => key!);

type Values = Readonly<Record<string, unknown>>;

/** The page's place among these, or nothing. Of several it is the one that says most of what is given. */
const placeAmong = (places: Route[], page: PageName, values: Values): Route | undefined =>
  places
    .filter((route) => route.page === page && keysOf(route.path).every((key) => values[key] !== undefined))
    .sort((one, other) => keysOf(other.path).length - keysOf(one.path).length)[0];

/** Lots and sales nest without end, but each page stands somewhere near the root. */
const deepest = 4;

function ownPlace(page: PageName, values: Values): Route {
  let level = routes;
  for (let depth = 0; depth < deepest; depth++) {
    const place = placeAmong(level, page, values);
    if (place) return place;
    level = level.flatMap(({ path, children = [] }) =>
      children.map((route) => ({ ...route, path: `${path}/${route.path}` })),
    );
  }
  throw new Error(`${page} has no place for these parameters`);
}

function fill({ path, page }: Route, values: Values, below = ''): string {
  const query = toQuery(values, pageOf(page!).query ?? []).toString();
  const full = path.replace(/:(\w+)/g, (_, key: string) => encodeSegment(String(values[key])));
  return `${below}${full}${query && `?${query}`}`;
}

/** The location of a page at its own place. */
export function pathOf<Name extends PageName>(page: Name, ...[params]: Given<Name>): string {
  const values: Values = params ?? {};
  return fill(ownPlace(page, values), values);
}

/** The location of a page directly over another one, where the table has it there. */
export function pathOver<Name extends PageName>(
  below: PageName | { route?: Route; path?: string },
  page: Name,
  ...[params]: Given<Name>
): string | undefined {
  const values: Values = params ?? {};
  const { route, path } =
    typeof below === 'string' ? { route: ownPlace(below, {}), path: pathOf(below as 'SalesLayout') } : below;
  const place = placeAmong(route?.children ?? [], page, values);
  return place && fill(place, values, `${path}/`);
}
