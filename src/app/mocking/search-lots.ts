/*
 * Builds the mocks of the lot search, one for each loading state in `lists`. `mockOf` turns such a
 * state into an override for the notifier of `searchLotsProvider(undefined)`; searches with
 * another argument are not touched. The notifier put there has the public members of the live one,
 * but its operations only write to the log and leave the state alone.
 */
import {
  DozLotCard,
  DozLotCardSaleStatusEnum,
  DozLotCardSaleTypeEnum,
  DozLotCardTransportSizeEnum,
} from '#backend/api/lot';
import { Configuration } from '#configuration/configuration';
import { Logger } from '#platform/log';
import { BaseNotifier } from '#state/notifier';
import { GenericErrorReason, type Paginated } from '#state/paginated';
import { override } from '#state/provider';
import { emptySelection, type SelectedFiltersState } from '#stores/catalogue/lot-filters';
import {
  type SearchLotState,
  type SearchLotsNotifier,
  searchLotsProvider,
} from '#stores/catalogue/search-lots';
import type { Mock, MockGroup } from './mocker';

const logger = new Logger('');

/** Every operation of the live notifier; none does anything. */
class SearchLotsNotifierMock
  extends BaseNotifier<SearchLotState>
  implements Pick<SearchLotsNotifier, keyof SearchLotsNotifier>
{
  /**
   * The implemented type asks for the public fields too, not just the operations. Both values are
   * fixed here, so this configuration is not the one that the container holds.
   */
  readonly configuration = Configuration.corvaletLiveDev('1', '0.0.0');
  readonly defaultOrderBy = 'dateIncreasing';

  setIsTyping(isTyping: boolean) {
    logger.fine(String(isTyping));
  }
  typeQuery(text: string) {
    logger.fine(text);
  }
  getSuggestedSearch(text: string) {
    logger.fine(text);
  }
  updateQuery(_text: string) {
    logger.fine('updateQuery');
  }
  updateQueryWithCurrentTyping() {
    logger.fine('updateQueryWithCurrentTyping');
  }
  selectFilters(selection: SelectedFiltersState) {
    logger.fine(JSON.stringify(selection));
  }
  lockSubcategory(subcategory: number) {
    logger.fine(String(subcategory));
  }
  setSaleId(saleId: number) {
    logger.fine(String(saleId));
  }
  setIsEmptyQueryAuthorized() {
    logger.fine('true');
  }
  // The pager takes it as a bare function.
  loadMore = async (_reset = false) => {
    // Being an arrow function, `loadMore` keeps its `this` when it is taken off the notifier, as
    // the test does; a plain method would fail here on `this.state`. `_reset` is ignored: the
    // pages neither grow nor start over.
    logger.fine(this.state.filters.selected.textQuery);
  };
}

/**
 * The id is also the slug. Without `num` the card has no number, which is a case the screen has to
 * cope with as well.
 */
const card = (id: number, num?: number) =>
  DozLotCard.build({
    id,
    num_: num,
    currencyId: 'EUR',
    description: 'This is a decsription',
    lowEstim: 200,
    highEstim: 300,
    auctioneerId: 1,
    saleId: 1,
    saleStatus: DozLotCardSaleStatusEnum.CREATED,
    saleType: DozLotCardSaleTypeEnum.LIVE,
    slug: `${id}`,
    transportSize: DozLotCardTransportSizeEnum.M,
  });

/**
 * One page of 20 cards with the ids 0 to 19. If numbered, they bear 1 to 20, as the card at index
 * 0 gets 0 + 1.
 */
const page = (isNumbered = false) => [
  Array.from({ length: 20 }, (_, index) => card(index, isNumbered ? index + 1 : undefined)),
];

const error = GenericErrorReason.unknown;
/**
 * The total given with the partial states: 20 of 100 lots are there. `fullyLoaded` carries no
 * total, so there the test counts the 20 lots themselves.
 */
const itemCount = 100;

/**
 * The order must match that of the sales calendar, since the test takes the same place from both.
 * The first entry is also the one shown where no place was chosen. Only the partially loaded state
 * has numbered lots, so both looks of a card can be seen.
 */
const lists: [name: string, lots: () => Paginated<DozLotCard>][] = [
  ['Chargement initial', () => ({ kind: 'initialLoading' })],
  ['Echec du premier chargement', () => ({ kind: 'initialLoadingFailed', error })],
  ['Partiellement chargé', () => ({ kind: 'partiallyLoaded', pages: page(true), itemCount })],
  ["Chargement de plus d'éléments", () => ({ kind: 'loadingMore', pages: page(), itemCount })],
  [
    "Le chargement de plus d'éléments a échoué",
    () => ({ kind: 'loadingMoreFailed', pages: page(), itemCount, error, isReset: false }),
  ],
  ['Complètement chargé', () => ({ kind: 'fullyLoaded', pages: page() })],
];

function mockOf([name, lots]: (typeof lists)[number]): Mock {
  let state: SearchLotState | undefined;
  const create = () => {
    // Filled at the first creation only; later notifiers of this mock get the same object. The
    // query and filters start out empty, and nobody is typing.
    state ??= { filters: { selected: emptySelection }, lots: lots(), isTyping: false };
    return new SearchLotsNotifierMock(state) as unknown as SearchLotsNotifier;
  };
  return { name, overrides: [override(searchLotsProvider(undefined).notifier, create)] };
}

export const group: MockGroup = { name: 'Recherche de lots', members: lists.map(mockOf) };
