/*
 * Shows where and when a sale and its exhibitions take place, and the auctioneer's description.
 * The sale comes as a prop, while the exhibitions come from the sale's panel and the country names
 * from a map, both watched here. Sections without content are left out, and the places are buttons
 * that open a map.
 */
import type { Address } from '#backend/api/address';
import type { Expo } from '#backend/api/exhibition';
import type { DozSale } from '#backend/api/sale';
import { openNativeMap } from '#domain/address';
import { formatToFullDate, formatToTime, fromUtcTimestamp } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { countryMapProvider } from '#stores/catalogue/countries';
import { salePanelProvider } from '#stores/catalogue/sale';
import { VantorelLabel } from '#theme/basics/label';
import { SafeHtml } from '#theme/basics/safe-html';
import { Tap } from '#theme/basics/tap';
import styles from './information.module.css';

/** Where and when the lots can be seen and are sold, and what the auctioneer says of the sale. */
export function Information({ sale }: { sale: DozSale }) {
  const s = useTexts();
  // Until the panel has data the list is empty, and the section of the exhibitions simply doesn't
  // show.
  const expos = dataOf(useWatch(salePanelProvider(sale.saleId)))?.expos ?? [];
  const { address, date, description } = sale;
  // The date is compared with undefined because a date of 0 would count as missing in a plain
  // test, and React would print the 0.
  return (
    <div className={styles.information}>
      {expos.length > 0 && <Expos expos={expos} />}
      {(address || date !== undefined) && (
        <section>
          <Heading text={s.sale} />
          <div className={styles.columns}>
            <div>{address && <Place address={address} />}</div>
            <div>{date !== undefined && <SaleDate date={fromUtcTimestamp(date)} />}</div>
          </div>
        </section>
      )}
      {description && (
        <section>
          <Heading text={s.saleDetailsInformations} />
          <SafeHtml text={description} />
        </section>
      )}
    </div>
  );
}

const Heading = ({ text }: { text: string }) => (
  <VantorelLabel text={text} size="titleEdito" medium as="h3" className={styles.heading} />
);

const SaleDate = ({ date }: { date: Date }) => (
  <VantorelLabel text={`${formatToFullDate(date)} | ${formatToTime(date)}`} size="paragraph500" as="p" />
);

function Expos({ expos }: { expos: readonly Expo[] }) {
  const s = useTexts();
  // Exhibitions at the same place share one entry: two with address id 7 give one Place, but still
  // two dates in the other column. The street stands in as key where the id is missing, and
  // exhibitions without an address are skipped here.
  const places = new Map(
    expos.flatMap(({ address }) => (address ? [[address.id ?? address.address, address] as const] : [])),
  );
  return (
    <section>
      <Heading text={s.exhibitions} />
      <div className={styles.columns}>
        <div>
          {[...places].map(([key, address]) => (
            <Place key={key} address={address} />
          ))}
        </div>
        <div>
          {expos.map(({ startDate, endDate }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two can have the same hours at different places
            <ExpoDate key={index} startDate={startDate} endDate={endDate} />
          ))}
        </div>
      </div>
    </section>
  );
}

function ExpoDate({ startDate, endDate }: Pick<Expo, 'startDate' | 'endDate'>) {
  // An end without a start shows nothing, since the day in the heading is taken from the start.
  if (startDate === undefined) return null;
  // Keeps the times that exist, so the join gives "10:00 - 18:00" with both and a plain "10:00"
  // without an end.
  const times = [startDate, endDate].flatMap((date) =>
    date === undefined ? [] : [formatToTime(fromUtcTimestamp(date))],
  );
  return (
    <div>
      <VantorelLabel text={formatToFullDate(fromUtcTimestamp(startDate))} size="paragraph500" medium as="p" />
      <VantorelLabel text={times.join(' - ')} size="paragraph500" as="p" />
    </div>
  );
}

/** Leads to a map. */
function Place({ address }: { address: Address }) {
  const { name, address: street = '', zipCode = '', city = '' } = address;
  const countries = useWatch(countryMapProvider);
  // The name is empty while the map isn't there or doesn't know the number; it then drops out of
  // the line below.
  const country = countries?.get(address.country ?? 0) ?? '';
  // Empty parts are filtered at both levels so that no stray space or comma is left: 1000,
  // Brussels and Belgium give "1000 Brussels, Belgium", without the zip code "Brussels, Belgium",
  // and the country alone "Belgium".
  const lines = [
    name,
    street,
    [[zipCode, city].filter(Boolean).join(' '), country].filter(Boolean).join(', '),
  ];
  // The Set drops a line that repeats another, as when the name is also the street; as the text is
  // the key, a repeat would give two children the same one. Note that openNativeMap takes the zip
  // code last, after the country.
  return (
    <Tap className={styles.place} onTap={() => openNativeMap(street, city, country, zipCode)}>
      {[...new Set(lines)].map(
        (line) => line && <VantorelLabel key={line} text={line} size="paragraph500" />,
      )}
    </Tap>
  );
}
