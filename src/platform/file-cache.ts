import { wait } from './timer';

const mostDownloads = 10;
const storedAt = 'x-stored-at';

/** Its host did not give the file; any other failure can also mean that the app may not read it. */
export class FileRefused extends Error {}

interface Found {
  file: Blob;
  /** Settles once the file is stored. */
  kept?: Promise<void>;
}

/** Files kept on the device: at most so many, each fetched again when it has grown old. */
export class FileCache {
  private readonly running = new Map<string, Promise<Found>>();
  private readonly drops = new Map<string, Promise<void>>();
  private readonly waiting: (() => void)[] = [];
  private downloads = 0;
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

  async getSingleFile(address: string): Promise<Blob> {
    const running = this.running.get(address) ?? this.begin(address);
    return (await running).file;
  }

  /** For what turned out to be no picture, or no document: whoever asks for it again has it fetched. */
  async drop(address: string): Promise<void> {
    const dropped = this.remove(address, this.running.get(address), this.drops.get(address));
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

  private begin(address: string): Promise<Found> {
    const found = this.find(address);
    this.running.set(address, found);
    // Until the file is stored, whoever asks for it again gets this one.
    const forget = () => {
      if (this.running.get(address) === found) this.running.delete(address);
    };
    found.then(({ kept }) => kept).then(forget, forget);
    return found;
  }

  private async find(address: string): Promise<Found> {
    // What is being dropped is still stored.
    await this.drops.get(address);
    const store = await this.store;
    const kept = await store?.match(address);
    if (kept && Date.now() - Number(kept.headers.get(storedAt)) < this.stalePeriod) {
      return { file: await kept.blob() };
    }
    try {
      const file = await this.download(address);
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

  private async download(address: string): Promise<Blob> {
    if (this.downloads >= mostDownloads) await new Promise<void>((resolve) => this.waiting.push(resolve));
    this.downloads++;
    try {
      const answer = await fetch(address);
      if (!answer.ok) throw new FileRefused(`The file could not be fetched: ${answer.status}`);
      return await answer.blob();
    } finally {
      this.downloads--;
      // Whoever scrolls on wants to see the last ones first.
      this.waiting.pop()?.();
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
