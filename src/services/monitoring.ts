import type { Layer } from '#navigation/navigator';
import { afterFirstScreen } from '#platform/first-screen';
import { Level, onLogRecord } from '#platform/log';
import { provider } from '#state/provider';
import { isNetworkNoise } from './network-noise';

type Client = typeof import('./monitor-client');

export interface Breadcrumb {
  category: string;
  message?: string;
  data?: Record<string, unknown>;
  level?: 'info' | 'warning' | 'error';
}

const mostWaiting = 200;

/** What was reported before the client has loaded. */
let waiting: ((client: Client) => void)[] = [];
let client: Client | undefined;
let options: { dsn: string; environment: string } | undefined;
let loading: Promise<void> | undefined;

function tell(message: (client: Client) => void) {
  if (!options) return;
  if (client) {
    message(client);
    return;
  }
  if (waiting.length < mostWaiting) waiting.push(message);
  if (loading) return;
  loading = load(options).catch(() => {
    // Most likely the network is away: the next report tries again.
    loading = undefined;
  });
}

async function load(options: { dsn: string; environment: string }) {
  await afterFirstScreen();
  const loaded = await import('./monitor-client');
  loaded.init(options);
  client = loaded;
  for (const message of waiting) message(loaded);
  waiting = [];
}

/** Every instance is as good as any other: the state lies in the monitor's own client. */
export class ErrorMonitoringService {
  /** Without an address for its reports the monitor stays silent. */
  async init(dsn: string | undefined, environment = 'prod'): Promise<void> {
    if (!dsn) return;
    options = { dsn, environment };
    tell(() => {});
  }

  /**
   * Gives the report's id, or nothing for what is bound to happen on a phone. Not to be waited for: reports
   * leave after the first screen.
   */
  async captureException(
    error?: unknown,
    { stackTrace }: { stackTrace?: string } = {},
  ): Promise<string | undefined> {
    if (!options || isNetworkNoise(error)) return undefined;
    return new Promise((resolve) => {
      tell((client) => {
        const trace = Object.assign(new Error('Reported'), stackTrace && { stack: stackTrace });
        resolve(client.captureException(error, { syntheticException: trace }));
      });
    });
  }

  addBreadcrumb(breadcrumb: Breadcrumb) {
    const timestamp = Date.now() / 1000;
    tell((client) => client.addBreadcrumb({ ...breadcrumb, timestamp }));
  }

  /** Whose reports follow; nobody's when both are absent. */
  async setUserInfoScope(id: string | undefined, email: string | undefined): Promise<void> {
    const user = id === undefined && email === undefined ? null : { id, email };
    tell((client) => client.setUser(user));
  }

  /** A new listener for the page stack, which notes each page that comes on top. */
  get navigatorObserver(): (layers: readonly Layer[]) => void {
    let from: string | undefined;
    return (layers) => {
      const to = layers.findLast((layer) => !layer.closing && layer.page)?.page;
      if (to === undefined || to === from) return;
      this.addBreadcrumb({ category: 'navigation', data: { from, to } });
      from = to;
    };
  }
}

export const errorMonitoringServiceProvider = provider(() => new ErrorMonitoringService(), {
  keepAlive: true,
});

/** Turns severe log records into reports. */
export function configureLogging() {
  onLogRecord(({ level, error, stackTrace }) => {
    if (level !== Level.SEVERE && level !== Level.SHOUT) return;
    new ErrorMonitoringService().captureException(error, { stackTrace });
  });
}
