import { ErrorMonitoringService } from '#services/monitoring';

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
      if (!reported.has(record)) void new ErrorMonitoringService().captureException(error);
      reported.add(record);
      return [];
    }
  });
}
