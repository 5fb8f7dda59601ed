/** A value that can be picked, with those that belong under it. */
export class Choice<T> {
  constructor(
    readonly value: T,
    readonly children: readonly Choice<T>[] = [],
  ) {}

  /** Itself, then all below it, parents first. */
  get descendents(): readonly Choice<T>[] {
    return [this, ...this.children.flatMap((child) => child.descendents)];
  }

  get choicesCount(): number {
    return this.children.reduce((count, child) => count + child.choicesCount, 1);
  }
}
