import { Injectable, inject } from '@angular/core';
import { LogFile } from '../platform/log-file';

export const LoggerConfig = {
  enableConsoleLog: true,
  enableLocalLog: true,
  /** The log file can be written from then on. */
  platformReady: false,
};

type Level = 'debug' | 'info' | 'warn' | 'error';

/** Lines for those who look after the app: in the console and, on a phone, in its log file. */
@Injectable({ providedIn: 'root' })
export class Logger {
  private readonly logFile = inject(LogFile);

  debug = (...values: unknown[]) => this.write('debug', values);
  info = (...values: unknown[]) => this.write('info', values);
  warn = (...values: unknown[]) => this.write('warn', values);
  error = (...values: unknown[]) => this.write('error', values);

  private write(level: Level, values: unknown[]): void {
    if (LoggerConfig.enableConsoleLog) console[level](String(new Date()), ...values);
    if (LoggerConfig.enableLocalLog && LoggerConfig.platformReady) this.logFile.write(asLine(values));
  }
}

function asLine(values: unknown[]): string {
  try {
    return values.map((value) => (isRecord(value) ? JSON.stringify(value) : String(value))).join(',');
  } catch (error) {
    return `A line that cannot be written: ${(error as Error).message}`;
  }
}

/** An error says more as a text. */
const isRecord = (value: unknown) => typeof value === 'object' && !(value instanceof Error);
