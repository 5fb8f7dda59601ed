import { onTestFinished } from 'vitest';
import { Level, type LogRecord, onLogRecord } from '../src/platform/log';

/** What the monitor would be told of from now on. */
export function severeRecords(): LogRecord[] {
  const records: LogRecord[] = [];
  onTestFinished(onLogRecord((record) => void (record.level >= Level.SEVERE && records.push(record))));
  return records;
}
