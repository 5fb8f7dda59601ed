/** Hands each new listener the latest value, then every later one, always after the step that published it. */
export class ReplayStream<T> {
  private latest: { value: T } | undefined;
  private readonly listeners = new Set<(value: T) => void>();

  add(value: T) {
    this.latest = { value };
    for (const listener of this.listeners) this.deliver(listener, value);
  }

  listen(listener: (value: T) => void): () => void {
    const own = (value: T) => listener(value);
    this.listeners.add(own);
    if (this.latest) this.deliver(own, this.latest.value);
    return () => this.listeners.delete(own);
  }

  /** The latest value, or the first one that comes. */
  first(): Promise<T> {
    return new Promise((resolve) => {
      const stop = this.listen((value) => {
        stop();
        resolve(value);
      });
    });
  }

  private deliver(listener: (value: T) => void, value: T) {
    queueMicrotask(() => {
      if (this.listeners.has(listener)) listener(value);
    });
  }
}
