import { useMemo } from 'react';
import type { Paginated } from '#state/paginated';

const none: readonly never[] = [];

/** All items of a paged list: the same array until a page comes or goes, so that nothing is laid out in vain. */
export function useItems<T, E>(list: Paginated<T, E>): readonly T[] {
  const pages = 'pages' in list ? list.pages : none;
  return useMemo(() => (pages as readonly (readonly T[])[]).flat(), [pages]);
}
