/*
 * Reads a value from quickly parsed JSON first, and starts again from the exactly parsed one when
 * the type throws `inexact`; other failures pass through.
 */
import { exactJson } from '#platform/json';
import { inexact, type Readable, type Reading } from './type';

/** How one REST client reads values. */
export type Registry = Omit<Reading, 'exact'>;

export function read<Value>(registry: Registry, type: Readable<Value>, json: unknown): Value {
  try {
    return type.read(json, { ...registry, exact: false });
  } catch (failure) {
    if (failure !== inexact) throw failure;
    return type.read(exactJson(json), { ...registry, exact: true });
  }
}
