const mostDownloads = 10;
const storedAt = 'x-stored-at';

/** Files kept on the device: at most so many, each fetched again when it has grown old. */
export class FileCache {
  private readonly running = new Map<string, Promise<Blob>>();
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

  getSingleFile(address: string): Promise<Blob> {
    const running = this.running.get(address);
    if (running) return running;
    const found = this.find(address);
    const file = found.then((result) => result.file);
    this.running.set(address, file);
    // Until the file is stored, whoever asks for it again gets this one.
    const forget = () => this.running.delete(address);
    found.then((result) => result.kept).then(forget, forget);
    return file;
  }

  private async find(address: string): Promise<{ file: Blob; kept?: Promise<void> }> {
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
      if (!answer.ok) throw new Error(`The file could not be fetched: ${answer.status}`);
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
    await new Promise((resolve) => setTimeout(resolve, 1000));
    const files = (await store?.keys()) ?? [];
    for (const file of files.slice(0, Math.max(0, files.length - this.mostFiles))) await store?.delete(file);
  }
}
