/*
 * Builds the mocks of the sales calendar, one for each loading state in `lists`. `stateOf` puts
 * such a state into a whole calendar state, and `mockOf` hands it to a notifier whose operations
 * only write to the log, so the screen stays as it was chosen. That notifier takes the place of
 * the live one through an override. Cards are made when the notifier is first created, not when
 * the module loads.
 */
import { Address } from '#backend/api/address';
import { DozSaleCard, DozSaleCardStatusEnum, DozSaleCardTypeEnum } from '#backend/api/sale';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { Logger } from '#platform/log';
import { BaseNotifier } from '#state/notifier';
import type { Paginated } from '#state/paginated';
import { override } from '#state/provider';
import { emptySelection } from '#stores/catalogue/lot-filters';
import {
  SalesPlanningErrorReason,
  type SalesPlanningNotifier,
  type SalesPlanningState,
  type SelectedPlanningTab,
  salesPlanningProvider,
} from '#stores/catalogue/sales-planning';
import type { Mock, MockGroup } from './mocker';

const logger = new Logger('');

/** Every operation of the live notifier; none does anything. */
class SalesPlanningNotifierMock
  extends BaseNotifier<SalesPlanningState>
  implements Pick<SalesPlanningNotifier, keyof SalesPlanningNotifier>
{
  async loadSales() {
    logger.fine('Loading sales');
  }
  async getExpos() {
    logger.fine('Loading expos');
  }
  async loadMore() {
    // `stateOf` sets `showExpos` to false and no operation here changes it, so this ends in
    // `loadSales`.
    await (this.state.showExpos ? this.getExpos() : this.loadSales());
  }
  async reload() {
    await this.loadSales();
    await this.getExpos();
  }
  async selectTab(tab: SelectedPlanningTab) {
    logger.fine(`Select SelectedPlanningTab.${tab}`);
  }
  setExposVisibility() {
    logger.fine('Set Expos Visibility');
  }
  selectFilters() {
    logger.fine('Select filters');
  }
  resetFilters() {
    logger.fine('Reset filters');
  }
  async getCurrentExposWithV360() {
    logger.fine('Loading rooms');
  }
}

const { CREATED, IN_PROGRESS, CLOSED, PAUSED } = DozSaleCardStatusEnum;
/**
 * Four statuses against five types: the pairs repeat only after 20 cards, so a page of 20 is built
 * with each pair once. Card 7, for example, is PAUSED (7 % 4 = 3) and ONLINE (7 % 5 = 2).
 */
const statuses = [CREATED, IN_PROGRESS, CLOSED, PAUSED];
const { CATALOGUE, LIVE, ONLINE, AFTER_SALE, ENDLESS } = DozSaleCardTypeEnum;
const types = [CATALOGUE, LIVE, ONLINE, AFTER_SALE, ENDLESS];
const address = Address.build({
  address: '1 Example Street',
  zipCode: '00000',
  city: 'Sampletown',
  hotel: false,
  country: 75,
});

/**
 * Gives a list with a single page, as the paginated states expect. Dates are in seconds, an hour
 * apart, starting now: card 3 lies 10800 seconds ahead. `length` counts the cards before the
 * filter, so the page can be shorter.
 */
function page(length: number): SaleContext[][] {
  const cards = Array.from({ length }, (_, index) =>
    DozSaleCard.build({
      saleId: index,
      title: `Exemple ${index}`,
      address,
      date: Math.floor(Date.now() / 1000) + index * 3600,
      status: statuses[index % statuses.length],
      type: types[index % types.length],
    }),
  );
  // As in the live calendar, sales of a kind that the app doesn't know are left out.
  return [showable(cards, SaleContext.fromSaleCard)];
}

type Pages = Paginated<SaleContext, SalesPlanningErrorReason>;
const error = SalesPlanningErrorReason.updateFailed;
/**
 * More than the 20 cards built for the partial states, so these still have something left to load.
 */
const itemCount = 100;

/**
 * The place in this list is what the picker stores, and the test expects the same order in the lot
 * search. The names serve as React keys in the picker, so they must differ. Each state is a
 * function, which puts off building its cards until the mock is used.
 */
const lists: [name: string, all: () => Pages][] = [
  ['Chargement initial', () => ({ kind: 'initialLoading' })],
  ['Echec du premier chargement', () => ({ kind: 'initialLoadingFailed', error })],
  ['Partiellement chargé', () => ({ kind: 'partiallyLoaded', pages: page(20), itemCount })],
  ["Chargement de plus d'éléments", () => ({ kind: 'loadingMore', pages: page(20), itemCount })],
  [
    "Le chargement de plus d'éléments a échoué",
    () => ({ kind: 'loadingMoreFailed', pages: page(20), itemCount, error, isReset: false }),
  ],
  ['Complètement chargé', () => ({ kind: 'fullyLoaded', pages: page(40) })],
];

/**
 * With `fullyLoaded`, the second tab and the expos are `notLoaded`; with `initialLoading` or
 * `initialLoadingFailed` they share the state of the first tab.
 */
function stateOf(all: Pages): SalesPlanningState {
  // Where the first list has nothing yet, the others are no further.
  const other = 'pages' in all ? ({ kind: 'notLoaded' } as const) : all;
  // `other` has no pages in either case, so the cast of `paginatedExpos` can't pass sales off as
  // expos.
  return {
    filters: { selected: emptySelection },
    selectedTab: 'all',
    exposSaleIdsByRoom: new Map(),
    showExpos: false,
    salesPerTab: new Map([
      ['all', all],
      ['onSite', other],
    ]),
    paginatedExpos: other as SalesPlanningState['paginatedExpos'],
  };
}

function mockOf([name, all]: (typeof lists)[number]): Mock {
  // Kept outside `create`, so a notifier that is created anew starts from the same state, with the
  // same cards and dates.
  let state: SalesPlanningState | undefined;
  const create = () => {
    state ??= stateOf(all());
    // `Pick` over `keyof` covers only the public members of the live class, hence the cast to the
    // class itself.
    return new SalesPlanningNotifierMock(state) as unknown as SalesPlanningNotifier;
  };
  return { name, overrides: [override(salesPlanningProvider.notifier, create)] };
}

export const group: MockGroup = { name: 'Calendrier des ventes', members: lists.map(mockOf) };
