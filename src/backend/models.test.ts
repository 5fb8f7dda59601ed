/*
 * Round-trips made-up JSON through the models and enums of four back-end clients.
 * `import.meta.glob` loads the modules, `membersOf` picks the types out of their exports, and
 * `sampleOf` builds a value for each. The test then expects `write` to give back exactly what
 * `read` took.
 */
import { expect, test } from 'vitest';
import { equals } from '#values/equality';
import type { Model } from '#values/model';
import { read } from '#values/registry';
import { boolean, dateTime, integer, json, number, text } from '#values/type';

type AnyType = Model<unknown, unknown> & { values?: readonly unknown[] };

/** The types of all files of a client, by name. */
function membersOf(files: Record<string, unknown>): Map<string, AnyType> {
  const found = Object.values(files).flatMap((file) => Object.entries(file as Record<string, AnyType>));
  // An export counts when its label equals its exported name, which leaves out other exports.
  // Equal names from two files merge into one entry and so lower the count.
  return new Map(found.filter(([name, type]) => type.label === name));
}

const clients = {
  api: membersOf(import.meta.glob(['./api/**/*.ts', '!**/*.test.ts'], { eager: true })),
  auth_api: membersOf(import.meta.glob(['./auth_api/*.ts', '!**/*.test.ts'], { eager: true })),
  online_api: membersOf(import.meta.glob(['./online_api/*.ts', '!**/*.test.ts'], { eager: true })),
  api_payment: membersOf(import.meta.glob(['./api_payment/*.ts', '!**/*.test.ts'], { eager: true })),
};

const samples = new Map<unknown, unknown>([
  [text, 'a'],
  [integer, 7],
  [number, 1.5],
  [boolean, false],
  [dateTime, '2027-01-02T03:04:05.000Z'],
  [json, { b: [1], a: null }],
]);

/** JSON in which every key is set, down to where a model holds its own kind. */
function sampleOf(type: AnyType, above: readonly string[] = []): unknown {
  const { label, item, fields, values } = type;
  if (item) {
    // A model already being sampled further up gets an empty list or map; without this a model
    // that holds itself would recurse forever.
    const samples = above.includes(item.label) ? [] : [sampleOf(item as AnyType, above)];
    return label.startsWith('list') ? samples : Object.fromEntries(samples.map((sample) => ['17', sample]));
  }
  if (samples.has(type)) return samples.get(type);
  // An enum is sampled by its last value, in the form it has on the wire.
  if (values) return type.write(values.at(-1));
  return Object.fromEntries(
    fields.map(({ key, type }) => [key, sampleOf(type as AnyType, [...above, label])]),
  );
}

test.each([
  ['api', 352],
  ['auth_api', 21],
  ['online_api', 7],
  ['api_payment', 21],
] as const)('every one of the models and enums of %s reads what it writes', (client, count) => {
  const members = clients[client];
  // Guards the loop below: with a pattern that matches no file it would run zero times and pass.
  expect(members.size).toBe(count);
  for (const type of members.values()) {
    const sample = sampleOf(type);
    const value = read({ strictEnums: true }, type, sample);
    expect(type.write(value), type.label).toEqual(sample);
    expect(equals(read({ strictEnums: true }, type, sample), value)).toBe(true);
  }
});
