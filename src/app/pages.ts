import { type ComponentType, lazy } from 'react';
import type { PageName } from '#navigation/routes';
import { ComingPage } from './coming-page';

/** A page's code did not arrive. The browser remembers that, so only a reload can help. */
export class PageNotLoaded extends Error {}

const page = <M, Name extends keyof M>(load: () => Promise<M>, name: Name) =>
  lazy(async () => {
    try {
      return { default: (await load())[name] as ComponentType };
    } catch (cause) {
      throw new PageNotLoaded(`${String(name)} was not loaded`, { cause });
    }
  });

/** The screen of each page, loaded when it is first opened. */
const pages: Partial<Record<PageName, ComponentType>> = {
  SalesLayout: page(() => import('#features/home/sales-layout'), 'SalesLayout'),
  UnknownPathPage: page(() => import('./unknown-path-page'), 'UnknownPathPage'),
};

export const pageOf = (name: PageName): ComponentType => pages[name] ?? ComingPage;
