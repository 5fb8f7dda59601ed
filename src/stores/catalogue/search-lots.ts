import { searchApiProvider, unauthenticatedLotApiProvider } from '#backend/anonymous-repository';
import type { DozLotCard } from '#backend/api/lot';
import type { SaleLotsResponse } from '#backend/api/lot-list';
import type { SearchLotsResponse } from '#backend/api/lot-search';
import type { SuggestionResponse } from '#backend/api/suggestion';
import { shortApiLangProvider } from '#configuration/configuration';
import { nextTask } from '#platform/next-task';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { asyncFamily } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import {
  GenericErrorReason,
  itemsOf,
  PageLoads,
  type Paginated,
  type PaginatedUpdate,
} from '#state/paginated';
import { family, type Provider, type Ref } from '#state/provider';
import { equals } from '#values/equality';
import { labelledFilters } from './facets';
import {
  emptySelection,
  type FiltersState,
  type ListFilters,
  type Offer,
  type OrderByFilter,
  offerOf,
  orderByFilters,
  type SelectedFiltersState,
  toApiParameter,
} from './lot-filters';

export interface SearchLotState {
  readonly filters: ListFilters;
  readonly lots: Paginated<DozLotCard>;
  /** The search field has the focus. */
  readonly isTyping: boolean;
  readonly searchSuggestions?: SuggestionResponse;
  /** What the search field holds, submitted or not. */
  readonly currentTyping?: string;
  /** Lists the lots of this sale instead of searching all. */
  readonly saleId?: number;
  /** The category that the search never leaves. */
  readonly subcategory?: number;
  /** Further pages may be asked for without a text and without a category. */
  readonly isEmptyQueryAuthorized?: boolean;
}

type Answer = Partial<SearchLotsResponse | SaleLotsResponse>;

interface Options {
  defaultOrderBy: OrderByFilter;
  isCategorySearch?: boolean;
  saleId?: number;
}

/** Shorter texts have no suggestions. */
export const shortestSuggested = 3;
const suggestionDelay = 300;

export const searchSuggestionsProvider = asyncFamily(async (ref, query: string) => {
  const lang = ref.watch(shortApiLangProvider);
  const api = await ref.read(searchApiProvider.future);
  return (await api.suggestionGet({ query, lang })).data;
});

