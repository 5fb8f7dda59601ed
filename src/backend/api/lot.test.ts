/*
 * Pins down read, write, rebuild and equals through the lot models: which JSON keys survive, in
 * what order they are written, when a copy is a new object, and which message a failed build
 * gives. Tests share one card, read at load from the least JSON that DozLotCard accepts, which
 * works because values can't be changed.
 */
import { expect, test } from 'vitest';
import { writeJson } from '#platform/json';
import { equals } from '#values/equality';
import { model } from '#values/model';
import { read } from '#values/registry';
import { DozLot, DozLotCard, DozLotCardSaleTypeEnum, DozLotSaleTypeEnum, GetLotResponse } from './lot';
import { DozPhoto } from './photo';

const main = { strictEnums: false };
/**
 * Holds exactly the required fields of DozLotCard. A field that becomes required there must be
 * added here, or reading card throws before a test can run.
 */
const least = {
  auctioneerId: 1,
  id: 2,
  saleId: 3,
  saleStatus: 'IN_PROGRESS',
  saleType: 'LIVE',
  slug: 'a',
  transportSize: 'M',
};
const card = read(main, DozLotCard, least);

function failure(action: () => unknown): string {
  try {
    action();
  } catch (reason) {
    return (reason as Error).message;
  }
  // Stands after the catch, so this error escapes and isn't returned as the message under test.
  throw new Error('Nothing failed');
}

test('reads what it knows in any order and writes only what is set, in the order of the table', () => {
  const json = { unknown: [1], transportSize: 'XXL', num: 12, photo: { w: 3, path: 'p' }, result: null };
  // The spread keeps transportSize near the front but takes its value M from least over XXL, so
  // the keys arrive out of table order. The unknown key and the null result must then be missing
  // from the output.
  const read1 = read(main, DozLotCard, { ...json, ...least, censorship: 3 });
  expect(read1.num_).toBe(12);
  expect(read1.result).toBeUndefined();
  expect(read1.saleType).toBe(DozLotCardSaleTypeEnum.LIVE);
  expect(writeJson(DozLotCard.write(read1))).toBe(
    '{"auctioneerId":1,"censorship":"none","id":2,"num":12,"photo":{"path":"p","w":3},"saleId":3,' +
      '"saleStatus":"IN_PROGRESS","saleType":"LIVE","slug":"a","transportSize":"M"}',
  );
});

test('makes changed copies and compares by value', () => {
  const copy = card.rebuild({ photo: { path: 'q' }, saleType: DozLotCardSaleTypeEnum.ONLINE });
  expect([copy.photo?.path, copy.saleType.name, card.photo]).toEqual(['q', 'ONLINE', undefined]);
  // Setting a field to the value it already has returns the same object, which toBe checks by
  // identity.
  expect(copy.rebuild({ photo: copy.photo })).toBe(copy);
  const listed = card.rebuild({ attributes: [{ val: 1 }] });
  expect(listed.rebuild({ slug: 'b' }).attributes).toBe(listed.attributes);
  expect(equals(copy, card)).toBe(false);
  expect(equals(copy.rebuild({ photo: undefined, saleType: card.saleType }), card)).toBe(true);
  // Two empty values of different models are unequal, so the model counts as well as the fields.
  expect(equals(DozPhoto.build({}), model('Other', {}).build({}))).toBe(false);
  // @ts-expect-error: the constants of two enums never mix
  card.rebuild({ saleType: DozLotSaleTypeEnum.LIVE });
  // @ts-expect-error: a spread loses the fields
  ({ ...card }) satisfies DozLotCard;
  // @ts-expect-error: values never change
  expect(() => (card.id = 3)).toThrow();
});

test('names the nested value that cannot be built before a missing key', () => {
  const { slug, ...rest } = least;
  const noSale =
    'Tried to build class "DozLot" but nested builder for field "saleInfo" threw: ' +
    'Tried to construct class "DozSaleInfo" with null for non-nullable field "saleId".';
  expect(failure(() => DozLotCard.build(rest as never))).toBe(
    'Tried to construct class "DozLotCard" with null for non-nullable field "slug".',
  );
  // rest lacks both slug and saleInfo, yet the error is about saleInfo and names the saleId
  // missing inside it.
  expect(failure(() => DozLot.build(rest as never))).toBe(noSale);
  expect(failure(() => read(main, GetLotResponse, { lot: rest }))).toBe(
    `Deserializing to 'GetLotResponse' failed due to: Deserializing to 'DozLot' failed due to: ${noSale}`,
  );
});
