import { Real } from '#platform/json';
import { misfit, type Reading, type Type } from './type';

/** One of the fixed values of an enum. Constants are compared by identity. */
export class Constant<Enum extends string = string, Name extends string = string> {
  constructor(
    readonly enumeration: Enum,
    readonly name: Name,
  ) {}

  toString(): Name {
    return this.name;
  }
}

type Wires = Readonly<Record<string, string | number>>;
type NameIn<Table> = Table extends readonly (infer Name extends string)[] ? Name : keyof Table & string;
type Constants<Enum extends string, Name extends string> = {
  readonly [Each in Name]: Constant<Enum, Each>;
};

export type Enumeration<Enum extends string, Name extends string> = Constants<Enum, Name> &
  Type<Constants<Enum, Name>[Name]> & {
    readonly values: readonly Constants<Enum, Name>[Name][];
    /** The constant of that name, else the first one. */
    valueOf(name: string): Constants<Enum, Name>[Name];
  };

/**
 * An enum from the names of its constants, or from a table of name to wire value where these differ.
 * The first constant stands for every value that is unknown.
 */
// @__NO_SIDE_EFFECTS__
export function enumeration<Enum extends string, const Table extends readonly string[] | Wires>(
  label: Enum,
  table: Table,
): Enumeration<Enum, NameIn<Table>> {
  const names = Array.isArray(table) ? (table as readonly string[]) : Object.keys(table);
  const values = names.map((name) => new Constant(label, name));
  const byName = new Map(values.map((value) => [value.name, value]));
  const wireOf = (name: string) => (Array.isArray(table) ? name : (table as Wires)[name]);
  const byWire = new Map<unknown, Constant>(values.map((value) => [wireOf(value.name), value]));

  const type = {
    label,
    values,
    valueOf: (name: string) => byName.get(name) ?? values[0]!,
    read(json: unknown, { strictEnums }: Reading) {
      const value = byWire.get(json instanceof Real ? Number(json) : json) ?? byName.get(json as string);
      return value ?? (strictEnums ? misfit(label, json) : values[0]!);
    },
    write: (value: Constant) => wireOf(value.name),
  };
  return Object.assign(type, Object.fromEntries(byName)) as unknown as Enumeration<Enum, NameIn<Table>>;
}

/** An enum of which no constant may stand for a name that is unknown. */
// @__NO_SIDE_EFFECTS__
export function strictEnumeration<Enum extends string, const Table extends readonly string[] | Wires>(
  label: Enum,
  table: Table,
): Enumeration<Enum, NameIn<Table>> {
  const all = enumeration(label, table);
  const find = (name: string) => all.values.find((value) => value.name === name) ?? misfit(label, name);
  return Object.assign(all, { valueOf: find });
}