/** One search or one sale's lots, shared by the list and by the pager that opens on one of them. */
export class SearchLotsNotifier extends BaseNotifier<SearchLotState> {
  private readonly loads = new PageLoads();
  private suggestionTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly ref: Ref,
    private readonly options: Options,
  ) {
    super(
      {
        filters: { selected: emptySelection },
        lots: { kind: 'notLoaded' },
        isTyping: false,
        saleId: options.saleId,
      },
      'SearchLotsNotifier',
    );
    ref.listen(shortApiLangProvider, () => this.askInNewLanguage());
  }

  override dispose() {
    clearTimeout(this.suggestionTimer);
    super.dispose();
  }

  setIsTyping(isTyping: boolean) {
    this.change({ isTyping });
  }

  typeQuery(text: string) {
    // The next longer text may be quite another one.
    const isOver = text.length < shortestSuggested;
    this.change({ currentTyping: text, ...(isOver && { searchSuggestions: undefined }) });
    this.getSuggestedSearch(text);
  }

  /** Suggestions for the text, once the user pauses. */
  getSuggestedSearch(text: string) {
    if (text.length < shortestSuggested || this.options.isCategorySearch || !this.state.isTyping) return;
    clearTimeout(this.suggestionTimer);
    this.suggestionTimer = setTimeout(() => void this.suggest(text), suggestionDelay);
  }

  /** Searches for a text that was picked rather than typed. */
  updateQuery(text: string) {
    if (this.textQuery === text) return;
    this.select({ ...this.state.filters.selected, textQuery: text }, { currentTyping: text });
  }

  updateQueryWithCurrentTyping() {
    const typed = this.state.currentTyping?.trim() || undefined;
    if (typed === this.textQuery) return;
    // Only a category has lots to show without a text; elsewhere the field says again what the lots are.
    if (!typed && this.state.subcategory === undefined) this.change({ currentTyping: this.textQuery });
    else this.select({ ...this.state.filters.selected, textQuery: typed ?? '' });
  }

  /** Takes over everything but the text, which only the search field changes. */
  selectFilters(selection: SelectedFiltersState) {
    const { textQuery } = this.state.filters.selected;
    const isOtherText = selection.textQuery && selection.textQuery !== textQuery;
    this.select({ ...selection, textQuery }, isOtherText ? { currentTyping: selection.textQuery } : {});
  }

  lockSubcategory(subcategory: number) {
    this.change({ subcategory });
  }

  setSaleId(saleId: number) {
    if (saleId !== this.state.saleId) this.change({ saleId });
  }

  setIsEmptyQueryAuthorized() {
    if (!this.state.isEmptyQueryAuthorized) this.change({ isEmptyQueryAuthorized: true });
  }

  /** Loads the next page, or all anew: lots that are there stay until as many new ones take their place. */
  async loadMore(reset = false): Promise<void> {
    const request = this.state;
    const list = request.lots;
    const { selected } = request.filters;
    const isSearch =
      this.textQuery ||
      selected.categories.length > 0 ||
      request.subcategory !== undefined ||
      request.isEmptyQueryAuthorized;
    if (!reset && !isSearch) {
      const textQuery = request.currentTyping ?? '';
      this.select({ ...selected, textQuery }, { lots: { kind: 'notLoaded' } });
      return;
    }
    // Comes into force with its lots, or not at all when another load has taken over.
    let offer: Offer | undefined;
    const publish = (lots: Paginated<DozLotCard>) => {
      const { filters } = this.state;
      this.change({ lots, ...(offer && { filters: { ...filters, offer } }) });
    };
    const fetch = async (page: number): Promise<PaginatedUpdate<DozLotCard>> => {
      const answer = (await this.fetch(request, page)) ?? {};
      const items = answer.lots ?? [];
      const count = answer.numFound ?? items.length;
      const loaded = (page === 1 ? 0 : itemsOf(list).length) + items.length;
      this.logger.fine(`Successfuly loaded the page ${page} (now ${loaded} / ${count} loaded items)`);
      if (page === 1) offer = offerOf(answer, this.state.filters.offer);
      await nextTask();
      return { kind: 'success', items, count };
    };
    const mapError = () => GenericErrorReason.unknown;
    if (reset) await this.loads.renew(list, publish, { fetch, mapError });
    else await this.loads.run(list, publish, { fetch, mapError });
  }

  private askInNewLanguage() {
    this.change({ searchSuggestions: undefined });
    if (this.state.lots.kind !== 'notLoaded') void this.loadMore(true);
  }

  /** The text that is searched for. */
  private get textQuery(): string | undefined {
    return this.state.filters.selected.textQuery.trim() || undefined;
  }

  private change(changes: Partial<SearchLotState>) {
    this.state = { ...this.state, ...changes };
  }

  /** Another selection is another search. */
  private select(selected: SelectedFiltersState, changes: Partial<SearchLotState> = {}) {
    const { filters } = this.state;
    if (equals(selected, filters.selected)) return this.change(changes);
    // The lots of the old selection are nothing to come back to, should the load fail.
    this.change({ ...changes, filters: { ...filters, selected }, lots: { kind: 'initialLoading' } });
    if (this.mounted) void this.loadMore(true);
  }

  private async suggest(text: string) {
    try {
      const searchSuggestions = await this.ref.read(searchSuggestionsProvider(text).future);
      if (this.state.currentTyping === text) this.change({ searchSuggestions });
    } catch (error) {
      void this.ref.read(errorMonitoringServiceProvider).captureException(error);
    }
  }

  private async fetch(
    { filters: { selected }, saleId, subcategory }: SearchLotState,
    page: number,
  ): Promise<Answer | undefined> {
    const { location, date, operator, minMaxEstimation, props } = selected;
    const categories = selected.categories.map(({ id }) => id);
    if (categories.length === 0 && subcategory !== undefined) categories.push(subcategory);
    const parameters = {
      triSearch: toApiParameter(selected.orderBy ?? this.options.defaultOrderBy),
      minEstim: minMaxEstimation.min,
      maxEstim: minMaxEstimation.max,
      props: props && [...props.values()].map((one) => `${one.propertyId}-${one.value.id}`),
      cat: categories.length > 0 ? categories : undefined,
      lang: this.ref.read(shortApiLangProvider),
      page,
      facet: page === 1,
    };
    const api = await this.ref.read(unauthenticatedLotApiProvider.future);
    if (saleId !== undefined) return (await api.dozVeskoSaleIdLotsGet({ id: saleId, ...parameters })).data;
    const { data } = await api.dozVeskoLotSearchGet({
      ...parameters,
      saleType: ['LIVE', 'ONLINE', 'ENDLESS'],
      dateRange: date && [`${date.from}-${date.to}`],
      auctioneer: operator && [operator.id],
      country: location && [location.id],
      q: selected.textQuery,
    });
    return data;
  }
}

/** The search of a category, or the one by text when there is none. */
export const searchLotsProvider = notifierFamily(
  (ref, categoryId: number | undefined) =>
    new SearchLotsNotifier(ref, { defaultOrderBy: 'score', isCategorySearch: categoryId !== undefined }),
);

/** The lots of one sale, in the order of its catalogue. */
export const saleLotsListProvider = notifierFamily(
  (ref, saleId: number) => new SearchLotsNotifier(ref, { defaultOrderBy: 'lotNumberIncreasing', saleId }),
);

function filtersOf(ref: Ref, search: Provider<SearchLotState>): FiltersState {
  const { filters, subcategory } = ref.watch(search, ({ filters, subcategory }) => ({
    filters,
    subcategory,
  }));
  const { selected, available } = labelledFilters(ref, filters);
  if (!available) return { selected };
  const { categories } = available;
  return {
    selected,
    available: {
      ...available,
      minMaxEstimation: true,
      orderBy: orderByFilters,
      // Below a locked category only what belongs to it can be picked.
      categories:
        subcategory === undefined
          ? categories
          : (categories
              .flatMap(({ descendents }) => descendents)
              .find(({ value }) => value.id === subcategory)?.children ?? []),
    },
  };
}

/** What a search is filtered by and can be. */
export const searchLotsProviderFilterProvider = family((ref, categoryId: number | undefined) =>
  filtersOf(ref, searchLotsProvider(categoryId)),
);

export const saleLotsListFilterProvider = family((ref, saleId: number) =>
  filtersOf(ref, saleLotsListProvider(saleId)),
);
