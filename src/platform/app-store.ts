import { openOutside } from './outside';
import { systemOfBrowser } from './package-info';
import { pluginNamed } from './plugin';

export interface StoreIds {
  appStoreId: string;
  androidPackageName: string;
}

/** The app's page in the store of this device, where it has one. */
export function storeAddress({ appStoreId, androidPackageName }: StoreIds): string | undefined {
  const { name } = systemOfBrowser();
  // A tablet calls itself a Mac, but can be touched.
  const isApple = name === 'iOS' || (name === 'macOS' && navigator.maxTouchPoints > 1);
  if (isApple && appStoreId) return `https://apps.apple.com/app/id${encodeURIComponent(appStoreId)}`;
  if (name === 'Android' && androidPackageName)
    return `https://play.google.com/store/apps/details?id=${encodeURIComponent(androidPackageName)}`;
  return undefined;
}

/** False where there is no store to open. */
export function openStorePage(ids: StoreIds): boolean {
  const address = storeAddress(ids);
  return address !== undefined && openOutside(address);
}

interface InAppReviewPlugin {
  requestReview(): Promise<void>;
}

const reviews = () => pluginNamed<InAppReviewPlugin>('InAppReview');

/** Rating the app without leaving it: no browser offers that. */
export const inAppReview = {
  isAvailable: async (): Promise<boolean> => reviews() !== undefined,
  request: async (): Promise<void> => reviews()?.requestReview(),
};
