import { inject } from '@angular/core';
import { Logger } from '../../../platform/logger';

/** The lines of one kind of device in the log. What the plugin answers stays out of them: it may repeat a password. */
export class DeviceLog {
  private readonly logger = inject(Logger);

  constructor(private readonly device: string) {}

  write(text: string): void {
    this.logger.info(`${this.device}: ${text}`);
  }

  /** The two callbacks of an operation whose outcome nobody waits for. */
  outcomeOf(what: string) {
    return [() => this.write(`${what}: done`), () => this.write(`${what}: failed`)] as const;
  }
}
