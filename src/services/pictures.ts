/*
 * Provides a file cache for each kind of picture, with its own limits, and builds the addresses
 * that pictures are loaded from.
 */
import { configurationProvider } from '#configuration/configuration';
import { FileCache } from '#platform/file-cache';
import { family } from '#state/provider';

export type CacheType = 'sale' | 'tendered' | 'lot' | 'categs' | 'others';
export type ImageSource = 'lot' | 'vente' | 'category';
export type ImageType = 'fullHD' | 'phare';

export interface ImageFormat {
  /** Category pictures have none. */
  type?: ImageType;
  source: ImageSource;
  /** As the back end sends it. */
  path: string;
}

const day = 24 * 60 * 60 * 1000;

const limits: Record<CacheType, [mostFiles: number, days: number]> = {
  sale: [200, 15],
  tendered: [100, 365],
  lot: [2000, 15],
  categs: [30, 365],
  others: [5, 30],
};

/**
 * The age limit is handed over in milliseconds: 15 days for `sale` become 1,296,000,000. Being
 * kept alive, one cache serves all users of a type.
 */
export const cacheManagerProvider = family(
  (_, type: CacheType) => new FileCache(`CacheType.${type}`, limits[type][0], limits[type][1] * day),
  { keepAlive: true, same: Object.is },
);

/** Where the picture lies in the wanted size. */
export const imageUrlProvider = family((ref, { type, source, path }: ImageFormat) => {
  // Watched, so that the address follows a change of configuration.
  const { imageCdnBaseUrl, imageCdnAssetBaseUrl } = ref.watch(configurationProvider);
  if (source === 'category') return `${imageCdnAssetBaseUrl}?name=img_categories/${path}`;
  if (!type) throw new Error('A picture of a lot or a sale needs a size');
  // Encoding keeps a `&` or `?` within the path from starting a new parameter: `a&b` is sent as
  // `a%26b`.
  return `${imageCdnBaseUrl}${source}?size=${encodeURIComponent(type)}&path=${encodeURIComponent(path)}`;
});
