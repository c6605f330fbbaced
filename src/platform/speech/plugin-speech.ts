import { Injectable, inject } from '@angular/core';
import { Logger } from '../logger';
import { NetUdpPlugin } from '../net-udp-plugin';
import { Phone } from '../phone';
import { type SpeechEngine, type SpeechResult, type VoiceDeviceEntry, isErrorAnswer } from './engine';

/** The engine of the own plugin. Android answers the call that ends the speech, iOS the one that started it. */
@Injectable({ providedIn: 'root' })
export class PluginSpeech implements SpeechEngine {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly phone = inject(Phone);
  private readonly logger = inject(Logger);
  private lastCall: Promise<unknown> = Promise.resolve();

  async report(serialNum: string, deviceList: VoiceDeviceEntry[]): Promise<unknown> {
    const deviceId = await this.phone.deviceId();
    return new Promise((...ask) => this.plugin.reportDevices({ deviceList, deviceId, serialNum }, ...ask));
  }

  listen(serialNum: string, answer: (result: SpeechResult) => void): () => void {
    const heard = (given: unknown) => {
      const result = this.read(given);
      if (result) answer(result);
    };
    const failed = (given: unknown) => {
      const result = this.read(given);
      if (result && isErrorAnswer(result)) answer(result);
    };
    const { isAndroid } = this.phone;
    let hasStarted = false;

    this.inTurn(async () => {
      const start = { serialNum, deviceId: await this.phone.deviceId() };
      this.logger.info('Speech starts');
      if (isAndroid) this.plugin.startSpeech(start);
      else this.plugin.startSpeech(start, heard, failed);
      hasStarted = true;
    });
    return () =>
      this.inTurn(() => {
        if (!hasStarted) return;
        if (isAndroid) this.plugin.endSpeech('null', heard, failed);
        else this.plugin.endSpeech('');
      });
  }

  /** A start has to wait for the phone's id, and the end of a short tap must not overtake it. */
  private inTurn(call: () => unknown): void {
    this.lastCall = this.lastCall.then(call).catch((error) => this.logger.warn(`Speech failed: ${error}`));
  }

  /** An answer comes as an object or as JSON text. */
  private read(given: unknown): SpeechResult | undefined {
    const text = typeof given === 'string' ? given : JSON.stringify(given);
    this.logger.info(`Speech answer: ${text}`);
    try {
      return JSON.parse(text);
    } catch {
      return undefined;
    }
  }
}
