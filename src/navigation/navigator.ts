import { BaseNotifier } from '#state/notifier';
import { type Frame, type Given, type PageName, type ParamsOf, pageOf, userEmailKey } from './pages';
import { toQuery } from './parameters';
import { type Match, matchPath, type Params, pathOf, pathOver, type Route } from './routes';

/** A page of a location, a page without an address, or something that lies over the pages. */
export interface Layer {
  readonly id: number;
  readonly kind: 'page' | 'pushed' | 'overlay';
  /** Pages of a location only. */
  readonly page?: PageName;
  readonly route?: Route;
  readonly path?: string;
  readonly params: Params;
  readonly query: URLSearchParams;
  /** What to draw, for layers without an address. */
  readonly content?: unknown;
  /** Lies among the pages that the tab bar belongs to, not over them. */
  readonly inShell: boolean;
  /** Its route's, else its page's; without an address that of the layer below. */
  readonly frame?: Frame;
  /** A sheet or a dialog, not a popup. */
  readonly modal: boolean;
  /** Closing has begun; the layer is drawn until its exit has played. */
  readonly closing: boolean;
}

interface Opened {
  complete: (result: unknown) => void;
  canClose?: () => boolean;
}

interface ShowOptions {
  /** May keep Back from closing it. */
  canClose?: () => boolean;
  modal?: boolean;
}

interface Options {
  /** May have to wait for the stored session to be read. */
  isSignedIn?: () => boolean | Promise<boolean>;
  isDevelopment?: () => boolean;
}

const mostRedirects = 5;

/**
 * The one stack of everything that lies on the screen. The last layer that isn't closing is the live one;
 * all below it stay mounted and out of reach.
 */
export class Navigator extends BaseNotifier<readonly Layer[]> {
  /** The location below all others: Back leads there before it leaves the app. */
  readonly home = '/sales';
  private readonly opened = new Map<number, Opened>();
  private lastId = 0;
  private navigation = 0;

  constructor(private readonly options: Options = {}) {
    super([]);
  }

  /** The layers that are not on their way out. */
  get live(): readonly Layer[] {
    return this.state.filter((layer) => !layer.closing);
  }

  get top(): Layer | undefined {
    return this.live.at(-1);
  }

  /** The current location: path and query of the highest page that has one. */
  get url(): string {
    return addressOf(this.live) ?? this.home;
  }

  /** To sign in with, as the link to the current location has it. */
  get userEmail(): string | undefined {
    return located(this.live)?.query.get(userEmailKey) ?? undefined;
  }

  /** Opens a page over the current one where the table has it there, else at its own place. */
  async goTo<Name extends PageName>(page: Name, ...params: Given<Name>): Promise<void> {
    const current = located(this.live);
    await this.open((current && pathOver(current, page, ...params)) ?? pathOf(page, ...params));
  }

  /** Lays a page over the current one, whatever that is; the result is what it is closed with. */
  async pushWith<T, Name extends PageName = PageName>(
    page: Name,
    ...params: Given<Name>
  ): Promise<T | undefined> {
    return this.pushLocation(pathOf(page, ...params));
  }

  /** As `pushWith`, for a location that came from outside. */
  async pushLocation<T>(location: string): Promise<T | undefined> {
    const { matches, query } = await this.resolve(location);
    return this.add<T>(this.pageLayer(matches.at(-1)!, query));
  }

  /** Notes in a page's address what it shows now, so that a reload shows the same. */
  update<Name extends PageName>(id: number, page: Name, params: Partial<ParamsOf<Name>>) {
    const keys = pageOf(page).query ?? [];
    this.state = this.state.map((layer) => {
      if (layer.id !== id || layer.page !== page) return layer;
      const query = new URLSearchParams(layer.query);
      for (const key of keys) if (key in params) query.delete(key);
      for (const [key, value] of toQuery(params, keys)) query.set(key, value);
      return query.toString() === layer.query.toString() ? layer : { ...layer, query };
    });
  }

  /** Lays a page without an address over the current one. */
  push<T>(content: unknown): Promise<T | undefined> {
    return this.add<T>({ ...this.emptyLayer(), kind: 'pushed', content });
  }

  /** Lays a sheet, popup or dialog over everything. */
  show<T>(
    content: unknown,
    { canClose, modal = false }: ShowOptions = {},
  ): { id: number; result: Promise<T | undefined> } {
    const layer: Layer = { ...this.emptyLayer(), kind: 'overlay', content, modal };
    return { id: layer.id, result: this.add<T>(layer, canClose) };
  }

  /** Closes the given layer, once; what lies above it goes with it. */
  close(id: number, result?: unknown) {
    const { live } = this;
    const index = live.findIndex((layer) => layer.id === id);
    if (index < 0) return;
    const leaving = live.slice(index);
    this.state = this.state.map((layer) => (leaving.includes(layer) ? { ...layer, closing: true } : layer));
    for (const layer of leaving.reverse()) this.complete(layer.id, layer.id === id ? result : undefined);
  }

  /** Takes the top layer off; false when there is nothing below it or it refuses. */
  pop(result?: unknown): boolean {
    const { live } = this;
    const top = live.at(-1);
    if (!top || live.length < 2 || this.opened.get(top.id)?.canClose?.() === false) return false;
    this.close(top.id, result);
    return true;
  }

  /** The exit has played: the layer is no longer drawn. */
  remove(id: number) {
    if (this.state.some((layer) => layer.id === id && layer.closing)) {
      this.state = this.state.filter((layer) => layer.id !== id);
    }
  }

