/**
 * Compares values deeply and turns them into text keys. Both walks recurse through lists, maps and
 * plain objects, and let a value's own method (`equals` or `toKey`) decide before its fields are
 * looked at. Neither remembers what it has visited, so the values must be free of cycles.
 */
interface Equatable {
  equals(other: unknown): boolean;
}

function isEquatable(value: object): value is Equatable {
  return typeof (value as Partial<Equatable>).equals === 'function';
}

/** Equality by value: lists in order, maps and plain objects by entry, everything else by identity. */
export function equals(a: unknown, b: unknown): boolean {
  // `Object.is` makes NaN equal to itself but keeps 0 and -0 apart.
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  if (isEquatable(a)) return a.equals(b);
  if (Array.isArray(a)) {
    return Array.isArray(b) && a.length === b.length && a.every((item, index) => equals(item, b[index]));
  }
  if (a instanceof Date) return b instanceof Date && a.getTime() === b.getTime();
  if (a instanceof Map) {
    return (
      b instanceof Map &&
      a.size === b.size &&
      [...a].every(([key, item]) => b.has(key) && equals(item, b.get(key)))
    );
  }
  // Members are looked up with `has`, so objects in a set match by identity alone.
  if (a instanceof Set) return b instanceof Set && a.size === b.size && [...a].every((item) => b.has(item));
  // Instances of classes without `equals` end here: they were not identical above, so they differ.
  if (Object.getPrototypeOf(a) !== Object.prototype || Object.getPrototypeOf(b) !== Object.prototype)
    return false;
  return sameFields(a as Record<string, unknown>, b as Record<string, unknown>);
}

/** An absent field equals one that holds undefined. */
function sameFields(a: Record<string, unknown>, b: Record<string, unknown>): boolean {
  for (const key in a) if (!equals(a[key], b[key])) return false;
  // The first loop has compared all that `a` holds, so only fields missing from `a` remain: `{}`
  // equals `{ x: undefined }`, not `{ x: 1 }`.
  for (const key in b) if (!(key in a) && b[key] !== undefined) return false;
  return true;
}

/** A text that is the same for equal arguments: what families of providers are keyed by. */
export function keyOf(value: unknown): string {
  // The quotes keep the text "1" apart from the number, which becomes `number:1`.
  if (typeof value === 'string') return JSON.stringify(value);
  if (typeof value !== 'object' || value === null) return `${typeof value}:${String(value)}`;
  if (Array.isArray(value)) return `[${value.map(keyOf).join()}]`;
  if ('toKey' in value && typeof value.toKey === 'function') return String(value.toKey());
  if (value instanceof Date) return `date:${value.getTime()}`;
  if (value instanceof Map || value instanceof Set) return keyOf([...value]);
  const fields = value as Record<string, unknown>;
  // Dropping undefined and sorting gives `{ b: 1, a: 2, c: undefined }` and `{ a: 2, b: 1 }` the
  // same key.
  const names = Object.keys(fields)
    .filter((name) => fields[name] !== undefined)
    .sort();
  return `{${names.map((name) => `${JSON.stringify(name)}:${keyOf(fields[name])}`).join()}}`;
}
