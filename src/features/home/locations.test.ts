/*
 * Runs a table of paths through both rules of `locations`, and checks for each whether the tab bar
 * stays and whether the page ends above the keyboard.
 */
import { expect, test } from 'vitest';
import { hideNavigationBar, resizeBottomInset } from './locations';

test.each([
  ['/sales', true, false],
  ['/sales/details/42', true, false],
  ['/sales/planning', true, false],
  ['/sales/search', true, true],
  ['/sales/search/lot/7', false, true],
  ['/sales/planning/sales/42', false, true],
  ['/sales/planning/exhibition/42', false, true],
  ['/favorites/sales/42/lot/7', false, true],
])('%s: tab bar %s, room for the keyboard %s', (path, hasBar, resizes) => {
  expect([!hideNavigationBar(path), resizeBottomInset(path)]).toEqual([hasBar, resizes]);
});
