/*
 * Turns the data of a push message into a location inside the app. Ids pass through the readers of
 * the route parameters first, so a malformed one counts as absent.
 */
import { pathParameters } from '#navigation/parameters';
import { pathOf, pathOver } from '#navigation/routes';
import type { PushMessage } from '#platform/notifications';

/** The location that a push message leads to, or nothing when it leads nowhere. */
export function locationOf({ data }: Pick<PushMessage, 'data'>): string | undefined {
  const { deepLinkUriEnum: kind } = data;
  const saleId = pathParameters.saleId.read(data.saleId ?? '');
  const lotId = pathParameters.lotId.read(data.lotId ?? '');
  switch (kind) {
    case 'sale':
      return saleId ? pathOver('SalesPlanningLayout', 'SaleDetailsPage', { saleId }) : undefined;
    case 'lot':
      // The sale must be readable too, although the path names only the lot: lotId 5 with saleId 2
      // gives `/sales/lot/5`, lotId 5 alone nothing.
      return lotId && saleId ? pathOf('LotDetailsLayout', { lotId }) : undefined;
    case 'profile':
      return pathOf('UserProfileLayout');
    case 'my-sales':
      return pathOf('MyBidsPage');
    case 'favorites':
      return pathOf('FollowedLotsPage');
    case 'planning':
      return pathOf('SalesPlanningLayout');
    case 'my-registrations':
      // Gives `/sales/planning?myReg=true`, the planning narrowed by a query.
      return pathOf('SalesPlanningLayout', { myReg: true });
    case 'alerts':
      return pathOf('FollowedLotsPage', { defaultTab: 2 });
    default:
      return undefined;
  }
}
