interface Seen {
  frames: number[];
  /** How many frames went by between each bid's message and its price. */
  bids: number[];
}

/** Frames, messages and prices as the page itself sees them. Runs in it before the app does. */
export function watchPrices() {
  const seen: Seen = { frames: [], bids: [] };
  let frame = 0;
  let messageAt = -1;
  const count = (time: number) => {
    frame++;
    seen.frames.push(time);
    requestAnimationFrame(count);
  };
  requestAnimationFrame(count);
  class Socket extends WebSocket {
    constructor(url: string) {
      super(url);
      this.addEventListener('message', () => {
        messageAt = frame;
      });
    }
  }
  const followPrice = (price: Node) =>
    new MutationObserver(() => seen.bids.push(frame - messageAt)).observe(price, {
      characterData: true,
      subtree: true,
    });
  Object.assign(window, { seen, followPrice, WebSocket: Socket });
}

export type Watched = Window & { seen: Seen; followPrice(price: Node): void };
