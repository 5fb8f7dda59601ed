import type { Layer } from '#navigation/navigator';
import { Level, onLogRecord } from '#platform/log';
import { provider } from '#state/provider';
import { LateClient } from './late-client';
import { isNetworkNoise } from './network-noise';

type Client = typeof import('./monitor-client');

export interface Breadcrumb {
  category: string;
  type?: string;
  message?: string;
  data?: Record<string, unknown>;
  level?: 'info' | 'warning' | 'error';
}

let client: LateClient<Client> | undefined;

/** The address may leave out the key and the host: then reports go to where the app came from. */
function addressOf(dsn: string): string {
  if (!dsn.startsWith('/')) return dsn;
  const { protocol, host } = window.location;
  return `${protocol}//${'0'.repeat(32)}@${host}${dsn}`;
}

/** Every instance is as good as any other: the state lies in the monitor's own client. */
export class ErrorMonitoringService {
  /** Without an address for its reports the monitor stays silent. */
  async init(dsn: string | undefined, environment = 'prod'): Promise<void> {
    if (!dsn) return;
    client = new LateClient(async () => {
      const loaded = await import('./monitor-client');
      loaded.connect(addressOf(dsn), environment);
      return loaded;
    });
  }

  /**
   * Gives the report's id, or nothing for what is bound to happen on a phone. Not to be waited for: reports
   * leave after the first screen.
   */
  async captureException(
    error?: unknown,
    { stackTrace }: { stackTrace?: string } = {},
  ): Promise<string | undefined> {
    if (!client || isNetworkNoise(error)) return undefined;
    return new Promise((resolve) => {
      client!.tell((client) => {
        const trace = Object.assign(new Error('Reported'), stackTrace && { stack: stackTrace });
        resolve(client.captureException(error, { syntheticException: trace }));
      });
    });
  }

  addBreadcrumb(breadcrumb: Breadcrumb) {
    const timestamp = Date.now() / 1000;
    client?.tell((client) => client.addBreadcrumb({ ...breadcrumb, timestamp }));
  }

  /** Whose reports follow; nobody's when both are absent. */
  async setUserInfoScope(id: string | undefined, email: string | undefined): Promise<void> {
    const user = id === undefined && email === undefined ? null : { id, email };
    client?.tell((client) => client.setUser(user));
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

/** Turns severe log records into reports, each with the sentence that says what went wrong. */
export function configureLogging() {
  const monitoring = new ErrorMonitoringService();
  onLogRecord(({ level, loggerName, message, error, stackTrace }) => {
    if (level !== Level.SEVERE && level !== Level.SHOUT) return;
    if (!isNetworkNoise(error)) monitoring.addBreadcrumb({ category: loggerName, message, level: 'error' });
    void monitoring.captureException(error ?? new Error(message), { stackTrace });
  });
}
