import { inject } from '@angular/core';
import { LogFile } from '../../../platform/log-file';

/** The lines of one kind of device in the log. What the plugin answers stays out of them: it may repeat a password. */
export class DeviceLog {
  private readonly logFile = inject(LogFile);

  constructor(private readonly device: string) {}

  write(text: string): void {
    this.logFile.write(`${this.device}: ${text}`);
  }

  /** The two callbacks of an operation whose outcome nobody waits for. */
  outcomeOf(what: string) {
    return [() => this.write(`${what}: done`), () => this.write(`${what}: failed`)] as const;
  }
}
