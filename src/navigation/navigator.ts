import { BaseNotifier } from '#state/notifier';
import { type CustomQueryParams, toQuery } from './query-params';
import { type Match, matchPath, type PageName, type Params, type Route, routes } from './routes';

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
  table?: Route[];
  /** May have to wait for the stored session to be read. */
  isSignedIn?: () => boolean | Promise<boolean>;
  home?: string;
}

const mostRedirects = 5;

/**
 * The one stack of everything that lies on the screen. The last layer that isn't closing is the live one;
 * all below it stay mounted and inert.
 */
export class Navigator extends BaseNotifier<readonly Layer[]> {
  private readonly opened = new Map<number, Opened>();
  private readonly options: Required<Options>;
  private lastId = 0;
  private navigation = 0;

  constructor({ table = routes, isSignedIn = () => false, home = '/sales' }: Options = {}) {
    super([]);
    this.options = { table, isSignedIn, home };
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
    const page = this.live.findLast((layer) => layer.path !== undefined);
    return page ? addressOf(page) : this.options.home;
  }

  /** Replaces the current location; a relative path goes on from it. Pages that both share stay as they are. */
  async goTo(path: string, parameters: CustomQueryParams = {}): Promise<void> {
    await this.go(this.locationOf(path, parameters));
  }

  /** Lays the page of a location over the current one; the result is what it is closed with. */
  async pushWith<T>(path: string, parameters: CustomQueryParams = {}): Promise<T | undefined> {
    const { matches, query } = await this.resolve(this.locationOf(path, parameters));
    return this.add<T>(this.pageLayer(matches.at(-1)!, query));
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
    const index = this.state.findIndex((layer) => layer.id === id);
    if (index < 0 || this.state[index]!.closing) return;
    const leaving = this.state.slice(index).filter((layer) => !layer.closing);
    const ids = new Set(leaving.map((layer) => layer.id));
    this.state = this.state.map((layer) => (ids.has(layer.id) ? { ...layer, closing: true } : layer));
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

  private locationOf(path: string, parameters: CustomQueryParams): string {
    const full = path.startsWith('/') ? path : `${this.url.split('?')[0]}/${path}`;
    const query = toQuery(parameters).toString();
    if (!query) return full;
    return `${full}${full.includes('?') ? '&' : '?'}${query}`;
  }

  private async go(location: string) {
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
      .map((match, index, list) =>
        this.pageLayer(match, index === list.length - 1 ? query : new URLSearchParams()),
      );
    // Going on from the current location keeps what lies over it: a page opened from a sheet lies above the sheet.
    const goesOn = staying === pages.length && added.length > 0;
    const last = pages[staying - 1];
    const kept = goesOn ? live : last ? live.slice(0, live.indexOf(last) + 1) : [];
    const leaving = new Set(live.slice(kept.length));
    const refreshed =
      added.length === 0 && last && last.query.toString() !== query.toString() ? { ...last, query } : last;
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
    for (let redirects = 0; redirects <= mostRedirects; redirects++) {
      const url = new URL(`app://app${next}`);
      const matches = matchPath(url.pathname, this.options.table);
      if (!matches) break;
      const { route, params } = matches.at(-1)!;
      if (route.redirect) next = route.redirect({ params, query: url.searchParams });
      else if (matches.some((match) => match.route.guarded) && !(await this.options.isSignedIn())) {
        next = this.options.home;
      } else if (route.page) return { matches, query: url.searchParams };
      else break;
    }
    const path = new URL(`app://app${location}`).pathname;
    return {
      matches: [{ route: { path, page: 'UnknownPathPage', outsideShell: true }, params: {}, path }],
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

  private pageLayer({ route, params, path }: Match, query: URLSearchParams): Layer {
    return { ...this.emptyLayer(), kind: 'page', page: route.page, route, params, path, query };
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
  return added.map((layer) => {
    inShell &&= layer.kind !== 'overlay' && !layer.route?.outsideShell;
    return { ...layer, inShell };
  });
}

export function addressOf(layer: Layer): string {
  const query = layer.query.toString();
  return `${layer.path}${query ? `?${query}` : ''}`;
}
