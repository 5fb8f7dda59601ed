import { Logger } from '#platform/log';

const logger = new Logger('records');

const reported = new WeakSet<object>();

/** For lists: converts every record that can be shown. The others are left out and reported, each once. */
export function showable<Record extends object, Shown>(
  records: readonly Record[],
  convert: (record: Record) => Shown,
): Shown[] {
  return records.flatMap((record) => {
    try {
      return [convert(record)];
    } catch (error) {
      if (!reported.has(record)) logger.severe('A record cannot be shown', error);
      reported.add(record);
      return [];
    }
  });
}
