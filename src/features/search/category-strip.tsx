import { Flavor, flavorProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { ColorFadingImage } from '#lots/photos/color-fading-image';
import { imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import {
  categoriesMapProvider,
  categoryNameProvider,
  childrenCategoryProvider,
} from '#stores/catalogue/categories';
import {
  briselHomeCategories,
  type Category,
  corvaletHomeCategories,
} from '#stores/catalogue/category-tables';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import styles from './category-strip.module.css';

interface Choice {
  onChosen: (categoryId: number) => void;
}

/** The categories with which a search can begin. */
export function CategoriesSection({ onChosen }: Choice) {
  const table = useWatch(categoriesMapProvider);
  const ids =
    useWatch(flavorProvider) === Flavor.corvaletLive ? corvaletHomeCategories : briselHomeCategories;
  const categories = ids.map((id) => table.get(id)).filter((category) => category !== undefined);
  return <CategorySuccessListView categories={categories} onChosen={onChosen} />;
}

/** The categories within one; nothing at all when it has none. */
export function ChildrenCategoriesLayout({ categoryId, onChosen }: Choice & { categoryId: number }) {
  const s = useTexts();
  const categories = useWatch(childrenCategoryProvider(categoryId));
  if (categories.length === 0) return null;
  return (
    <section className={styles.children}>
      <VantorelLabel
        as="h2"
        size="paragraph600"
        medium
        text={s.childrenCategoriesTitle}
        className={styles.title}
      />
      <CategorySuccessListView categories={categories} onChosen={onChosen} />
    </section>
  );
}

/** Moves a little when it appears, to show that it scrolls. */
function CategorySuccessListView({ categories, onChosen }: Choice & { categories: readonly Category[] }) {
  return (
    <ul className={styles.strip}>
      {categories.map((category) => (
        <li key={category.categoryId}>
          <CategoryCard category={category} onTap={() => onChosen(category.categoryId)} />
        </li>
      ))}
    </ul>
  );
}

function CategoryCard({ category, onTap }: { category: Category; onTap: () => void }) {
  const name = useWatch(categoryNameProvider(category.categoryId)) ?? '';
  const url = useWatch(imageUrlProvider({ source: 'category', path: category.image }));
  return (
    <Tap className={styles.card} onTap={onTap}>
      {category.image && <ColorFadingImage url={url} fadeDuration={100} cacheType="categs" />}
      <span className={styles.shade}>
        <VantorelLabel size="paragraph300" medium maxLines={3} text={name} className={styles.name} />
      </span>
    </Tap>
  );
}
