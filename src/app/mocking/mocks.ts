/*
 * Lists the mock groups in the order in which a stored choice refers to them.
 */
import type { MockGroup } from './mocker';
import { group as salesPlanning } from './sales-planning';
import { group as searchLots } from './search-lots';

export const mocks: readonly MockGroup[] = [salesPlanning, searchLots];
