/*
 * Holds the visited sales in the state and mirrors them as JSON in the preferences. The
 * constructor starts the load, in which readVisits checks the text and outdated sales are left
 * out. addVisit changes the state at once but writes only when the load has ended.
 * hasVisitedSaleProvider answers for a single sale from that state.
 */
import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from '#services/preferences';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family } from '#state/provider';

/** The dates of sales in seconds since the epoch, by the sale's id. */
type Visits = Readonly<Record<string, number>>;

const day = 86_400;

/** Which sales were opened from a card. Each is forgotten a day after it took place. */
export class VisitedSaleNotifier extends BaseNotifier<Visits> {
  private readonly loaded: Promise<void>;

  constructor(private readonly preferences: VantorelSharedPreferences) {
    super({}, 'VisitedSaleNotifier');
    this.loaded = this.loadVisitsOnInit();
  }

  private async loadVisitsOnInit() {
    try {
      const text = await this.preferences.getString(VantorelPreferenceKey.visitedSales, '{}');
      const stored = Object.entries(readVisits(text));
      // Dates are in seconds, hence the division. At 1,000,000 the limit is 913,600: a sale of
      // exactly that date goes, one of 913,601 stays.
      const recent = stored.filter(([, date]) => date > Date.now() / 1000 - day);
      // The current state comes last, so a visit added during the load wins over the stored date
      // of the same sale.
      this.state = { ...Object.fromEntries(recent), ...this.state };
      if (recent.length < stored.length) await this.store();
    } catch (error) {
      this.logger.severe('The visited sales could not be read', error);
      // Replaces the damaged text with what the state holds, so the next start does not stumble
      // over it again.
      await this.store();
    }
  }

  async addVisit(saleId: number, date: number): Promise<void> {
    this.state = { ...this.state, [saleId]: date };
    // Written earlier, it would replace what is still being read.
    await this.loaded;
    await this.store();
  }

  private async store() {
    await this.preferences.setString(VantorelPreferenceKey.visitedSales, JSON.stringify(this.state));
  }
}

function readVisits(text: string): Visits {
  const visits: unknown = JSON.parse(text);
  const isMap = typeof visits === 'object' && visits !== null && !Array.isArray(visits);
  // An empty map passes, since every is true for no values; strings and fractions do not.
  if (!isMap || !Object.values(visits).every(Number.isInteger)) {
    throw new TypeError('The stored visits are no map of dates');
  }
  return visits as Visits;
}

export const visitedSalesNotifierProvider = notifierProvider(
  (ref) => new VisitedSaleNotifier(ref.watch(sharedPreferencesProvider)),
  { keepAlive: true },
);

export const hasVisitedSaleProvider = family((ref, saleId: number) =>
  ref.watch(visitedSalesNotifierProvider, (visits) => Object.hasOwn(visits, String(saleId))),
);
