/*
 * Models the breakdowns that lot and sale responses carry: category trees, property values,
 * auctioneers and date ranges, with integer hits. The category models refer to themselves, so
 * their types are written out by hand; the flat ones take their types from the field tables
 * through ValueOf.
 */
import { type Model, type ModelValue, model, type ValueOf } from '#values/model';
import { type Entries, integer, lazy, list, map, text } from '#values/type';

interface HeadCategoryInit {
  readonly categories?: Entries<HeadCategoryInit | null>;
  readonly hits?: number;
}
/** A category with those below it, by their ids. */
export interface HeadCategory extends ModelValue<HeadCategoryInit> {
  /**
   * An entry can be null and the whole map can be undefined, so code that walks the tree has to
   * check both before it goes down a level.
   */
  readonly categories?: ReadonlyMap<string, HeadCategory | null>;
  readonly hits?: number;
}
/**
 * The initializer names the constant it is still defining, so lazy takes a function that reads
 * HeadCategory later; passing the constant directly would throw a ReferenceError at load. The
 * annotation is needed too, because TypeScript can't infer a type from an initializer that refers
 * to itself.
 */
export const HeadCategory: Model<HeadCategory, HeadCategoryInit> = model('HeadCategory', {
  categories: map(lazy('HeadCategory', () => HeadCategory)),
  hits: integer,
});

interface LabelledHeadCategoryInit {
  readonly categories?: Entries<LabelledHeadCategoryInit | null>;
  readonly hits?: number;
  readonly label?: string;
}
export interface LabelledHeadCategory extends ModelValue<LabelledHeadCategoryInit> {
  readonly categories?: ReadonlyMap<string, LabelledHeadCategory | null>;
  readonly hits?: number;
  readonly label?: string;
}
export const LabelledHeadCategory: Model<LabelledHeadCategory, LabelledHeadCategoryInit> = model(
  'LabelledHeadCategory',
  { categories: map(lazy('LabelledHeadCategory', () => LabelledHeadCategory)), hits: integer, label: text },
);

export const LabelledValue = model('LabelledValue', {
  hits: integer,
  id: integer,
  label: text,
});
export interface LabelledValue extends ValueOf<typeof LabelledValue> {}

export const LabelledProps = model('LabelledProps', {
  /** Of an `NmzPropertyID`, or of one that is newer than the app: whoever filters by it says it back. */
  id: integer,
  label: text,
  values: list(LabelledValue),
});
export interface LabelledProps extends ValueOf<typeof LabelledProps> {}

export const Auctioneer = model('Auctioneer', {
  hits: integer,
  name: text,
});
export interface Auctioneer extends ValueOf<typeof Auctioneer> {}

export const TimestampInterval = model('TimestampInterval', {
  from: integer,
  to: integer,
});
export interface TimestampInterval extends ValueOf<typeof TimestampInterval> {}

export const DateInterval = model('DateInterval', {
  hits: integer,
  interval: TimestampInterval,
});
export interface DateInterval extends ValueOf<typeof DateInterval> {}
