import { pathOf } from '#navigation/routes';
import type { PushMessage } from '#platform/notifications';

/** The location that a push message leads to, or nothing when it leads nowhere. */
export function locationOf({ data }: Pick<PushMessage, 'data'>): string | undefined {
  const { deepLinkUriEnum: kind, saleId, lotId } = data;
  try {
    switch (kind) {
      case 'sale':
        return saleId && pathOf('sale', { saleId });
      case 'lot':
        return lotId && saleId && pathOf('lot', { lotId });
      case 'profile':
      case 'my-sales':
      case 'favorites':
      case 'planning':
        return pathOf(kind);
      case 'my-registrations':
        return `${pathOf('planning')}?myReg=true`;
      case 'alerts':
        return `${pathOf('favorites')}?defaultTab=2`;
      default:
        return undefined;
    }
  } catch {
    // An id that can't be part of a path.
    return undefined;
  }
}
