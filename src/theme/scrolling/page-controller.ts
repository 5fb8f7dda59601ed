import { BaseNotifier } from '#state/notifier';

/** Which of several pages is seen; the carousel moves with it, and it with the carousel. */
export class PageController extends BaseNotifier<number> {
  private move: ((page: number, smooth: boolean) => void) | undefined;

  constructor(initialPage = 0) {
    super(initialPage);
  }

  animateToPage(page: number) {
    if (this.move) this.move(page, true);
    else this.state = page;
  }

  jumpToPage(page: number) {
    if (this.move) this.move(page, false);
    else this.state = page;
  }

  /** For the element that shows the pages. */
  attach(move: (page: number, smooth: boolean) => void): () => void {
    this.move = move;
    return () => {
      if (this.move === move) this.move = undefined;
    };
  }
}
