/*
 * Chooses one category table by the app's flavor and answers lookups of single categories, names
 * and children from it. The lookups watch that choice, so they follow a change of flavor, and the
 * name follows the language too.
 */
import { Flavor, flavorProvider, shortApiLangProvider } from '#configuration/configuration';
import { family, provider } from '#state/provider';
import { briselCategories, type Category, corvaletCategories } from './category-tables';

export const categoriesMapProvider = provider<ReadonlyMap<number, Category>>(
  (ref) => (ref.watch(flavorProvider) === Flavor.corvaletLive ? corvaletCategories : briselCategories),
  { keepAlive: true, same: Object.is },
);

export const categoryChosen = family((ref, id: number) => ref.watch(categoriesMapProvider).get(id), {
  keepAlive: true,
});

/** In the user's language. */
export const categoryNameProvider = family(
  (ref, id: number | undefined) =>
    id === undefined ? undefined : ref.watch(categoryChosen(id))?.names[ref.watch(shortApiLangProvider)],
  { keepAlive: true },
);

/** What shows below a category, in its order. */
export const childrenCategoryProvider = family(
  (ref, id: number) => {
    const table = ref.watch(categoriesMapProvider);
    // An unknown category has no children. Child ids missing from the table or not listed drop
    // out: of 4, 9, 7 with 9 unlisted, 4 and 7 remain in that order.
    return (table.get(id)?.childrenIds ?? [])
      .map((child) => table.get(child))
      .filter((child): child is Category => child?.isListed === true);
  },
  { keepAlive: true },
);
