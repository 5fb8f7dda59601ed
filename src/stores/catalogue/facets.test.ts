/*
 * Checks how the house's breakdowns become choices to filter by: which entries survive, what they
 * are called and in what order they stand. The breakdowns and name tables are built by hand and
 * handed straight to the functions, so no app has to start. The last two tests concern the filters
 * themselves: when two count as the same, and which calendar day a range of seconds stands for.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Auctioneer, DateInterval, HeadCategory, LabelledProps } from '#backend/api/facet';
import type { Choice } from '#theme/filters/choice';
import { read } from '#values/registry';
import { briselCategories } from './category-tables';
import { fromCategories, fromDates, fromOperators, fromProps, locationsFrom } from './facets';
import { CategoryFilter, DateRangeFilter, LocationFilter } from './lot-filters';

/**
 * Children are left out, so nested choices need a check of their own.
 */
const shown = (choices: readonly Choice<{ id: number; label: string; count: number }>[]) =>
  choices.map(({ value }) => [value.id, value.label, value.count]);

test('categories are named by the table, the inner ones in alphabetical order', () => {
  const hits = (count: number, inner = {}) => HeadCategory.build({ hits: count, categories: inner });
  // The key x is no number and gets lost. 14 stays ahead of 1 because the outermost level keeps
  // the order of the map.
  const breakdown = new Map([
    ['14', hits(3)],
    ['x', hits(1)],
    ['1', hits(9, { 651: hits(2), 650: hits(7), 99999: hits(1) })],
  ]);
  const [coins, jewels, ...others] = fromCategories(breakdown, 'de', briselCategories);
  expect(others).toEqual([]);
  expect(shown([coins!, jewels!])).toEqual([
    [14, 'Numismatik', 3],
    [1, 'Schmuck und Edelsteine', 9],
  ]);
  // 99999 is not in the table, yet it stays and is labelled by its key.
  const labels = jewels!.children.map(({ value }) => value.label);
  expect(labels).toEqual([...labels].sort());
  expect(labels).toContain('category.99999');
});

test("the house's own places come before the countries, which come by hits", () => {
  const special = new Map([
    ['HOTEL-BRISEL', 1],
    ['city-centre', 2],
    ['EXPO-CENTRE-SOUTH', 3],
    ['elsewhere', 4],
  ]);
  // Keys are looked up in capitals, so city-centre is found but keeps its spelling; elsewhere has
  // no number and is dropped.
  const own = [
    [-1, 'HÔTEL BRISEL', 1],
    [-2, 'city-centre', 2],
    [4, 'EXPO-CENTRE-SOUTH', 3],
  ];
  const countries = new Map([
    ['11', 5],
    ['75', 8],
    ['76', 9],
  ]);
  // 76 has the most hits but no name here, so it must not appear.
  const names = new Map([
    [11, 'Germany'],
    [75, 'France'],
  ]);
  expect(shown(locationsFrom(special, countries, undefined))).toEqual(own);
  expect(shown(locationsFrom(special, countries, names))).toEqual([
    ...own,
    [75, 'France', 8],
    [11, 'Germany', 5],
  ]);
});

test('what lacks a name, an end or values is no choice', () => {
  const houses = new Map([
    ['2', Auctioneer.build({ name: 'Castel', hits: 4 })],
    ['3', Auctioneer.build({ name: '' })],
    ['1', Auctioneer.build({ name: 'Arnaud' })],
  ]);
  expect(shown(fromOperators(houses))).toEqual([
    [1, 'Arnaud', 0],
    [2, 'Castel', 4],
  ]);
  const open = DateInterval.build({ interval: { from: 1 } });
  expect(fromDates([open, DateInterval.build({ interval: { from: 1, to: 2 }, hits: 3 })])).toHaveLength(1);
  // Read as the house sends them: it may know more properties than the app.
  const propsOf = (id: number, ...values: number[]) =>
    read({ strictEnums: false }, LabelledProps, { id, label: 'Any', values: values.map((id) => ({ id })) });
  // 10 has no values and goes; the two entries for 2 become one.
  const props = fromProps([propsOf(2, 1), propsOf(10), propsOf(39, 1), propsOf(2, 2)]);
  expect([...props].map(([id, choices]) => [id, choices.map(({ value }) => value.value.id)])).toEqual([
    [2, [1, 2]],
    [39, [1]],
  ]);
});

test('filters are the same by kind and number alone', () => {
  expect(new CategoryFilter(1, 'a', 2).equals(new CategoryFilter(1, 'b', 3))).toBe(true);
  expect(new CategoryFilter(1, 'a', 2).equals(new LocationFilter(1, 'a', 2))).toBe(false);
});

test("the days of the date filter are the house's, wherever the phone is", () => {
  onTestFinished(() => void vi.unstubAllEnvs());
  for (const zone of ['Pacific/Honolulu', 'Europe/Paris', 'Pacific/Auckland']) {
    vi.stubEnv('TZ', zone);
    // Noon is twelve hours on: 11:00, 12:00 and 10:00 UTC, each on the 15th.
    for (const midnight of ['2027-01-14T23:00Z', '2027-01-15T00:00Z', '2027-07-14T22:00Z']) {
      const from = Date.parse(midnight) / 1000;
      expect(new DateRangeFilter(from, from + 86_399, 1).day.getDate()).toBe(15);
    }
  }
});
