import { encodeSegment } from '#platform/address';

/** Where a location leads: the page's name, bound to its screen by the app. */
export type PageName =
  | 'SalesLayout'
  | 'SaleDetailsPage'
  | 'LotDetailsLayout'
  | 'SalesPlanningLayout'
  | 'ExhibitionLayout'
  | 'SaleSearchLayout'
  | 'UserProfileLayout'
  | 'IdentifiantPage'
  | 'UpdatePasswordPage'
  | 'PersonalInformationsPage'
  | 'NotificationPreferencesLayout'
  | 'TermsPage'
  | 'PrivacyPage'
  | 'FaqPage'
  | 'AddressPage'
  | 'DeliveryAddressFormPage'
  | 'MainAddressFormPage'
  | 'FollowedLotsPage'
  | 'LotPerAlertPage'
  | 'FullAlertListPage'
  | 'MyBidsPage'
  | 'CheatCodeLayout'
  | 'NotificationManager'
  | 'ThemeTestLayout'
  | 'ForgetPasswordEmailForm'
  | 'ForgetPasswordPasswordForm'
  | 'UnknownPathPage';

export interface Route {
  /** Segments below the parent's; ":" marks a parameter. */
  path: string;
  name?: string;
  page?: PageName;
  /** The tab roots cross-fade, all other pages slide in. */
  fades?: boolean;
  /** Covers the tab bar too. */
  outsideShell?: boolean;
  /** Only for signed-in users; the others land on the home page. */
  guarded?: boolean;
  redirect?: (match: { params: Params; query: URLSearchParams }) => string;
  children?: Route[];
}

export type Params = Readonly<Record<string, string>>;

export const lotIdKey = 'lotId';
export const saleIdKey = 'saleId';
export const alertIdKey = 'alertId';
export const searchKey = 'search';

/** A lot leads on to its sale, a sale to its lots, and so on as deep as the buyer goes. */
function lotStack(name: string): Route {
  return {
    path: `lot/:${lotIdKey}`,
    name,
    page: 'LotDetailsLayout',
    get children() {
      return [saleStack(`${name}_sale`)];
    },
  };
}

function saleStack(name: string, path = `sales/:${saleIdKey}`): Route {
  return {
    path,
    name,
    page: 'SaleDetailsPage',
    get children() {
      return [lotStack(`${name}_lot`)];
    },
  };
}

function alertLotsStack(name: string): Route {
  return {
    path: `alert/:${alertIdKey}/lots`,
    name,
    page: 'LotPerAlertPage',
    children: [lotStack(`${name}_lot`)],
  };
}

/** The addresses of the brand's web site that open the app, with and without the site's language prefix. */
const webLinks: Route[] = (
  [
    ['recommended', () => '/sales'],
    ['auctions/future', () => '/sales/planning'],
    [`l/:${lotIdKey}`, ({ params }) => `/sales/lot/${encodeSegment(params[lotIdKey]!)}`],
    [`v/:${saleIdKey}`, ({ params }) => `/sales/details/${encodeSegment(params[saleIdKey]!)}`],
    [
      's',
      ({ query }) => {
        const text = query.get('query')?.trim();
        return text ? `/sales/search?${new URLSearchParams({ [searchKey]: text })}` : '/sales/search';
      },
    ],
    ['account/alerts', () => '/favorites?defaultTab=2'],
  ] satisfies [string, NonNullable<Route['redirect']>][]
).flatMap(([path, redirect]) => [
  { path: `/app-friendly/${path}`, redirect },
  { path: `/app-friendly/:lang/${path}`, redirect },
]);

