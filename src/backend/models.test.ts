import { expect, test } from 'vitest';
import { writeJson } from '#platform/json';
import { equals } from '#values/equality';
import { read, write } from '#values/registry';
import { boolean, dateTime, integer, json, number, type Type, text } from '#values/type';

type AnyType = Type<unknown> & { values?: readonly unknown[] };

/** The types of all files of a client, by name. */
function membersOf(files: Record<string, unknown>): Map<string, AnyType> {
  const found = Object.values(files).flatMap((file) => Object.entries(file as Record<string, AnyType>));
  return new Map(found.filter(([name, type]) => type.label === name));
}

const clients = {
  api: membersOf(import.meta.glob(['./api/*.ts', '!./*/*.test.ts'], { eager: true })),
  auth_api: membersOf(import.meta.glob(['./auth_api/*.ts', '!./*/*.test.ts'], { eager: true })),
  online_api: membersOf(import.meta.glob(['./online_api/*.ts', '!./*/*.test.ts'], { eager: true })),
  api_payment: membersOf(import.meta.glob(['./api_payment/*.ts', '!./*/*.test.ts'], { eager: true })),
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
function sampleOf(type: AnyType, members: Map<string, AnyType>, above: readonly string[] = []): unknown {
  const [, container, item] = /^(list|map) of (.*)$/.exec(type.label) ?? [];
  if (container) {
    const inner = [...samples.keys()].find((each) => (each as AnyType).label === item) as AnyType | undefined;
    if (above.includes(item!)) return container === 'list' ? [] : {};
    const sample = sampleOf(inner ?? members.get(item!) ?? ({ label: item } as AnyType), members, above);
    return container === 'list' ? [sample, sample] : { b: sample, 17: null };
  }
  if (samples.has(type)) return samples.get(type);
  if (type.values) return type.write(type.values.at(-1));
  const keys = (type as unknown as { keys: ReadonlyMap<string, AnyType> }).keys;
  return Object.fromEntries(
    [...keys].map(([key, each]) => [key, sampleOf(each, members, [...above, type.label])]),
  );
}

test.each([
  ['api', 352],
  ['auth_api', 21],
  ['online_api', 7],
  ['api_payment', 21],
] as const)('every one of the models and enums of %s reads what it writes', (client, count) => {
  const members = clients[client];
  expect(members.size).toBe(count);
  for (const type of members.values()) {
    const sample = sampleOf(type, members);
    const value = read({ strictEnums: true }, type, sample);
    expect(writeJson(write({ strictEnums: true }, type, value))).toBe(writeJson(sample));
    expect(equals(read({ strictEnums: true }, type, sample), value)).toBe(true);
  }
});
