import type { LabelledValue } from '#backend/api/facet';
import type { SearchLotsResponseBreakdowns } from '#backend/api/lot-search';
import type { Choice } from '#theme/filters/choice';
import { equals } from '#values/equality';

/** Something of the catalogue to filter by. The number of hits changes with each answer and is never compared. */
abstract class FacetFilter {
  constructor(
    readonly id: number,
    readonly label: string,
    readonly count: number,
  ) {}

  equals(other: unknown): boolean {
    return other instanceof FacetFilter && other.constructor === this.constructor && other.id === this.id;
  }

  toKey(): string {
    return String(this.id);
  }
}

export class CategoryFilter extends FacetFilter {
  readonly kind = 'category';
}
export class LocationFilter extends FacetFilter {
  readonly kind = 'location';
}
export class OperatorFilter extends FacetFilter {
  readonly kind = 'operator';
}

export class DateRangeFilter {
  /** Both ends are in Unix seconds. */
  constructor(
    readonly from: number,
    readonly to: number,
    readonly count: number,
  ) {}

  /** The day that its noon is in Europe: its first second is the day before in America, its last the next in Asia. */
  get day(): Date {
    const noon = new Date((this.from + 43_200) * 1000);
    return new Date(noon.getUTCFullYear(), noon.getUTCMonth(), noon.getUTCDate());
  }

  equals(other: unknown): boolean {
    return other instanceof DateRangeFilter && other.from === this.from && other.to === this.to;
  }

  toKey(): string {
    return `${this.from}-${this.to}`;
  }
}

export class PropsFilter {
  constructor(
    readonly propertyId: number,
    readonly label: string,
    readonly value: LabelledValue,
  ) {}

  equals(other: unknown): boolean {
    return (
      other instanceof PropsFilter && other.propertyId === this.propertyId && other.value.id === this.value.id
    );
  }

  toKey(): string {
    return `${this.propertyId}-${this.value.id}`;
  }
}

/** The orders of a list, with the names that the house has for them. */
const orders = {
  score: 'score',
  dateIncreasing: 'dateAsc',
  dateDecreasing: 'dateDesc',
  estimationIncreasing: 'ebc',
  estimationDecreasing: 'ebd',
  lotNumberIncreasing: 'num',
} as const;
export type OrderByFilter = keyof typeof orders;
export const orderByFilters = Object.keys(orders) as OrderByFilter[];
export const toApiParameter = (order: OrderByFilter) => orders[order];

/** What the user has selected. */
export interface SelectedFiltersState {
  readonly location?: LocationFilter;
  readonly date?: DateRangeFilter;
  readonly categories: readonly CategoryFilter[];
  readonly operator?: OperatorFilter;
  readonly orderBy?: OrderByFilter;
  readonly textQuery: string;
  readonly minMaxEstimation: { readonly min?: number; readonly max?: number };
  readonly props?: ReadonlyMap<number, PropsFilter>;
}

export const emptySelection: SelectedFiltersState = { categories: [], textQuery: '', minMaxEstimation: {} };

/** What the house said of a list that can be filtered. */
export interface Offer {
  readonly totalResults: number;
  readonly breakdowns?: Pick<
    SearchLotsResponseBreakdowns,
    'auctioneer' | 'cat' | 'country' | 'dates' | 'props' | 'specialLocation'
  >;
}

/** What a first page says of its list. Not each names the choices: then those of the last one stay. */
export const offerOf = (
  answer: { numFound?: number; breakdowns?: Offer['breakdowns'] },
  last?: Offer,
): Offer => ({
  totalResults: answer.numFound ?? 0,
  breakdowns: answer.breakdowns ?? last?.breakdowns,
});

/** What a list is filtered by, and what it can be. */
export interface ListFilters {
  readonly selected: SelectedFiltersState;
  /** Absent until the first answer. */
  readonly offer?: Offer;
}

/** An offer in the user's language. */
export interface AvailableFiltersState {
  readonly totalResults: number;
  readonly minMaxEstimation: boolean;
  readonly orderBy: readonly OrderByFilter[];
  readonly dates: readonly Choice<DateRangeFilter>[];
  readonly locations: readonly Choice<LocationFilter>[];
  readonly categories: readonly Choice<CategoryFilter>[];
  readonly operators: readonly Choice<OperatorFilter>[];
  readonly props: ReadonlyMap<number, readonly Choice<PropsFilter>[]>;
}

export interface FiltersState {
  readonly selected: SelectedFiltersState;
  readonly available?: AvailableFiltersState;
}

/** A text and an order count too. */
export const hasSelectedFilters = ({ selected }: FiltersState) => !equals(selected, emptySelection);
