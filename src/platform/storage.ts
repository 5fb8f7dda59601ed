import { wait } from './timer';

const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function open(name: string): Promise<IDBDatabase> {
  const request = indexedDB.open(name, 1);
  request.onupgradeneeded = () => request.result.createObjectStore('values');
  const database = await settled(request);
  database.onversionchange = () => database.close();
  return database;
}

/**
 * Named values that stay on the device. Service workers reach them too. Where the browser refuses storage they
 * live as long as the page.
 */
export class ValueStore {
  private database: Promise<IDBDatabase | undefined> | undefined;
  /** What was removed stays as undefined: a database that opens late may still have it. */
  private readonly memory = new Map<string, unknown>();

  constructor(
    private readonly name: string,
    /** How long it may take to open, in milliseconds. */
    private readonly patience = 2000,
  ) {}

  async all(): Promise<Map<string, unknown>> {
    const store = await this.store('readonly');
    return (store && (await this.read(store))) ?? new Map(this.memory);
  }

  /** Nothing when the browser opens the database but can't read it. */
  private async read(store: IDBObjectStore): Promise<Map<string, unknown> | undefined> {
    const reading = (async () => Promise.all([settled(store.getAllKeys()), settled(store.getAll())]))();
    const stuck = new Promise<'stuck'>((resolve) => setTimeout(resolve, 5 * this.patience, 'stuck'));
    const found = await Promise.race([reading, stuck]).catch(() => undefined);
    if (found === 'stuck') {
      // What doesn't answer to a reading takes nothing either.
      this.database = Promise.resolve(undefined);
      return undefined;
    }
    return found && new Map(found[0].map((key, index) => [String(key), found[1][index]]));
  }

  async set(key: string, value: unknown): Promise<void> {
    const store = await this.store('readwrite');
    if (store) await settled(store.put(value, key));
    else this.memory.set(key, value);
  }

  async remove(key: string): Promise<void> {
    const store = await this.store('readwrite');
    if (store) await settled(store.delete(key));
    else this.memory.set(key, undefined);
  }

  private async store(mode: IDBTransactionMode): Promise<IDBObjectStore | undefined> {
    this.database ??= this.open();
    const database = await this.database;
    try {
      return database?.transaction('values', mode).objectStore('values');
    } catch {
      // The browser closed it, for example after its data were cleared.
      this.database = this.open();
      return (await this.database)?.transaction('values', mode).objectStore('values');
    }
  }

  /** Some browsers neither open nor refuse when storage is forbidden; a slow phone only opens it late. */
  private open(): Promise<IDBDatabase | undefined> {
    const opening = open(this.name).catch(() => undefined);
    void opening.then((database) => {
      if (!database) return;
      this.database = opening;
      for (const [key, value] of this.memory) {
        void (value === undefined ? this.remove(key) : this.set(key, value));
      }
      this.memory.clear();
    });
    return Promise.race([opening, wait(this.patience)]);
  }
}
