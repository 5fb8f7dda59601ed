import { Downloads, type Place } from './downloads';
import { wait } from './timer';

const storedAt = 'x-stored-at';

interface Found {
  file: Blob;
  /** Settles once the file is stored. */
  kept?: Promise<void>;
}

interface Search {
  found: Promise<Found>;
  places: Place[];
}

/** Files kept on the device: at most so many, each fetched again when it has grown old. */
export class FileCache {
  private readonly running = new Map<string, Search>();
  private readonly drops = new Map<string, Promise<void>>();
  private readonly downloads = new Downloads();
  private trimming: Promise<void> | undefined;
  private readonly store: Promise<Cache | undefined>;

  constructor(
    readonly key: string,
    readonly mostFiles: number,
    /** In milliseconds. */
    readonly stalePeriod: number,
  ) {
    // Ahead of the first file: opening takes its time.
    this.store = this.open();
  }

  /** The nearer to the user's eyes its place on the page is, the sooner a file comes. */
  async getSingleFile(address: string, place?: Place): Promise<Blob> {
    const search = this.running.get(address) ?? this.begin(address);
    search.places.push(place);
    return (await search.found).file;
  }

  /** For what turned out to be no picture, or no document: whoever asks for it again has it fetched. */
  async drop(address: string): Promise<void> {
    const dropped = this.remove(address, this.running.get(address)?.found, this.drops.get(address));
    this.running.delete(address);
    this.drops.set(address, dropped);
    await dropped;
    if (this.drops.get(address) === dropped) this.drops.delete(address);
  }

  private async remove(address: string, running?: Promise<Found>, earlier?: Promise<void>) {
    await running?.then(({ kept }) => kept).catch(() => {});
    await earlier;
    await (await this.store)?.delete(address).catch(() => {});
  }

  private begin(address: string): Search {
    const places: Place[] = [];
    const found = this.find(address, places);
    const search = { found, places };
    this.running.set(address, search);
    // Until the file is stored, whoever asks for it again gets this one.
    const forget = () => {
      if (this.running.get(address) === search) this.running.delete(address);
    };
    found.then(({ kept }) => kept).then(forget, forget);
    return search;
  }

  private async find(address: string, places: readonly Place[]): Promise<Found> {
    // What is being dropped is still stored.
    await this.drops.get(address);
    const store = await this.store;
    const kept = await store?.match(address);
    if (kept && Date.now() - Number(kept.headers.get(storedAt)) < this.stalePeriod) {
      return { file: await kept.blob() };
    }
    try {
      const file = await this.downloads.fetch(address, places);
      return { file, kept: this.keep(store, address, file) };
    } catch (error) {
      if (kept) return { file: await kept.blob() };
      throw error;
    }
  }

  /** Absent where the browser offers no store; files then live as long as whoever holds them. */
  private async open(): Promise<Cache | undefined> {
    try {
      return await globalThis.caches?.open(this.key);
    } catch {
      return undefined;
    }
  }

  private async keep(store: Cache | undefined, address: string, file: Blob) {
    const headers = { 'content-type': file.type, [storedAt]: String(Date.now()) };
    try {
      await store?.put(address, new Response(file, { headers }));
      this.trimming ??= this.trim(store).finally(() => {
        this.trimming = undefined;
      });
    } catch {
      // A full device keeps nothing more; the file is still shown.
    }
  }

  /** The oldest go first: a store lists its files in the order in which they came. */
  private async trim(store: Cache | undefined) {
    await wait(1000);
    const files = (await store?.keys()) ?? [];
    for (const file of files.slice(0, Math.max(0, files.length - this.mostFiles))) await store?.delete(file);
  }
}
