/*
 * Exercises models end to end: JSON text is parsed, read into a value, compared and written back.
 * `Sample` has a field for most kinds of type, and the tests after it read it through `sample`,
 * with unknown enum values tolerated unless a test asks for strictness.
 */
import { expect, test } from 'vitest';
import { parseJson, writeJson } from '#platform/json';
import { enumeration, strictEnumeration } from './enumeration';
import { model, optional, required } from './model';
import { read } from './registry';
import { dateTime, integer, json, list, map, number, text } from './type';

const main = { strictEnums: false };

function failure(action: () => unknown): string {
  try {
    action();
  } catch (reason) {
    return (reason as Error).message;
  }
  // Outside the `try`, so that it is not caught and returned as if the action had failed.
  throw new Error('Nothing failed');
}

test('shows itself as text without secrets', () => {
  const Login = model('Login', {
    num_: optional(integer, { key: 'num' }),
    password: required(text, { secret: true }),
    photos: list(model('Photo', { w: integer })),
  });
  // The photo is given by its fields alone and becomes a `Photo` value while the model is built.
  const login = Login.build({ num_: 1, password: 'p', photos: [{ w: 2 }] });
  expect(String(login)).toBe('Login {\n  num_=1,\n  password=***,\n  photos=[Photo {\n    w=2,\n  }],\n}');
});

const Sample = model('Sample', {
  integer,
  number,
  dateTime,
  json,
  counts: map(integer),
  kind: enumeration('Kind', { One: 1, Two: 2 }),
  list: required(list(text)),
  size: optional(integer, { default: 5 }),
});
const sample = (json: string) => read(main, Sample, parseJson(json));

test('keeps what the quick JSON parser loses', () => {
  // The integer is 2^53 + 1, which no JavaScript number can hold. `12.0` and `1.5e2` have to come
  // back in the same notation.
  const written =
    '{"integer":9007199254740993,"json":{"1":12.0,"9":[1.5e2]},"counts":{"3":null,"b":2},"list":[],"size":5}';
  expect(String(sample(written).integer)).toBe('9007199254740993');
  // A plain object would list 3 and 17 first, in rising order, whatever the text says.
  expect([...sample('{"counts":{"17":2,"b":1,"3":3}}').counts!.keys()]).toEqual(['17', 'b', '3']);
  expect([...sample('{"counts":{"b":1,"17":2,"3":3}}').counts!.keys()]).toEqual(['b', '17', '3']);
  // The string holds what looks like a key, which must not be mistaken for one.
  expect(sample('{"json":{"17":"{, \\"3\\":","3":3}}').json).toEqual({ 3: 3, 17: '{, "3":' });
  expect(writeJson(Sample.write(sample(written)))).toBe(written);
  expect(sample('{"number":12.0}').number).toBe(12);
});

test.each([
  ['{"integer":12.0}', 'integer'],
  ['{"integer":1e+3}', 'integer'],
  ['{"integer":"12"}', 'integer'],
  ['{"integer":99999999999999999999}', 'integer'],
  ['{"list":["a",null]}', 'list of text'],
  ['{"list":{}}', 'list of text'],
  ['{"counts":[]}', 'map of integer'],
  ['{"counts":12.0}', 'map of integer'],
  ['[]', 'Sample'],
  ['12.0', 'Sample'],
])('refuses %s', (json, type) => {
  // The model's own message comes first and contains that of the field, hence `toContain`.
  expect(failure(() => sample(json))).toContain(`Deserializing to '${type}' failed`);
});

test('reads enums, defaults and times', () => {
  expect(sample('{"kind":2}').kind?.name).toBe('Two');
  expect(sample('{"kind":"Two"}').kind?.name).toBe('Two');
  // `2.0` is turned into the number 2 before the lookup by wire value.
  expect(sample('{"kind":2.0}').kind?.name).toBe('Two');
  // The text "2" is neither a wire value nor a name, so the first constant stands in. The required
  // list is absent and comes out empty.
  expect(sample('{"kind":"2","size":null}')).toMatchObject({ kind: { name: 'One' }, size: 5, list: [] });
  expect(failure(() => read({ strictEnums: true }, Sample, { kind: 3 }))).toContain('Kind');

  expect(enumeration('Kind', ['One', 'Two']).valueOf('Three').name).toBe('One');
  expect(failure(() => strictEnumeration('Kind', ['One', 'Two']).valueOf('Three'))).toContain('Kind');

  const time = (dateTime: string) => sample(JSON.stringify({ dateTime })).dateTime;
  // No zone means local time, and months count from 0 here, so 2 is March.
  expect(time('2024-03-07')).toEqual(new Date(2024, 2, 7));
  expect(time('2024-03-07 10:00:00.5')).toEqual(new Date(2024, 2, 7, 10, 0, 0, 500));
  expect(time('20240307T233000-0200')).toEqual(new Date('2024-03-08T01:30:00Z'));
  // `toBe` also proves that no model's name was put before the message.
  expect(failure(() => time('2024-3-7'))).toBe('Invalid date format: 2024-3-7');
});
