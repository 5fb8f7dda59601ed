import { equals } from './equality';
import { NestedFieldError, NullFieldError } from './failures';
import { isObject, misfit, type Readable, type Reading, type Type, wrapped } from './type';

interface Options<Init> {
  /** The key in the JSON, where it is not the field's name. */
  key?: string;
  /** What the field holds when it is not given. */
  default?: Init;
  /** Keeps the value out of the text form, which can reach a log. */
  secret?: boolean;
}

interface Field<Value, Init, Required extends boolean> extends Options<Init> {
  readonly type: Type<Value, Init>;
  readonly required: Required;
}

// @__NO_SIDE_EFFECTS__
export function required<Value, Init>(
  type: Type<Value, Init>,
  options?: Options<Init>,
): Field<Value, Init, true> {
  return { ...options, type, required: true };
}

/** A bare type in a table is an optional field as well; this adds options to it. */
// @__NO_SIDE_EFFECTS__
export function optional<Value, Init>(
  type: Type<Value, Init>,
  options: Options<Init>,
): Field<Value, Init, false> {
  return { ...options, type, required: false };
}

// biome-ignore lint/suspicious/noExplicitAny: a table holds fields of every type
type Table = Readonly<Record<string, Type<any, any> | Field<any, any, boolean>>>;

type TypeIn<F> = F extends { type: infer Inner } ? Inner : F;
type InitOf<T> = T extends Type<infer _, infer Init> ? Init : never;
type RequiredName<T> = { [Name in keyof T]: T[Name] extends { required: true } ? Name : never }[keyof T];
type Flat<T> = { [Name in keyof T]: T[Name] };

type Fields<T> = Flat<
  { readonly [Name in RequiredName<T>]: ValueOf<TypeIn<T[Name]>> } & {
    readonly [Name in Exclude<keyof T, RequiredName<T>>]?: ValueOf<TypeIn<T[Name]>>;
  }
>;
type Inits<T> = Flat<
  { readonly [Name in RequiredName<T>]: InitOf<TypeIn<T[Name]>> } & {
    readonly [Name in Exclude<keyof T, RequiredName<T>>]?: InitOf<TypeIn<T[Name]>>;
  }
>;

/** The type of the values of a model or an enum: `type DozLot = ValueOf<typeof DozLot>`. */
export type ValueOf<T> = T extends Readable<infer Value> ? Value : never;

export interface Model<Value, Init> extends Type<Value, Init> {
  /** A value with these fields; a nested value can be given by its fields alone. */
  build(init: Init): Value;
  readonly fields: readonly Slot[];
}

interface Slot {
  readonly name: string;
  readonly key: string;
  readonly type: Type<unknown>;
  readonly required: boolean;
  readonly default?: unknown;
  readonly secret?: boolean;
}

/**
 * A value of any model. It keeps its fields in a list, which is quick to fill, and shows them through getters:
 * nobody can change it, and `{ ...value }` copies nothing. Use `rebuild` for a changed copy.
 */
export class ModelValue<Init = object> {
  /** On the prototype of each model's own class. */
  declare protected readonly $model: {
    readonly label: string;
    readonly slots: readonly Slot[];
    /** The slots in the order in which they are written. */
    readonly written: readonly number[];
  };

  constructor(protected readonly $values: readonly unknown[]) {}

  /** A copy with some fields changed; undefined clears a field. */
  rebuild(changes: Partial<Init>): this {
    const { label, slots } = this.$model;
    const given = slots.map(({ name }, index) =>
      name in changes ? changes[name as keyof Init] : this.$values[index],
    );
    if (given.every((value, index) => value === this.$values[index])) return this;
    return new (this.constructor as new (values: unknown[]) => this)(
      assemble(label, slots, given, this.$values),
    );
  }

  equals(other: unknown): boolean {
    return other instanceof ModelValue && other.$model === this.$model && equals(this.$values, other.$values);
  }

  toString(): string {
    return ModelValue.text(this, '');
  }

  /** The value as its backend writes it. */
  toJSON(): object {
    const { slots, written } = this.$model;
    const json: Record<string, unknown> = {};
    for (const index of written) {
      const value = this.$values[index];
      if (value !== undefined) json[slots[index]!.key] = slots[index]!.type.write(value);
    }
    return json;
  }

  /** Shows the field at a place of the list. */
  static getter(index: number): PropertyDescriptor {
    return {
      get(this: ModelValue) {
        return this.$values[index];
      },
    };
  }

