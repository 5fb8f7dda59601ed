// What several enums have in common; they stay types of their own.

export const censorships = ['none', 'nazi', 'mature', 'withdrawn', 'unpublished'] as const;

/**
 * Without "as const" this would be a string[], and the types derived from it would lose the single
 * texts.
 */
export const saleStatuses = ['CREATED', 'IN_PROGRESS', 'CLOSED', 'PAUSED'] as const;

/**
 * The same as saleTypes except that AFTER_SALE is missing.
 */
export const lotSaleTypes = ['CATALOGUE', 'LIVE', 'ONLINE', 'ENDLESS', 'COURANTE'] as const;

export const transportSizes = ['NO_SIZE', 'S', 'M', 'L', 'XL', 'NQ'] as const;

/**
 * Feeds both auctioneer enums, so a new text widens the two at once.
 */
export const auctioneerTypes = ['CP', 'MERCHANT', 'STOCKER', 'COLLECTIVITY'] as const;

export const saleTypes = ['CATALOGUE', 'LIVE', 'ONLINE', 'AFTER_SALE', 'ENDLESS', 'COURANTE'] as const;

export const questionStatuses = ['ANSWERED', 'PENDING', 'DISCARDED'] as const;

export const newsCategories = ['annonce', 'evenement', 'resultat', 'institutionnel'] as const;

/**
 * Each value differs from its key only in the capital first letter.
 */
export const viewEvents = {
  recoClick: 'RecoClick',
  detailView: 'DetailView',
  recoFav: 'RecoFav',
  recoScroll: 'RecoScroll',
  recoSkip: 'RecoSkip',
  detailScroll: 'DetailScroll',
  detailSkip: 'DetailSkip',
  searchClick: 'SearchClick',
  categClick: 'CategClick',
} as const;
