import { exactJson } from '#platform/json';
import { inexact, type Readable, type Writable } from './type';

/** How one REST client reads and writes values. */
export interface Registry {
  /** An unknown enum value fails the answer instead of becoming the enum's first constant. */
  readonly strictEnums: boolean;
}

export function read<Value>(registry: Registry, type: Readable<Value>, json: unknown): Value {
  try {
    return type.read(json, { ...registry, exact: false });
  } catch (failure) {
    if (failure !== inexact) throw failure;
    return type.read(exactJson(json), { ...registry, exact: true });
  }
}

/** The value as JSON, with only the keys that are set. */
export function write<Value>(_registry: Registry, type: Writable<Value>, value: Value): unknown {
  return type.write(value);
}
