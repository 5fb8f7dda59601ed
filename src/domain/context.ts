import { equals, keyOf } from '#values/equality';

/**
 * The base of a class that holds the given fields. Only those of its identity tell two values apart, so that
 * what is kept for one stays when the others change.
 */
export function context<Fields extends object>(identity: readonly (keyof Fields)[]) {
  class Context {
    #key: string | undefined;

    constructor(fields: Fields) {
      Object.assign(this, fields);
    }

    equals(other: unknown): boolean {
      return other instanceof Context && equals(this.identity, other.identity);
    }

    toKey(): string {
      this.#key ??= keyOf(this.identity);
      return this.#key;
    }

    private get identity() {
      return identity.map((name) => (this as unknown as Fields)[name]);
    }
  }
  return Context as unknown as new (
    fields: Fields,
  ) => Readonly<Fields> & Pick<Context, 'equals' | 'toKey'>;
}

/** What a record must have to be shown at all. */
export function needed<T>(value: T | undefined, name: string): T {
  if (value === undefined) throw new TypeError(`The house sent no ${name}`);
  return value;
}
