interface Timer {
  time: number;
  action: () => void;
}

/**
 * The house's time, which a test can shift and speed up. Whatever the house does later waits here,
 * so that a shift makes it due.
 */
export class Clock {
  private origin = Date.now();
  private start = this.origin;
  speed = 1;
  private readonly timers = new Set<Timer>();
  private alarm: NodeJS.Timeout | undefined;

  /** Milliseconds since the epoch. */
  get now(): number {
    return this.start + (Date.now() - this.origin) * this.speed;
  }

  get seconds(): number {
    return Math.floor(this.now / 1000);
  }

  /** Returns what calls it off. */
  at(time: number, action: () => void): () => void {
    const timer = { time, action };
    this.timers.add(timer);
    this.wind();
    return () => {
      if (this.timers.delete(timer)) this.wind();
    };
  }

  after(milliseconds: number, action: () => void): () => void {
    return this.at(this.now + milliseconds, action);
  }

  set({ shift = 0, speed = this.speed }: { shift?: number; speed?: number }): void {
    this.start = this.now + shift;
    this.origin = Date.now();
    this.speed = speed;
    this.wind();
  }

  stop(): void {
    this.timers.clear();
    clearTimeout(this.alarm);
  }

  private wind(): void {
    clearTimeout(this.alarm);
    let next: Timer | undefined;
    for (const timer of this.timers) if (!next || timer.time < next.time) next = timer;
    if (!next) return;
    const wait = Math.min((next.time - this.now) / this.speed, 2 ** 30);
    this.alarm = setTimeout(() => this.ring(), Math.max(0, wait));
    this.alarm.unref();
  }

  private ring(): void {
    const due = [...this.timers].filter((timer) => timer.time <= this.now).sort((a, b) => a.time - b.time);
    for (const timer of due) {
      if (this.timers.delete(timer)) timer.action();
    }
    this.wind();
  }
}