export const routes: Route[] = [
  { path: '/', redirect: () => '/sales' },
  { path: '/app-friendly', redirect: () => '/sales' },
  ...webLinks,
  {
    path: '/sales',
    name: 'home',
    page: 'SalesLayout',
    fades: true,
    children: [
      saleStack('home_sale_details', `details/:${saleIdKey}`),
      lotStack('lot'),
      {
        path: 'planning',
        name: 'planning',
        page: 'SalesPlanningLayout',
        children: [
          saleStack('sale'),
          { path: `exhibition/:${saleIdKey}`, name: 'exhibition', page: 'ExhibitionLayout' },
        ],
      },
      { path: 'search', name: 'search', page: 'SaleSearchLayout', children: [lotStack('search_lot')] },
      { path: 'category', name: 'category', page: 'SaleSearchLayout', children: [lotStack('category_lot')] },
    ],
  },
  {
    path: '/profile',
    name: 'profile',
    page: 'UserProfileLayout',
    guarded: true,
    children: [
      {
        path: 'identifiant',
        page: 'IdentifiantPage',
        children: [{ path: 'update-password', page: 'UpdatePasswordPage' }],
      },
      { path: 'personal-informations', page: 'PersonalInformationsPage' },
      { path: 'notification-preferences', page: 'NotificationPreferencesLayout' },
      { path: 'cgu', page: 'TermsPage' },
      { path: 'privacy', page: 'PrivacyPage' },
      { path: 'faq', page: 'FaqPage' },
      {
        path: 'address',
        page: 'AddressPage',
        children: [
          { path: 'editDeliv', page: 'DeliveryAddressFormPage' },
          { path: 'editMain', page: 'MainAddressFormPage' },
        ],
      },
    ],
  },
  {
    path: '/favorites',
    name: 'favorites',
    page: 'FollowedLotsPage',
    fades: true,
    children: [
      saleStack('favorites_sale'),
      lotStack('favorites_lot'),
      {
        path: `alert/:${alertIdKey}/lot/:${lotIdKey}`,
        name: 'singleHitAlert_lot',
        page: 'LotDetailsLayout',
        children: [saleStack('singleHitAlert_lot_sale')],
      },
      {
        path: 'alerts',
        name: 'favorites_alerts',
        page: 'FullAlertListPage',
        children: [alertLotsStack('favorites_alerts_lots')],
      },
      alertLotsStack('favorites_alertsLots'),
    ],
  },
  {
    path: '/my-sales',
    name: 'my-sales',
    page: 'MyBidsPage',
    fades: true,
    children: [saleStack('my-sales_sale'), lotStack('my-sales_lot')],
  },
  {
    path: '/cheat-code',
    name: 'cheatCode',
    page: 'CheatCodeLayout',
    children: [
      { path: 'notification-manager', page: 'NotificationManager' },
      { path: 'theme', page: 'ThemeTestLayout' },
    ],
  },
  {
    path: '/auth/forget-password',
    name: 'forgot-password',
    page: 'ForgetPasswordEmailForm',
    outsideShell: true,
  },
  {
    path: '/auth/reset-password',
    name: 'reset-password',
    page: 'ForgetPasswordPasswordForm',
    outsideShell: true,
  },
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
export function matchPath(path: string, table: Route[] = routes): Match[] | undefined {
  return matchBelow(table, segmentsOf(path), 0, {});
}

/** The path of a named route with its parameters filled in. */
export function pathOf(name: string, params: Params = {}, table: Route[] = routes): string {
  const find = (list: Route[], above: string, depth: number): string | undefined => {
    for (const route of list) {
      const path = route.path.startsWith('/') ? route.path : `${above}/${route.path}`;
      if (route.name === name) return path;
      // Lots and sales nest without end; a name grows with each level, so only its own beginnings lead to it.
      const below = route.children && (depth < 2 || name.startsWith(`${route.name}_`));
      const found = below && find(route.children!, path, depth + 1);
      if (found) return found;
    }
    return undefined;
  };
  const pattern = find(table, '', 0);
  if (!pattern) throw new Error(`No route is named ${name}`);
  return pattern.replace(/:(\w+)/g, (_, key: string) => {
    const value = params[key];
    if (value === undefined) throw new Error(`The route ${name} needs ${key}`);
    return encodeSegment(value);
  });
}