  /** Replaces the current location. Pages that both share stay as they are. */
  async open(location: string): Promise<void> {
    const navigation = ++this.navigation;
    const { matches, query } = await this.resolve(location);
    if (navigation !== this.navigation) return;
    const { live } = this;
    const pages = live.filter((layer) => layer.kind === 'page');
    // A page that was laid over another location goes on above it; else the shared beginning stays.
    const current = matches.findIndex(({ path }) => path === pages.at(-1)?.path);
    let shared = current + 1;
    if (current < 0)
      while (shared < matches.length && pages[shared]?.path === matches[shared]!.path) shared++;
    const staying = current < 0 ? shared : pages.length;
    const added = matches
      .slice(shared)
      .map((match, index, list) => this.pageLayer(match, query, index < list.length - 1));
    // Going on from the current location keeps what lies over it: a page opened from a sheet lies above the sheet.
    const goesOn = staying === pages.length && added.length > 0;
    const last = pages[staying - 1];
    const kept = goesOn ? live : last ? live.slice(0, live.indexOf(last) + 1) : [];
    const leaving = new Set(live.slice(kept.length));
    const wanted = last?.page && queryOf(last.page, query);
    const refreshed =
      added.length === 0 && last && last.query.toString() !== `${wanted}`
        ? { ...last, query: wanted! }
        : last;
    this.state = [
      ...this.state.map((layer) => {
        if (leaving.has(layer)) return { ...layer, closing: true };
        return layer === last ? refreshed! : layer;
      }),
      ...placed(added, kept),
    ];
    for (const layer of [...leaving].reverse()) this.complete(layer.id, undefined);
  }

  private async resolve(location: string): Promise<{ matches: Match[]; query: URLSearchParams }> {
    let next = location;
    const { pathname: path, searchParams } = new URL(`http://app${location}`);
    const userEmail = searchParams.get(userEmailKey);
    for (let redirects = 0; redirects <= mostRedirects; redirects++) {
      const url = new URL(`http://app${next}`);
      const matches = matchPath(url.pathname);
      if (!matches) break;
      const { route, params } = matches.at(-1)!;
      const has = (mark: 'guarded' | 'developersOnly') =>
        matches.some(({ route: { page } }) => page && pageOf(page)[mark]);
      if (route.redirect) next = route.redirect({ params, query: url.searchParams });
      else if (
        (has('guarded') && !(await this.options.isSignedIn?.())) ||
        (has('developersOnly') && !this.options.isDevelopment?.())
      ) {
        next = this.home;
      } else if (route.page) {
        // A redirect drops it.
        if (userEmail) url.searchParams.set(userEmailKey, userEmail);
        return { matches, query: url.searchParams };
      } else break;
    }
    return {
      matches: [{ route: { path, page: 'UnknownPathPage' }, params: {}, path }],
      query: new URLSearchParams(),
    };
  }

  private emptyLayer(): Omit<Layer, 'kind'> {
    return {
      id: ++this.lastId,
      params: {},
      query: new URLSearchParams(),
      inShell: false,
      modal: false,
      closing: false,
    };
  }

  private pageLayer({ route, params, path }: Match, all: URLSearchParams, isCovered = false): Layer {
    const page = route.page!;
    const query = queryOf(page, all, isCovered);
    const frame = route.frame ?? pageOf(page);
    return { ...this.emptyLayer(), kind: 'page', page, route, params, path, query, frame };
  }

  private add<T>(layer: Layer, canClose?: () => boolean): Promise<T | undefined> {
    return new Promise((resolve) => {
      this.opened.set(layer.id, { complete: resolve as (result: unknown) => void, canClose });
      this.state = [...this.state, ...placed([layer], this.live)];
    });
  }

  private complete(id: number, result: unknown) {
    const opened = this.opened.get(id);
    this.opened.delete(id);
    opened?.complete(result);
  }
}

/** What lies over a sheet or over a page outside the shell covers the tab bar too. */
function placed(added: readonly Layer[], below: readonly Layer[]): Layer[] {
  let inShell = below.every((layer) => layer.inShell);
  let frame = below.at(-1)?.frame;
  return added.map((layer) => {
    frame = layer.frame ?? frame;
    inShell &&= layer.kind !== 'overlay' && !frame?.outsideShell;
    return { ...layer, inShell, frame };
  });
}

/** What a page reads of a location's query; while others lie over it, only what lasts. */
function queryOf(page: PageName, all: URLSearchParams, isCovered = false): URLSearchParams {
  const { query = [], lasting = [] } = pageOf(page);
  const keys: readonly string[] = isCovered ? lasting : [...query, userEmailKey];
  return new URLSearchParams([...all].filter(([key]) => keys.includes(key)));
}

/** What of a layer tells its address. */
export type Place = Pick<Layer, 'id' | 'page' | 'path' | 'query'>;

/** The highest page that has an address. */
const located = <P extends Place>(layers: readonly P[]) => layers.findLast(({ path }) => path !== undefined);

/**
 * The address of the highest page that has one, with what the pages below it need after a reload. Whoever shares it
 * doesn't share an e-mail address.
 */
export function addressOf(layers: readonly Place[]): string | undefined {
  const top = located(layers);
  if (!top) return undefined;
  const query = new URLSearchParams(top.query);
  query.delete(userEmailKey);
  for (const { page, path, query: own } of layers) {
    if (!page || !top.path!.startsWith(`${path}/`)) continue;
    for (const [key, value] of queryOf(page, own, true)) if (!query.has(key)) query.set(key, value);
  }
  return `${top.path}${query.size > 0 ? `?${query}` : ''}`;
}
