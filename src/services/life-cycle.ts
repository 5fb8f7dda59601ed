import { provider } from '#state/provider';

interface Rule {
  /** In seconds. */
  olderThan?: number;
  signedIn?: true;
}

/**
 * What happens when the app comes back, in this order. Data are fetched again only when they have grown
 * old; some belong to a signed-in user.
 */
const duties = {
  onlineSocket: {},
  unseenFlags: {},
  recommendations: { olderThan: 1800 },
  salesPlanning: { olderThan: 3600 },
  favorites: { olderThan: 900, signedIn: true },
  registrations: { olderThan: 1800, signedIn: true },
  userBids: { olderThan: 300, signedIn: true },
} satisfies Record<string, Rule>;

type DutyName = keyof typeof duties;

export interface Duty {
  /** When its data were loaded; what was never loaded is not refreshed. */
  loadedAt?(): Date | undefined;
  /** A promise is waited for before the next duty. */
  resume?(): void | Promise<void>;
  pause?(): void | Promise<void>;
}

/**
 * Whoever holds something that must rest while the app is away, or that grows old meanwhile, takes on a duty
 * here when it is created and lays it down when it goes.
 */
export class AppLifeCycle {
  private readonly taken = new Map<DutyName, Duty>();

  take(name: DutyName, duty: Duty): () => void {
    this.taken.set(name, duty);
    return () => {
      if (this.taken.get(name) === duty) this.taken.delete(name);
    };
  }

  async pause(): Promise<void> {
    for (const duty of this.taken.values()) await duty.pause?.();
  }

  async resume(isAuthenticated: () => boolean): Promise<void> {
    await this.resumeAll(false);
    if (isAuthenticated()) await this.resumeAll(true);
  }

  private async resumeAll(signedIn: boolean) {
    const now = Date.now();
    for (const [name, rule] of Object.entries(duties) as [DutyName, Rule][]) {
      const duty = this.taken.get(name);
      if (!duty?.resume || (rule.signedIn ?? false) !== signedIn) continue;
      if (rule.olderThan !== undefined) {
        const loadedAt = duty.loadedAt?.();
        if (!loadedAt || now - loadedAt.getTime() <= rule.olderThan * 1000) continue;
      }
      const done = duty.resume();
      if (done) await done;
    }
  }
}

export const appLifeCycleProvider = provider(() => new AppLifeCycle(), { keepAlive: true });
