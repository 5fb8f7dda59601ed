import { ScrollController } from './scroll-controller';

const nearTheEnd = 300;
const pause = 2000;

/** Asks for the next page of a list when its end comes near, once every two seconds at most. */
export class LoadMoreScrollController extends ScrollController {
  private readonly callbacks: (() => void)[] = [];
  private lastCall = Number.NEGATIVE_INFINITY;

  constructor() {
    super();
    this.addListener(() => this.loadMoreIfNeeded());
  }

  addLoadMoreCallback(callback: () => void) {
    this.callbacks.push(callback);
  }

  removeLoadMoreCallback(callback: () => void) {
    const index = this.callbacks.indexOf(callback);
    if (index >= 0) this.callbacks.splice(index, 1);
  }

  private loadMoreIfNeeded() {
    const now = performance.now();
    if (this.direction !== 'end' || this.extentAfter > nearTheEnd || now - this.lastCall < pause) return;
    this.lastCall = now;
    for (const callback of [...this.callbacks]) callback();
  }
}
