/*
 * Turns a sale into a calendar event and hands it to the device. The conversion is a plain
 * function of the sale and a map of country names; the provider reads that map at the moment of
 * the call and passes an empty one if there is none yet.
 */
import type { DozSale } from '#backend/api/sale';
import { AddressExtension } from '#domain/address';
import { SaleExtension } from '#domain/sale';
import { fromUtcTimestamp } from '#l10n/dates';
import { addToCalendar, type CalendarEvent } from '#platform/calendar';
import { provider } from '#state/provider';
import { countryMapProvider } from '#stores/catalogue/countries';
import { cleanHtmlTags } from '#theme/basics/clean-html';

/**
 * In seconds, the unit of the sale's date. The event ends this much after its start: a start at
 * 1000 gives an end at 15400.
 */
const fourHours = 4 * 3600;

export function calendarEventOf(sale: DozSale, countries: ReadonlyMap<number, string>): CalendarEvent {
  const { address, auctioneerCard, date = 0 } = sale;
  const title = cleanHtmlTags(SaleExtension.label(sale));
  // Dropping empty parts leaves just the title when the auctioneer has no name, without a blank
  // line below it.
  return {
    title,
    description: [title, auctioneerCard.link.auctioneerName].filter(Boolean).join('\n'),
    location: address && AddressExtension.label(address, countries),
    start: fromUtcTimestamp(date),
    end: fromUtcTimestamp(date + fourHours),
  };
}

/** Writes a sale into the device's calendar. */
export const addToCalendarProvider = provider(
  (ref) => (sale: DozSale) => addToCalendar(calendarEventOf(sale, ref.read(countryMapProvider) ?? new Map())),
);
