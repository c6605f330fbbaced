/*
 * Turns the plugin's callback operations for one pillow into promises. The public methods hand ask
 * an operation that gets two callbacks, one for the answer and one for a failure; ask logs the
 * outcome and gives undefined for a failure. Callers must therefore tell undefined from false,
 * which is a real answer.
 */
import { Injectable, inject } from '@angular/core';
import { Logger } from '../../platform/logger';
import { NetUdpPlugin } from '../../platform/net-udp-plugin';

/** The snore intervention of a pillow that is connected. What failed answers nothing, and every outcome is logged. */
@Injectable({ providedIn: 'root' })
export class SnoreSettings {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly logger = inject(Logger);

  isConnected(mac: string): Promise<boolean | undefined> {
    // Only 0, as number or text, means disconnected; an answer without a value counts as
    // connected.
    return this.ask('testing the connection', (done, failed) =>
      this.plugin.deviceStateIsDisconnected({ mac }, (answer) => done(String(answer?.value) !== '0'), failed),
    );
  }

  readSwitch(mac: string): Promise<boolean | undefined> {
    return this.ask('reading the switch', (done, failed) =>
      this.plugin.findBluetoothShakesS(
        { mac },
        (answer) => done(Number(answer?.params?.shake_s) === 1),
        failed,
      ),
    );
  }

  async readStrength(mac: string): Promise<number | undefined> {
    const strength = await this.ask<number>('reading the strength', (done, failed) =>
      this.plugin.findBluetoothShakesV(
        { mac },
        (answer) => done(parseInt(`${answer?.params?.shake_v}`, 10)),
        failed,
      ),
    );
    // An answer without a readable number reaches this point as NaN and is reported like a
    // failure.
    return Number.isNaN(strength) ? undefined : strength;
  }

  writeSwitch(mac: string, isOn: boolean): Promise<true | undefined> {
    return this.ask('writing the switch', (done, failed) =>
      this.plugin.settingBluetoothShakesS({ mac, onoff: isOn ? '1' : '0' }, () => done(true), failed),
    );
  }

  writeStrength(mac: string, strength: number): Promise<true | undefined> {
    return this.ask('writing the strength', (done, failed) =>
      this.plugin.settingBluetoothShakesV({ mac, value: String(strength) }, () => done(true), failed),
    );
  }

  /** An operation that throws has failed like any other. */
  private async ask<T>(
    what: string,
    operation: (done: (answer: T) => void, failed: (error: unknown) => void) => void,
  ): Promise<T | undefined> {
    try {
      // The Promise constructor turns a throw inside the operation into a rejection. The await
      // must stay within the try, or the catch would miss it.
      const answer = await new Promise<T>(operation);
      this.logger.info(`Pillow, ${what}: ${answer}`);
      return answer;
    } catch (error) {
      // JSON.stringify would write a plain Error as {}, so errors are written as text and other
      // values as JSON.
      this.logger.warn(`Pillow, ${what} failed: ${error instanceof Error ? error : JSON.stringify(error)}`);
      return undefined;
    }
  }
}
