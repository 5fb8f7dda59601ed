/** Follows one scrolling element: give `attach` to it as its `ref`. */
export class ScrollController {
  private element: HTMLElement | undefined;
  private readonly listeners = new Set<() => void>();
  private last = 0;
  /** Where the user scrolls to: the end of the content, its start, or nowhere. */
  direction: 'end' | 'start' | 'idle' = 'idle';

  readonly attach = (element: HTMLElement | null) => {
    if (!element) return;
    this.element = element;
    this.last = element.scrollTop;
    const onScroll = () => {
      const { scrollTop } = element;
      this.direction = scrollTop > this.last ? 'end' : scrollTop < this.last ? 'start' : 'idle';
      this.last = scrollTop;
      this.tell();
    };
    const size = new ResizeObserver(() => {
      this.direction = 'idle';
      this.tell();
    });
    element.addEventListener('scroll', onScroll, { passive: true });
    size.observe(element);
    return () => {
      element.removeEventListener('scroll', onScroll);
      size.disconnect();
      if (this.element === element) this.element = undefined;
      this.tell();
    };
  };

  /** Without an element, where the last one was left. */
  get offset(): number {
    return this.element?.scrollTop ?? this.last;
  }

  /** The height of what is seen; 0 without an element. */
  get viewport(): number {
    return this.element?.clientHeight ?? 0;
  }

  /** How much lies below what is seen. */
  get extentAfter(): number {
    if (!this.element) return 0;
    return this.element.scrollHeight - this.element.clientHeight - this.element.scrollTop;
  }

  addListener(listener: () => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  jumpTo(offset: number) {
    this.last = offset;
    if (this.element) this.element.scrollTop = offset;
  }

  /** Scrolls there in the given time, however far it is, slowing down at the end. */
  animateTo(offset: number, duration = 300): Promise<void> {
    const { element } = this;
    if (!element) return Promise.resolve();
    const from = element.scrollTop;
    const start = performance.now();
    return new Promise((arrive) => {
      const step = (now: number) => {
        const passed = Math.min(1, Math.max(0, (now - start) / duration));
        element.scrollTop = offset + (from - offset) * (1 - passed) ** 2;
        if (passed < 1) requestAnimationFrame(step);
        else arrive();
      };
      requestAnimationFrame(step);
    });
  }

  private tell() {
    for (const listener of [...this.listeners]) listener();
  }
}
