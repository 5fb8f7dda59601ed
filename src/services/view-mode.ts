/*
 * Keeps the choice between list and grid, with one notifier and one stored boolean for each
 * origin. A notifier starts as a grid and begins reading at once; the stored choice replaces that
 * state when it arrives.
 */
import { BaseNotifier, notifierFamily } from '#state/notifier';
import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from './preferences';

export type ViewMode = 'list' | 'grid';
/** Each of these lists has a choice of its own. */
export type ViewModeOrigin = 'bids' | 'followedLots' | 'salesLots';

/**
 * All three keys hold a boolean that is true for a grid, `viewModeSalesLots` included.
 */
const keys: Record<ViewModeOrigin, VantorelPreferenceKey> = {
  bids: VantorelPreferenceKey.isViewModeGridBids,
  followedLots: VantorelPreferenceKey.isViewModeGridFollowedLots,
  salesLots: VantorelPreferenceKey.viewModeSalesLots,
};

export class ViewModeNotifier extends BaseNotifier<ViewMode> {
  constructor(
    private readonly preferences: VantorelSharedPreferences,
    private readonly key: VantorelPreferenceKey,
  ) {
    super('grid', 'ViewModeNotifier');
    // A constructor cannot wait, and `getViewMode` catches a failed reading itself, so no
    // rejection is left unhandled.
    void this.getViewMode();
  }

  /** Until the stored choice is known the list is a grid. */
  async getViewMode(): Promise<void> {
    try {
      this.state = (await this.preferences.getBool(this.key, true)) ? 'grid' : 'list';
    } catch (error) {
      this.logger.severe('The chosen view of a list could not be read', error);
    }
  }

  async setViewMode(mode: ViewMode): Promise<void> {
    // A write that the store refuses gives false instead of throwing, so the view still changes
    // until the next restart.
    await this.preferences.setBool(this.key, mode === 'grid');
    this.state = mode;
  }
}

export const viewModeNotifierProvider = notifierFamily(
  (ref, origin: ViewModeOrigin) => new ViewModeNotifier(ref.read(sharedPreferencesProvider), keys[origin]),
  { keepAlive: true },
);