  private static text(value: unknown, indent: string): string {
    if (Array.isArray(value)) return `[${value.map((item) => ModelValue.text(item, indent)).join(', ')}]`;
    if (value instanceof Map) {
      const entries = [...value].map(([key, item]) => `${key}: ${ModelValue.text(item, indent)}`);
      return `{${entries.join(', ')}}`;
    }
    if (value instanceof Date) return value.toISOString();
    if (!(value instanceof ModelValue)) return String(value);
    const { label, slots } = value.$model;
    const lines = slots.map(({ name, secret }, index) => {
      const held = value.$values[index];
      const shown = secret ? '***' : ModelValue.text(held, `${indent}  `);
      return held === undefined ? '' : `${indent}  ${name}=${shown},\n`;
    });
    return `${label} {\n${lines.join('')}${indent}}`;
  }
}

/**
 * Makes the values of all slots from what was given; what `held` has already is a value. A nested value that fails
 * is named before all else.
 */
function assemble(
  label: string,
  slots: readonly Slot[],
  given: readonly unknown[],
  held: readonly unknown[] = [],
): unknown[] {
  const make = ({ type, key, required }: Slot, index: number) => {
    const init = given[index] ?? undefined;
    if (init === undefined ? !required : init === held[index] || !type.build) return init;
    if (!type.build) throw new NullFieldError(label, key);
    return type.build(init);
  };
  try {
    return slots.map(make);
  } catch (failure) {
    slots.forEach((slot, index) => {
      try {
        if (slot.type.build) make(slot, index);
      } catch (cause) {
        throw new NestedFieldError(label, slot.key, cause);
      }
    });
    throw failure;
  }
}

/**
 * A value model: a table of its fields, in which a bare type is an optional one. They are written in the order
 * of the table unless another is given.
 */
// @__NO_SIDE_EFFECTS__
export function model<T extends Table>(
  label: string,
  table: T,
  order: readonly (keyof T)[] = Object.keys(table),
): Model<Fields<T> & ModelValue<Inits<T>>, Inits<T>> {
  const slots: Slot[] = Object.entries(table).map(([name, field]) =>
    'type' in field ? { key: name, ...field, name } : { name, key: name, type: field, required: false },
  );
  const count = slots.length;
  const keys = slots.map(({ key }) => key);
  const reads = slots.map(({ type }) => type.read);
  const indexes = new Map(keys.map((key, index) => [key, index]));
  const needed = slots.flatMap((slot, index) => (slot.required || slot.default !== undefined ? [index] : []));

  const names = Object.keys(table);
  const written = order.map((name) => names.indexOf(name as string));

  const Value = { [label]: class extends ModelValue {} }[label]!;
  Object.defineProperty(Value.prototype, '$model', { value: { label, slots, written } });
  slots.forEach(({ name }, index) => {
    Object.defineProperty(Value.prototype, name, ModelValue.getter(index));
  });

  function build(init: Readonly<Record<string, unknown>> = {}) {
    if (init instanceof Value) return init;
    const given = slots.map((slot) => (slot.name in init ? init[slot.name] : slot.default));
    return new Value(assemble(label, slots, given));
  }

  function read(json: unknown, reading: Reading) {
    if (!isObject(json)) return misfit(label, json);
    const values: unknown[] = [];
    try {
      // Keys mostly come in the order of the table, so each is looked for from where the last one was.
      let next = 0;
      for (const key in json) {
        const raw = json[key];
        if (raw === null || raw === undefined) continue;
        let index = next;
        while (index < count && keys[index] !== key) index++;
        if (index === count) {
          const passed = indexes.get(key);
          if (passed !== undefined) values[passed] = reads[passed]!(raw, reading);
          continue;
        }
        for (; next < index; next++) values.push(undefined);
        values.push(reads[index]!(raw, reading));
        next++;
      }
      for (; next < count; next++) values.push(undefined);
      if (needed.some((index) => values[index] === undefined)) {
        const given = values.map((value, index) => value ?? slots[index]!.default);
        return new Value(assemble(label, slots, given, values));
      }
    } catch (failure) {
      throw wrapped(label, failure);
    }
    return new Value(values);
  }

  return {
    label,
    build,
    read,
    write: (value: ModelValue) => value.toJSON(),
    fields: slots,
  } as never;
}
