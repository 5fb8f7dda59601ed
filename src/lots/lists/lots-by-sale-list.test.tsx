/*
 * Draws the user's lots by sale in a real browser and checks what is left when a lot or sale can't
 * be shown, lacks its date or comes twice. Small builders make valid records, and `open` renders
 * them and returns ways to read the text and to swap the sections. Checks of the text poll, as it
 * may take a moment to appear.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import {
  DozLotCard,
  DozLotCardSaleStatusEnum,
  DozLotCardTransportSizeEnum,
  DozLotCardSaleTypeEnum as LotType,
} from '#backend/api/lot';
import { DozSaleCard, DozSaleCardStatusEnum, DozSaleCardTypeEnum as Type } from '#backend/api/sale';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { override } from '#state/provider';
import type { LotsBySale } from '#stores/user/lots-by-sale';
import '#theme/theme';
import { inContainer } from '../../../tests/scope';
import { LotsBySaleList } from './lots-by-sale-list';

/**
 * A day ahead, in seconds, so that lots and sales built with it have not begun while the tests
 * run.
 */
const date = Math.floor(Date.now() / 1000) + 86_400;

const sale = (saleId: number, type: Type) =>
  DozSaleCard.build({ saleId, title: `Sale ${saleId}`, date, type, status: DozSaleCardStatusEnum.CREATED });

/**
 * `fields` is spread last, so it wins over the defaults; even an explicit `date: undefined`
 * removes the date.
 */
const lot = (id: number, fields: Partial<Parameters<typeof DozLotCard.build>[0]> = {}) =>
  DozLotCard.build({
    auctioneerId: 1,
    id,
    saleId: 1,
    slug: 'chair',
    description: `Chair ${id}`,
    saleStatus: DozLotCardSaleStatusEnum.CREATED,
    saleType: LotType.LIVE,
    transportSize: DozLotCardTransportSizeEnum.S,
    date,
    ...fields,
  });

const open = async (sections: readonly LotsBySale[], onLotTap = vi.fn()) => {
  const { container, rerender } = await render(
    <LotsBySaleList sections={sections} onLotTap={onLotTap} />,
    inContainer(override(configurationSlot, () => Configuration.briselLive('1', '1'))),
  );
  // Gives sale titles and lot names in page order, or null while there are none. It ignores case
  // because the titles are written in capitals.
  const shown = () => container.textContent!.match(/sale \d|chair \d+/gi);
  // Draws again in the same root, so React matches the old rows to the new ones by key.
  const show = (others: typeof sections) =>
    rerender(<LotsBySaleList sections={others} onLotTap={onLotTap} />);
  return { container, onLotTap, shown, show };
};

test('an odd lot or sale costs only its own place', async () => {
  // Sale 1 loses this lot but keeps Chair 13. Sale 2 loses its card but keeps its lot. Sale 3 has
  // nothing else to show, so its card goes too.
  const odd = lot(11, { saleType: LotType.COURANTE });
  const sections = [
    { saleId: 1, sale: sale(1, Type.LIVE), lots: [odd, lot(13)] },
    { saleId: 2, sale: sale(2, Type.AFTER_SALE), lots: [lot(21)] },
    { saleId: 3, sale: sale(3, Type.LIVE), lots: [odd] },
  ];
  const { container, onLotTap, shown } = await open(sections);
  await expect.poll(shown).toEqual(['SALE 1', 'Chair 13', 'Chair 21']);
  container.querySelector<HTMLElement>('[aria-label*="Chair 21"]')!.click();
  expect(onLotTap).toHaveBeenCalledExactlyOnceWith(sections[1]!.lots[0]);
});

test('a timed lot that has closed below its reserve price was not sold', async () => {
  // Date 0 is in 1970, so both lots are long over and differ only in the reserve price.
  const closed = { saleType: LotType.ONLINE, date: 0, currentBid: 80 };
  const lots = [lot(12, { ...closed, reserveNotReached: true }), lot(13, closed)];
  const { container } = await open([{ saleId: 1, sale: sale(1, Type.ONLINE), lots }]);
  await expect
    .poll(() => container.textContent!.match(/Chair \d+|Sold €\d+/g))
    .toEqual(['Chair 12', 'Chair 13', 'Sold €80']);
});

test('a lot without a date has its sale’s, and one that was listed twice goes with the list', async () => {
  // The tap must hand over a lot that carries the sale's date, which is why the expected argument
  // is the dated `lot(12)` and not this one.
  const undated = lot(12, { date: undefined });
  const section = { saleId: 1, sale: sale(1, Type.LIVE) };
  const { container, onLotTap, shown, show } = await open([
    { ...section, lots: [undated, lot(13), undated] },
  ]);
  await expect.poll(shown).toEqual(['SALE 1', 'Chair 12', 'Chair 13', 'Chair 12']);
  container.querySelector<HTMLElement>('[aria-label*="Chair 12"]')!.click();
  expect(onLotTap).toHaveBeenCalledExactlyOnceWith(lot(12));
  // Both copies of Chair 12 have to go. With equal keys React could leave one of them behind.
  await show([{ ...section, lots: [lot(13)] }]);
  await expect.poll(shown).toEqual(['SALE 1', 'Chair 13']);
  // The house tells nothing of its sale.
  await show([{ saleId: 1, lots: [undated] }]);
  await expect.poll(shown).toEqual(['Chair 12']);
});
