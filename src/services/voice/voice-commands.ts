import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import JSON5 from 'json5';
import type { ControlRequest } from '../../core/records/command';
import { Logger } from '../../platform/logger';
import { SMART_HOME, type SemanticResult, type SpeechResult } from '../../platform/speech/engine';
import { ControlService } from '../control/control.service';
import { CommandResult } from '../device/command-result';
import type { VoiceDevices } from './device-report';
import { commandsOf, filterVoiceResultWords, shownSentence } from './voice-answer';
import { parseIuVoice, parsePlcVoice } from './voice-request';
import { isAccessoryType } from './voice-types';

/** Shows a sentence in the title line, or with the flag a reply or an outcome in the line under it. */
export type AddContent = (text: string, isContent: boolean) => void;

/** Carries out what the speech engine has understood. A command goes on when the page that heard it is gone. */
@Injectable({ providedIn: 'root' })
export class VoiceCommands {
  private readonly controlService = inject(ControlService);
  private readonly commandResult = inject(CommandResult);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);

  /** An answer that cannot be read ends with what has been shown of it. */
  async dealVoiceResult(answer: SpeechResult, devices: VoiceDevices, addContent: AddContent): Promise<void> {
    try {
      const { speechResult, semanticResult } = answer;
      // A reply without a sentence must not stand under the one before.
      if (speechResult || semanticResult) addContent(shownSentence(speechResult ?? ''), false);
      if (!semanticResult) return;
      const result = JSON5.parse<SemanticResult>(semanticResult);
      addContent(filterVoiceResultWords(result), true);

      const commands = commandsOf(result);
      if (result.sort !== SMART_HOME || !commands.length) return;
      const isForAccessories = isAccessoryType(commands[0].deviceType);
      const request = (isForAccessories ? parsePlcVoice : parseIuVoice)(commands, devices, this.logger.info);
      const outcome = request && (await this.send(request, isForAccessories));
      addContent(outcome ?? this.translate.instant('VOICE.SHOW_TOAST_2'), true);
    } catch (error) {
      this.logger.warn(`The speech answer cannot be read: ${error}`);
    }
  }

  /** What became of a command, in words. Nothing when it did not get on its way. */
  private async send(request: ControlRequest, isForAccessories: boolean): Promise<string | undefined> {
    this.logger.debug(`Voice command for home ${request.homeId}: ${JSON.stringify(request.ctrlList)}`);
    const reply = await this.controlService.iuOuControl(request).catch(() => undefined);
    this.logger.info(`Voice command: ${reply ? `${reply.code} ${reply.message}` : 'no reply'}`);
    if (reply?.code !== '200') return reply?.message || undefined;
    if (isForAccessories) return '智能硬件控制成功';
    if (!reply.data?.[0]) return undefined;

    return new Promise((tell) =>
      this.commandResult.followAll(reply, {
        done: tell,
        failed: (reason) =>
          tell((typeof reason === 'object' && reason.message) || this.translate.instant('CONTROL_FAIL')),
        waiting: () => undefined,
      }),
    );
  }
}
