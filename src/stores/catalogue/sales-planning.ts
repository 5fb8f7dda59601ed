import {
  unauthenticatedHotelApiProvider,
  unauthenticatedSaleApiProvider,
} from '#backend/anonymous-repository';
import type { MobileHotelExpo } from '#backend/api/exhibition';
import type { DozSaleCard } from '#backend/api/sale';
import { authUserIdProvider, sessionRestoredProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { localDay } from '#l10n/dates';
import { appLifeCycleProvider } from '#services/life-cycle';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { newItems, PageLoads, type Paginated, type PaginatedUpdate, pageIndexOf } from '#state/paginated';
import { provider, type Ref } from '#state/provider';
import { equals } from '#values/equality';
import { registrationsProvider } from '../bidding/registrations';
import { loadSaleCards } from '../user/sale-cards';
import { labelledFilters } from './facets';
import { emptySelection, type ListFilters, offerOf, type SelectedFiltersState } from './lot-filters';

/** All sales to come, those at the house's own venue, and those that the user has registered for. */
export type SelectedPlanningTab = 'all' | 'onSite' | 'mySubscriptions';

export const SalesPlanningErrorReason = {
  unknown: 'SalesPlanningErrorReason.unknown',
  noData: 'SalesPlanningErrorReason.noData',
  updateFailed: 'SalesPlanningErrorReason.updateFailed',
} as const;
export type SalesPlanningErrorReason =
  (typeof SalesPlanningErrorReason)[keyof typeof SalesPlanningErrorReason];

type Pages<T> = Paginated<T, SalesPlanningErrorReason>;
type Answer<T> = PaginatedUpdate<T, SalesPlanningErrorReason>;

export interface SalesPlanningState {
  /** The selection holds for all tabs; what can be selected comes with the sales of the shown one. */
  readonly filters: ListFilters;
  readonly selectedTab: SelectedPlanningTab;
  /** The rooms that can be visited, by the number of the sale on display there; the lowest room first. */
  readonly exposSaleIdsByRoom: ReadonlyMap<string, string>;
  readonly showExpos: boolean;
  readonly salesPerTab: ReadonlyMap<SelectedPlanningTab, Pages<SaleContext>>;
  readonly paginatedExpos: Pages<MobileHotelExpo>;
}

export const selectedSalePages = ({ salesPerTab, selectedTab }: SalesPlanningState): Pages<SaleContext> =>
  salesPerTab.get(selectedTab) ?? { kind: 'notLoaded' };

/** The list that the calendar follows. */
export const shownPages = (state: SalesPlanningState): Pages<SaleContext | MobileHotelExpo> =>
  state.showExpos ? state.paginatedExpos : selectedSalePages(state);

/** The country that stands for the house's own venue. */
const ownVenue = -1;

function shownOf(cards: readonly DozSaleCard[], before: Pages<SaleContext> = { kind: 'notLoaded' }) {
  const sales = showable(cards, SaleContext.fromSaleCard);
  const shown = new Set(sales.map(({ id }) => id));
  const leftOut = cards.map(({ saleId }) => saleId).filter((id) => !shown.has(id));
  return { items: newItems(before, sales), leftOut };
}

/** When the calendar last changed, in milliseconds since the epoch. */
export const salesPlanningLastRefreshStateProvider = notifierProvider(
  () => new BaseNotifier<number | undefined>(undefined),
  { keepAlive: true },
);

export class SalesPlanningNotifier extends BaseNotifier<SalesPlanningState> {
  private readonly loads = {
    all: new PageLoads(),
    onSite: new PageLoads(),
    mySubscriptions: new PageLoads(),
    expos: new PageLoads(),
  };

  constructor(private readonly ref: Ref) {
    super(
      {
        filters: { selected: emptySelection },
        selectedTab: 'all',
        exposSaleIdsByRoom: new Map(),
        showExpos: false,
        salesPerTab: new Map(),
        paginatedExpos: { kind: 'notLoaded' },
      },
      'SalesPlanningNotifier',
    );
    ref.listen(shortApiLangProvider, () => this.startOver());
    // The registrations were another user's.
    ref.listen(authUserIdProvider, () => {
      this.loads.mySubscriptions.cancel();
      const salesPerTab = new Map(this.state.salesPerTab);
      salesPerTab.delete('mySubscriptions');
      this.state = { ...this.state, salesPerTab };
      if (this.state.selectedTab === 'mySubscriptions') void this.reload();
    });
    void this.loadSales();
  }

  /**
   * Loads the next page of the selected tab, or as many anew as are there: the user may be far down by the time they
   * come. The registrations always come whole.
   */
  loadSales({ reset = this.state.selectedTab === 'mySubscriptions' } = {}): Promise<void> {
    const tab = this.state.selectedTab;
    const list = selectedSalePages(this.state);
    const loads = this.loads[tab];
    // Comes into force with the list that it belongs to, or not at all when another load has taken over.
    let offered: Pick<ListFilters, 'offer'> | undefined;
    const publish = (pages: Pages<SaleContext>) => {
      const { filters, salesPerTab, selectedTab } = this.state;
      this.publish({
        salesPerTab: new Map(salesPerTab).set(tab, pages),
        ...(offered && tab === selectedTab && { filters: { selected: filters.selected, ...offered } }),
      });
    };
    const mapError = () => SalesPlanningErrorReason.unknown;
    const fetch = async (page: number, before: Pages<SaleContext>): Promise<Answer<SaleContext>> => {
      if (tab === 'mySubscriptions') {
        const answer = await this.fetchRegisteredSales(reset);
        offered = {};
        return answer;
      }
      const data = await this.fetchUpcomingSales(tab, page);
      if (!data?.sales) {
        offered = {};
        return { kind: 'failed', error: SalesPlanningErrorReason.noData };
      }
      if (page === 1) {
        const { offer } = this.state.filters;
        offered = { offer: offerOf(data, offer) };
        // Where there is none it doesn't wait for the further pages of a list that is loaded anew.
        if (!offer && selectedSalePages(this.state) === list) publish(list);
      }
      const { numFound = data.sales.length } = data;
      return { kind: 'success', ...shownOf(data.sales, before), count: numFound };
    };
    return reset && pageIndexOf(list) > 1
      ? loads.renew(list, publish, { mapError, fetch })
      : loads.run(list, publish, { reset, mapError, fetch });
  }

  /** Loads the next page of exhibitions, or all of them anew. */
  getExpos({ reset = false } = {}): Promise<void> {
    return this.loads.expos.run<MobileHotelExpo, SalesPlanningErrorReason>(
      this.state.paginatedExpos,
      (paginatedExpos) => this.publish({ paginatedExpos }),
      { reset, mapError: () => SalesPlanningErrorReason.unknown, fetch: (page) => this.fetchExpos(page) },
    );
  }

  /** Loads the next page of what is shown. */
  loadMore(options?: { reset?: boolean }): Promise<void> {
    return this.state.showExpos ? this.getExpos(options) : this.loadSales(options);
  }

  reload(): Promise<void> {
    return this.loadMore({ reset: true });
  }

  async selectTab(selectedTab: SelectedPlanningTab): Promise<void> {
    if (selectedTab === this.state.selectedTab) return;
    this.state = { ...this.state, selectedTab };
    await this.reload();
  }

  setExposVisibility(showExpos: boolean) {
    this.state = { ...this.state, showExpos };
  }

  /** Another selection is another list; the same one changes nothing. */
  selectFilters(selected: SelectedFiltersState) {
    const { filters } = this.state;
    if (equals(selected, filters.selected)) return;
    this.state = { ...this.state, filters: { ...filters, selected } };
    this.startOver();
  }

  resetFilters() {
    this.selectFilters(emptySelection);
  }

  /** Finds out which rooms can be visited. */
  async getCurrentExposWithV360(): Promise<void> {
    const api = await this.ref.read(unauthenticatedHotelApiProvider.future);
    const rooms = (await api.exposRoomsGet({})).data?.rooms;
    if (!rooms) return;
    const numbered = [...rooms].flatMap(([saleId, room]) => {
      const number = Number.parseInt(room ?? '', 10);
      if (!Number.isNaN(number)) return [{ number, entry: [saleId, room!] as const }];
      this.logger.severe(`The room of sale ${saleId} has no number: ${room}`);
      return [];
    });
    numbered.sort((a, b) => a.number - b.number);
    this.state = { ...this.state, exposSaleIdsByRoom: new Map(numbered.map(({ entry }) => entry)) };
  }

  /** What is there is nothing to come back to, should the load fail. */
  private startOver() {
    for (const loads of Object.values(this.loads)) loads.cancel();
    this.state = { ...this.state, salesPerTab: new Map(), paginatedExpos: { kind: 'notLoaded' } };
    void this.reload();
  }

  private publish(changes: Partial<SalesPlanningState>) {
    if (!this.mounted) return;
    this.state = { ...this.state, ...changes };
    this.ref.read(salesPlanningLastRefreshStateProvider.notifier).state = Date.now();
  }

  private async fetchUpcomingSales(tab: 'all' | 'onSite', page: number) {
    const { ref } = this;
    const { categories, date, location, operator } = this.state.filters.selected;
    const country = tab === 'onSite' ? ownVenue : location?.id;
    const api = await ref.read(unauthenticatedSaleApiProvider.future);
    const { data } = await api.upcomingSales({
      type: ['LIVE', 'ONLINE', 'STOCKER', 'ENDLESS'],
      cat: categories.map(({ id }) => id),
      auctioneer: operator && [operator.id],
      country: country === undefined ? undefined : [country],
      dateRange: date && [`${date.from}-${date.to}`],
      facet: page === 1,
      lang: ref.read(shortApiLangProvider),
      page,
    });
    return data;
  }

  private async fetchRegisteredSales(refresh: boolean): Promise<Answer<SaleContext>> {
    const { ref } = this;
    // Until then nobody can tell whose registrations they are.
    await ref.read(sessionRestoredProvider.future);
    if (refresh) ref.invalidate(registrationsProvider.future);
    const registrations = await ref.read(registrationsProvider.future);
    const cards = await loadSaleCards(ref, ref.read(shortApiLangProvider), registrations);
    const today = new Date().setHours(0, 0, 0, 0) / 1000;
    const items = shownOf(cards).items.filter(({ date }) => date >= today);
    return { kind: 'success', items, count: items.length };
  }

  private async fetchExpos(page: number): Promise<Answer<MobileHotelExpo>> {
    const { ref } = this;
    const { date, operator } = this.state.filters.selected;
    const api = await ref.read(unauthenticatedHotelApiProvider.future);
    const { data } = await api.exposGet({
      date: date?.from,
      lang: ref.read(shortApiLangProvider),
      operatorId: operator && String(operator.id),
      page,
    });
    const expos = data?.expos ?? [];
    // Without its sale an exhibition leads nowhere.
    const items = expos.filter(({ sale, timeDate }) => sale?.id !== undefined && localDay(timeDate));
    const leftOut = expos.filter((expo) => !items.includes(expo));
    return { kind: 'success', items, leftOut, count: data?.count ?? expos.length };
  }
}

export const salesPlanningProvider = notifierProvider(
  (ref) => {
    const notifier = new SalesPlanningNotifier(ref);
    const duty = ref.read(appLifeCycleProvider).take('salesPlanning', {
      loadedAt: () => {
        const time = ref.read(salesPlanningLastRefreshStateProvider);
        return time === undefined ? undefined : new Date(time);
      },
      resume: () => notifier.loadSales({ reset: true }),
    });
    ref.onDispose(duty);
    return notifier;
  },
  { keepAlive: true },
);

export const salesPlanningFilterProvider = provider((ref) =>
  labelledFilters(
    ref,
    ref.watch(salesPlanningProvider, ({ filters }) => filters),
  ),
);
