/** The list that a tile belongs to. */
export type TileOrigin =
  'tendered' | 'alert' | 'orders' | 'futurFavs' | 'pastFavs' | 'recommended' | 'sale' | 'search' | 'similar';
