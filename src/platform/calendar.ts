import { saveFile } from './outside';
import { pluginNamed } from './plugin';

export interface CalendarEvent {
  title: string;
  description: string;
  location?: string;
  start: Date;
  end: Date;
}

const utc = (date: Date) => date.toISOString().replace(/[-:]|\.\d+/g, '');

const escaped = (text: string) => text.replace(/[\\;,]/g, '\\$&').replace(/\r\n?|\n/g, '\\n');

/** Lines end after 75 bytes at most, and a sign takes up to four. */
const folded = (line: string) => line.match(/.{1,18}/gu)!.join('\r\n ');

/** The event as the file that every calendar reads. */
export function toCalendarFile({ title, description, location, start, end }: CalendarEvent): string {
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Brisel//Bidding app//EN',
    'BEGIN:VEVENT',
    `UID:${Math.random().toString(36).slice(2)}-${Date.now()}`,
    `DTSTAMP:${utc(new Date())}`,
    `DTSTART:${utc(start)}`,
    `DTEND:${utc(end)}`,
    `SUMMARY:${escaped(title)}`,
    `DESCRIPTION:${escaped(description)}`,
    ...(location ? [`LOCATION:${escaped(location)}`] : []),
    'END:VEVENT',
    'END:VCALENDAR',
  ];
  return lines.map((line) => `${folded(line)}\r\n`).join('');
}

interface CalendarPlugin {
  createEventWithPrompt(event: object): Promise<unknown>;
}

/** Hands the event to the device, whose calendar asks before it takes it. To be called straight from a tap. */
export function addToCalendar(event: CalendarEvent) {
  const calendar = pluginNamed<CalendarPlugin>('CapacitorCalendar');
  if (calendar) {
    const { start, end, ...texts } = event;
    void calendar.createEventWithPrompt({ ...texts, startDate: start.getTime(), endDate: end.getTime() });
    return;
  }
  const file = URL.createObjectURL(new Blob([toCalendarFile(event)], { type: 'text/calendar' }));
  saveFile(file, 'brisel.ics');
  setTimeout(() => URL.revokeObjectURL(file), 60_000);
}
