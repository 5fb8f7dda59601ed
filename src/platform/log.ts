/**
 * Hands records from named loggers to one shared set of listeners, within the call that logs. The
 * level methods only choose a number and go through `log`, which builds a record for each
 * listener. The numbers rise with severity, so a listener can filter by comparing them.
 */
export const Level = {
  FINEST: 300,
  FINER: 400,
  FINE: 500,
  CONFIG: 700,
  INFO: 800,
  WARNING: 900,
  SEVERE: 1000,
  SHOUT: 1200,
} as const;

export interface LogRecord {
  level: number;
  loggerName: string;
  message: string;
  error?: unknown;
  stackTrace?: string;
}

const listeners = new Set<(record: LogRecord) => void>();

/** Hears every record of every logger; nothing is printed by itself. */
export function onLogRecord(listener: (record: LogRecord) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export class Logger {
  constructor(readonly name: string) {}

  log(level: number, message: string, error?: unknown) {
    // A record logged before the first listener registers is lost, not kept for later.
    if (listeners.size === 0) return;
    const stackTrace = error instanceof Error ? error.stack : undefined;
    // The copy fixes who hears this record, even if a listener adds or removes others meanwhile.
    for (const listener of [...listeners]) {
      listener({ level, loggerName: this.name, message, error, stackTrace });
    }
  }

  finest(message: string, error?: unknown) {
    this.log(Level.FINEST, message, error);
  }
  fine(message: string, error?: unknown) {
    this.log(Level.FINE, message, error);
  }
  info(message: string, error?: unknown) {
    this.log(Level.INFO, message, error);
  }
  warning(message: string, error?: unknown) {
    this.log(Level.WARNING, message, error);
  }
  severe(message: string, error?: unknown) {
    this.log(Level.SEVERE, message, error);
  }
  shout(message: string, error?: unknown) {
    this.log(Level.SHOUT, message, error);
  }
}
