import {
  type CustomQueryParams,
  type PathKey,
  type PathParams,
  pathParameters,
  type QueryKey,
  queryParameters,
} from './parameters';

/** How a page stands to the tab bar and the on-screen keyboard. */
export interface Frame {
  /** Has the whole height, without the tab bar. */
  hidesTabBar?: boolean;
  /** Ends above the keyboard, which covers the others. */
  resizes?: boolean;
  /** Covers the tab bar too. */
  outsideShell?: boolean;
}

interface Description extends Frame {
  /** Segments below the page under it; ":" marks a parameter. Some pages stand at other places too. */
  path: string;
  /** What it reads from the location's query. */
  query?: readonly QueryKey[];
  /** What of that must outlive a reload while other pages lie over this one. */
  lasting?: readonly QueryKey[];
  /** What it reads from the paths of the pages below it. */
  inherits?: readonly PathKey[];
  /** The tab roots cross-fade, all other pages slide in. */
  fades?: boolean;
  /** Only for signed-in users, as are the pages over it; the others land on the home page. */
  guarded?: boolean;
  /** Only where the app is being worked on, as are the pages over it; elsewhere it leads to the home page. */
  developersOnly?: boolean;
  /** Shows only signed-in users what it has; the others are invited to sign in. */
  forMembers?: boolean;
}

/** Every page that has an address. The app binds each to its screen. */
export const pages = {
  SalesLayout: { path: '/sales', fades: true },
  SaleDetailsPage: {
    path: 'sales/:saleId',
    query: ['live', 'forceLive', 'lotId'],
    hidesTabBar: true,
    resizes: true,
  },
  LotDetailsLayout: {
    path: 'lot/:lotId',
    query: ['origin', 'selected', 'query', 'shouldBack', 'categoryId'],
    inherits: ['saleId', 'alertId'],
    hidesTabBar: true,
    resizes: true,
  },
  SalesPlanningLayout: { path: 'planning', query: ['myReg'] },
  ExhibitionLayout: { path: 'exhibition/:saleId', hidesTabBar: true, resizes: true },
  SaleSearchLayout: { path: 'search', query: ['search'], lasting: ['search'], resizes: true },
  CategoryLayout: { path: 'category', query: ['categoryId'], lasting: ['categoryId'] },

  UserProfileLayout: { path: '/profile', guarded: true },
  IdentifiantPage: { path: 'identifiant', forMembers: true },
  UpdatePasswordPage: { path: 'update-password', forMembers: true },
  PersonalInformationsPage: { path: 'personal-informations', forMembers: true },
  NotificationPreferencesLayout: { path: 'notification-preferences', forMembers: true },
  TermsPage: { path: 'cgu' },
  PrivacyPage: { path: 'privacy' },
  FaqPage: { path: 'faq' },
  AddressPage: { path: 'address', forMembers: true },
  DeliveryAddressFormPage: { path: 'editDeliv', forMembers: true },
  MainAddressFormPage: { path: 'editMain', forMembers: true },

  FollowedLotsPage: {
    path: '/favorites',
    query: ['defaultTab'],
    lasting: ['defaultTab'],
    fades: true,
  },
  LotPerAlertPage: { path: 'alert/:alertId/lots', forMembers: true },
  FullAlertListPage: { path: 'alerts', forMembers: true },
  MyBidsPage: {
    path: '/my-sales',
    query: ['defaultTab'],
    lasting: ['defaultTab'],
    fades: true,
  },

  CheatCodeLayout: { path: '/cheat-code', developersOnly: true },
  NotificationManager: { path: 'notification-manager' },
  ThemeTestLayout: { path: 'theme' },

  ForgetPasswordEmailForm: { path: '/auth/forget-password', outsideShell: true },
  ForgetPasswordPasswordForm: { path: '/auth/reset-password', query: ['email'], outsideShell: true },
  /** Where a bank's page leads back to. */
  PaymentReturnPage: { path: '/payment-return', query: ['paymentId'], outsideShell: true, guarded: true },
  UnknownPathPage: { path: '', outsideShell: true },
} as const satisfies Record<string, Description>;

/** What a link to any page can say: the e-mail address to sign in with over it. */
export const userEmailKey = 'userEmail';

type Pages = typeof pages;
export type PageName = keyof Pages;

export const pageOf = (name: PageName): Description => pages[name];

type KeysIn<Path extends string> = Path extends `${string}:${infer Key}/${infer Rest}`
  ? Key | KeysIn<Rest>
  : Path extends `${string}:${infer Key}`
    ? Key
    : never;
type ListOf<Name extends PageName, Field extends string> =
  Pages[Name] extends Record<Field, readonly (infer Key)[]> ? Key : never;

type Required<Name extends PageName> = Pick<PathParams, KeysIn<Pages[Name]['path']> & PathKey>;
type Optional<Name extends PageName> = Pick<CustomQueryParams, ListOf<Name, 'query'> & QueryKey> &
  Partial<Pick<PathParams, ListOf<Name, 'inherits'> & PathKey>>;

/** What a page is opened with. */
export type ParamsOf<Name extends PageName> = Required<Name> & Optional<Name>;

/** The parameters can be left out where the page needs none. */
export type Given<Name extends PageName> =
  Record<never, never> extends ParamsOf<Name> ? [params?: ParamsOf<Name>] : [params: ParamsOf<Name>];

/** What a page finds in its address, which anybody may have typed. */
export function readParams<Name extends PageName>(
  name: Name,
  params: Readonly<Record<string, string>>,
  query: URLSearchParams,
): Partial<ParamsOf<Name>> {
  const { path, query: queryKeys = [], inherits = [] } = pageOf(name);
  const values: Record<string, unknown> = {};
  for (const key of Object.keys(pathParameters) as PathKey[]) {
    const text = params[key];
    if (text !== undefined && (path.includes(`:${key}`) || inherits.includes(key))) {
      values[key] = pathParameters[key].read(text);
    }
  }
  for (const key of queryKeys) {
    const text = query.get(key);
    if (text !== null) values[key] = queryParameters[key].read(text);
  }
  return values as Partial<ParamsOf<Name>>;
}
