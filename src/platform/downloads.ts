/** Its host did not give the file; any other failure can also mean that the app may not read it. */
export class FileRefused extends Error {}

/** At a time: those that a slow line can carry, and those that a fast one has room for. */
const [fewest, most] = [4, 10];

/** A host that hasn't answered by then leaves the line to others; in ms. */
const patience = 1000;

/** In ms. */
const frame = 16;

/** The element that will show a file; what is for none is wanted at once. */
export type Place = Element | undefined;

interface Download {
  /** More can come while it waits. */
  readonly places: readonly Place[];
  readonly begin: () => void;
  usesLine: boolean;
}

/** How far out of sight something is, in px. */
function distanceTo(place: Place): number {
  if (!place) return 0;
  if (!place.isConnected || place.closest('[data-layer][aria-hidden]')) return Number.MAX_VALUE;
  const { top, bottom, left, right } = place.getBoundingClientRect();
  const gap = Math.max(top - window.innerHeight, -bottom, left - window.innerWidth, -right);
  return gap < 0 ? 0 : gap + 1;
}

const distanceOf = ({ places }: Download) => Math.min(...places.map(distanceTo));

/**
 * Fetches a few files at a time, first those that are nearest to the user's eyes: on a slow line all that are
 * fetched together share it, and come late together.
 */
export class Downloads {
  private readonly waiting = new Set<Download>();
  private readonly running = new Set<Download>();
  private atATime = fewest;
  private timer: ReturnType<typeof setTimeout> | undefined;

  async fetch(address: string, places: readonly Place[]): Promise<Blob> {
    const download = await new Promise<Download>((resolve) => {
      const one: Download = { places, begin: () => resolve(one), usesLine: true };
      this.waiting.add(one);
      this.beginNext();
    });
    const silence = setTimeout(() => {
      download.usesLine = false;
      this.beginNext();
    }, patience);
    try {
      const start = performance.now();
      const answer = await fetch(address);
      const answered = performance.now();
      clearTimeout(silence);
      download.usesLine = true;
      if (!answer.ok) throw new FileRefused(`The file could not be fetched: ${answer.status}`);
      const file = await answer.blob();
      // What comes faster than its host answers leaves the line idle for the rest of the time.
      const change = performance.now() - answered < answered - start ? 1 : -1;
      this.atATime = Math.min(most, Math.max(fewest, this.atATime + change));
      return file;
    } finally {
      clearTimeout(silence);
      this.running.delete(download);
      this.beginNext();
    }
  }

  /** Where all fit on the line, nobody needs to know how far they are. */
  private beginNext() {
    if (this.waiting.size === 0) return;
    const isRoomForAll =
      this.onLine.length + this.waiting.size <= this.atATime && this.running.size + this.waiting.size <= most;
    if (isRoomForAll) for (const download of this.waiting) this.begin(download);
    // Measured with each that ends, a page that scrolls would be laid out again and again.
    else this.timer ??= setTimeout(() => this.beginNearest(), frame);
  }

  /** Nothing waits for what is farther away. All are measured once, before the first begins. */
  private beginNearest() {
    this.timer = undefined;
    if (this.running.size >= most) return;
    const rivals = this.onLine.map(distanceOf);
    const measured = [...this.waiting].map((download) => ({ download, distance: distanceOf(download) }));
    for (const { download, distance } of measured.sort((one, other) => one.distance - other.distance)) {
      const ahead = rivals.filter((rival) => rival <= distance);
      if (ahead.length >= this.atATime || this.running.size >= most) return;
      rivals.push(distance);
      this.begin(download);
    }
  }

  private get onLine() {
    return [...this.running].filter(({ usesLine }) => usesLine);
  }

  private begin(download: Download) {
    this.waiting.delete(download);
    this.running.add(download);
    download.begin();
  }
}
