import { Injectable, inject } from '@angular/core';
import { NetUdpPlugin } from './net-udp-plugin';
import { Phone } from './phone';

export const LoggerConfig = {
  enableConsoleLog: true,
  enableLocalLog: true,
  /** The log file can be written from then on. */
  platformReady: false,
};

type Level = 'debug' | 'info' | 'warn' | 'error';

/**
 * Lines for those who look after the app: in the console and, on a phone, in its log file. They never hold passwords
 * or tokens.
 */
@Injectable({ providedIn: 'root' })
export class Logger {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly phone = inject(Phone);

  /** For the log file alone: a console would keep whole records in memory. */
  debug = (...values: unknown[]) => this.write('debug', values);
  info = (...values: unknown[]) => this.write('info', values);
  warn = (...values: unknown[]) => this.write('warn', values);
  error = (...values: unknown[]) => this.write('error', values);

  private write(level: Level, values: unknown[]): void {
    const now = String(new Date());
    if (LoggerConfig.enableConsoleLog && level !== 'debug') console[level](now, ...values);
    if (!LoggerConfig.enableLocalLog || !LoggerConfig.platformReady || this.phone.kind === 'browser') return;
    try {
      this.plugin.writeLog({ logValue: `${now}  ${values.map(asText).join(',')}` });
    } catch (error) {
      console.warn('The log file cannot be written.', error);
    }
  }
}

/** An error says more as a text. */
const asText = (value: unknown) =>
  typeof value === 'object' && !(value instanceof Error) ? JSON.stringify(value) : String(value);
