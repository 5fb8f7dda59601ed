import type { MobileHotelExpo } from '#backend/api/exhibition';
import type { S } from '#l10n/s';

/** Where and when a sale is on display; the room comes with the word before its number. */
export function exhibitionLabel({ room, startHour, endHour }: MobileHotelExpo, s: S): string | undefined {
  if (!room || !startHour || !endHour) return undefined;
  return s.exhibitionTimeAndPlace(room.split(' ')[1] ?? room, startHour, endHour);
}
