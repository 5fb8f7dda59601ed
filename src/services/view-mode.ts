import { BaseNotifier, notifierFamily } from '#state/notifier';
import { type ErrorMonitoringService, errorMonitoringServiceProvider } from './monitoring';
import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from './preferences';

export type ViewMode = 'list' | 'grid';
/** Each of these lists has a choice of its own. */
export type ViewModeOrigin = 'bids' | 'followedLots' | 'salesLots';

const keys: Record<ViewModeOrigin, VantorelPreferenceKey> = {
  bids: VantorelPreferenceKey.isViewModeGridBids,
  followedLots: VantorelPreferenceKey.isViewModeGridFollowedLots,
  salesLots: VantorelPreferenceKey.viewModeSalesLots,
};

export class ViewModeNotifier extends BaseNotifier<ViewMode> {
  constructor(
    private readonly preferences: VantorelSharedPreferences,
    private readonly monitoring: ErrorMonitoringService,
    private readonly key: VantorelPreferenceKey,
  ) {
    super('grid');
    void this.getViewMode();
  }

  /** Until the stored choice is known the list is a grid. */
  async getViewMode(): Promise<void> {
    try {
      this.state = (await this.preferences.getBool(this.key, true)) ? 'grid' : 'list';
    } catch (error) {
      void this.monitoring.captureException(error);
    }
  }

  async setViewMode(mode: ViewMode): Promise<void> {
    await this.preferences.setBool(this.key, mode === 'grid');
    this.state = mode;
  }
}

export const viewModeNotifierProvider = notifierFamily(
  (ref, origin: ViewModeOrigin) =>
    new ViewModeNotifier(
      ref.read(sharedPreferencesProvider),
      ref.read(errorMonitoringServiceProvider),
      keys[origin],
    ),
  { keepAlive: true },
);
