import type { Registry } from '#values/registry';

/** An unknown enum value fails the answer here: an unknown status must not read as paid. */
export const standardSerializers: Registry = { strictEnums: true };
