import type { NotifierProvider } from '#state/notifier';
import type { SearchLotState, SearchLotsNotifier } from '#stores/catalogue/search-lots';

/** One search: that by text, or that of a category. */
export type Search = NotifierProvider<SearchLotsNotifier, SearchLotState>;
