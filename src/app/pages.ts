import { type ComponentType, lazy } from 'react';
import { SalesLayout } from '#features/home/sales-layout';
import { matchPath, type PageName } from '#navigation/routes';

/** A page's code did not arrive. The browser remembers that, so only a reload can help. */
export class PageNotLoaded extends Error {}

const page = <M, Name extends keyof M>(load: () => Promise<M>, name: Name) => ({
  load,
  Page: lazy(async () => {
    try {
      return { default: (await load())[name] as ComponentType };
    } catch (cause) {
      throw new PageNotLoaded(`${String(name)} was not loaded`, { cause });
    }
  }),
});

/** The screen of each page, loaded when it is first opened. Home lies below most others, so it is always there. */
const pages: Partial<Record<PageName, { Page: ComponentType; load?: () => Promise<unknown> }>> = {
  SalesLayout: { Page: SalesLayout },
  TermsPage: page(() => import('./document-pages'), 'TermsPage'),
  PrivacyPage: page(() => import('./document-pages'), 'PrivacyPage'),
  FaqPage: page(() => import('./document-pages'), 'FaqPage'),
  ExhibitionLayout: page(() => import('#features/exhibition/exhibition-layout'), 'ExhibitionLayout'),
  LotDetailsLayout: page(() => import('#features/lot/lot-details-layout'), 'LotDetailsLayout'),
  SalesPlanningLayout: page(() => import('#features/calendar/sales-planning-layout'), 'SalesPlanningLayout'),
  SaleSearchLayout: page(() => import('#features/search/sale-search-layout'), 'SearchPage'),
  UnknownPathPage: page(() => import('./unknown-path-page'), 'UnknownPathPage'),
};

/** Stands in for every page whose feature isn't there yet. */
const coming = page(() => import('./coming-page'), 'ComingPage');

export const pageOf = (name: PageName): ComponentType => (pages[name] ?? coming).Page;

/** Begins to load what a location will most likely show first; guards and redirects are not asked. */
export function preloadPage(path: string) {
  const name = matchPath(path)?.at(-1)?.route.page;
  if (name) pages[name]?.load?.().catch(() => {});
}
