import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  afterRenderEffect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import help from '@mdi/svg/svg/help.svg' with { loader: 'text' };
import microphone from '@mdi/svg/svg/microphone.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import type { Overlay } from '../../core/overlays/overlays';
import { PageOverlays } from '../../core/overlays/page-overlays';
import { StaticVariable } from '../../core/static-variable';
import { type SpeechResult, isErrorAnswer } from '../../platform/speech/engine';
import { Speech } from '../../platform/speech/speech';
import { CommonService } from '../../services/common.service';
import { CurrentHome } from '../../services/home/current-home';
import { Session } from '../../services/session/session';
import { nameWarnings, reportOf, voiceDevicesOf } from '../../services/voice/device-report';
import { VoiceCommands } from '../../services/voice/voice-commands';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import { Logger } from '../../platform/logger';
import { HeldDirective } from './held.directive';
import { ListeningRingComponent } from './listening-ring.component';

addPictures({ voice_help: help, voice_talk: microphone });

/** The serial numbers by which the engine tells its two jobs apart. */
const SPEECH_SERIAL = '1001';
const REPORT_SERIAL = '1002';

/** Hold, speak, let go: shows what was heard and what became of it. */
@Component({
  selector: 'page-voice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HeldDirective, ListeningRingComponent, PictureComponent, TranslatePipe],
  templateUrl: './voice.page.html',
  styleUrl: './voice.page.scss',
  host: { class: 'cooling', '(ionViewWillLeave)': 'leave()' },
})
export class VoicePage extends BaseComponent {
  private readonly speech = inject(Speech);
  private readonly voiceCommands = inject(VoiceCommands);
  private readonly commonService = inject(CommonService);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly logger = inject(Logger);
  private readonly isSameSession = inject(Session).mark();
  private readonly isSameHome = inject(CurrentHome).mark();
  private readonly devices = voiceDevicesOf(inject(CurrentHome).loaded());

  /** The two lines. Until there is something to show, they hold the invitation and the examples. */
  protected readonly sentence = signal<string | undefined>(undefined);
  protected readonly content = signal<string | undefined>(undefined);
  protected readonly voiceIdentification = signal(false);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  /** The press that has not been released yet, with the way to end its speech if that has started. */
  private press?: { endSpeech?: () => void };
  /** The answer whose sentence is in the title line. */
  private shown?: SpeechResult;
  private help?: Overlay;
  private isClosed = false;

  constructor() {
    super();
    this.reportDevice();
    this.subscribe('Login', () => this.clickBack());
    this.destroyRef.onDestroy(() => this.leave());
    afterRenderEffect(() => {
      const list = this.list().nativeElement;
      if ([this.sentence(), this.content()].some(Boolean)) list.scrollTop = list.scrollHeight;
    });
  }

  protected startTalking(): void {
    if (this.isClosed) return;
    const press: typeof this.press = (this.press = {});
    if (!this.checkServer()) return;
    this.voiceIdentification.set(true);
    try {
      press.endSpeech = this.speech.listen(SPEECH_SERIAL, (answer) => {
        // An engine that has answered no longer listens, however long the button is held.
        if (this.press === press) this.voiceIdentification.set(false);
        this.hear(answer);
      });
    } catch (error) {
      this.voiceIdentification.set(false);
      this.logger.warn(`Speech did not start: ${error}`);
    }
  }

  protected stopTalking(): void {
    const { press } = this;
    if (!press) return;
    this.press = undefined;
    this.voiceIdentification.set(false);
    this.checkServer();
    press.endSpeech?.();
  }

  protected hint(): void {
    if (this.help) return;
    this.help = this.pageOverlays.show('HintPage', undefined, 'dialog');
    void this.help.answer.then(() => (this.help = undefined));
  }

  protected clickBack(): void {
    this.leave();
    void this.closePage();
  }

  protected leave(): void {
    this.isClosed = true;
    this.stopTalking();
    void this.help?.close();
  }

  private reportDevice(): void {
    for (const warning of nameWarnings(this.devices)) void this.showAlert(this.text(warning));
    const report = reportOf(this.devices);
    this.logger.debug(`Devices for speech: ${JSON.stringify(report)}`);
    this.speech.report(REPORT_SERIAL, report).then(
      () => this.logger.info('The speech engine knows the devices'),
      (error) => this.logger.warn(`The speech engine did not take the devices: ${error}`),
    );
  }

  private checkServer(): boolean {
    const isReached = StaticVariable.netModel === '1';
    if (!isReached) this.commonService.showToast(this.text('VOICE.SHOW_TOAST_1'));
    return isReached;
  }

  private hear(answer: SpeechResult): void {
    if (isErrorAnswer(answer)) {
      if (!this.isClosed) this.commonService.showToast(answer.speechResult);
    } else if (!this.isClosed || this.isStillWanted()) {
      void this.voiceCommands.dealVoiceResult(answer, this.devices, (text, isContent) => {
        if (!isContent) this.shown = answer;
        // An outcome that comes late would be read as that of the sentence said since.
        if (this.shown === answer) this.addContent(text, isContent);
      });
    }
  }

  /** What was said just before the page closed is still done, but only for the same user in the same home. */
  private isStillWanted(): boolean {
    return this.isSameSession() && !StaticVariable.POP_TO_LOGIN && this.isSameHome();
  }

  private addContent(text: string, isContent: boolean): void {
    if (this.isClosed) return;
    if (isContent) return this.content.set(text);
    this.sentence.set(text);
    // The success of the sentence before must not be read as the answer to this one.
    this.content.update((earlier) => earlier && '');
  }
}
