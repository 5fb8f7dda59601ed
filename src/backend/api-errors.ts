import { equals } from '#values/equality';

/** The code with which the back end refuses something, and its details as texts. */
export class ApiErrors {
  readonly params: ReadonlyMap<string, string>;

  constructor(
    readonly messageCode: string,
    params: Readonly<Record<string, unknown>>,
  ) {
    this.params = new Map(Object.entries(params).map(([name, value]) => [name, String(value)]));
  }

  /** The order of the details counts. */
  equals(other: unknown): boolean {
    return (
      other instanceof ApiErrors &&
      other.messageCode === this.messageCode &&
      equals([...other.params], [...this.params])
    );
  }
}
