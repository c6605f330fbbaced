import { DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Camera } from '../../platform/camera/camera';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';

/** The page has come to rest by then. */
const START_DELAY = 200;
const TIP_TIME = 1500;
const PAUSE_AFTER_REFUSAL = 2500;
/** The album has given way to the app by then. */
const ALBUM_CLOSES = 1000;

/**
 * The camera of a page that scans, made while the page is being created. It runs while the page is in front and hands
 * over one text, and no further one until the page has refused it or comes to the front again.
 *
 *     protected readonly reader = new CodeReader((text) => (isOurs(text) ? this.use(text) : this.reader.refuse()));
 */
export class CodeReader {
  private readonly camera = inject(Camera);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly phone = inject(Phone);
  private readonly timers = new Timers();
  private isInFront = false;

  /** The camera's picture shows. */
  readonly canOpenFlash = signal(false);
  /** A browser without a camera. On a phone, whoever opens the page has asked for it first. */
  readonly hasNoCamera = signal(false);
  /** A text that comes now is handed over. */
  readonly isReading = signal(false);
  /** The tip for a wrong code shows. */
  readonly scanError = signal(false);
  readonly light = this.camera.isTorchOn;

  constructor(onText: (text: string) => void) {
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    page.addEventListener('ionViewDidEnter', () => this.enter());
    page.addEventListener('ionViewWillLeave', () => this.leave());
    inject(DestroyRef).onDestroy(() => this.leave());
    this.camera.texts.pipe(takeUntilDestroyed()).subscribe((text) => {
      if (!this.isReading()) return;
      this.isReading.set(false);
      onText(text);
    });
  }

  /** The camera's text was no code for this page: the tip shows, and the camera reads again a little later. */
  refuse(): void {
    this.scanError.set(true);
    this.timers.after(TIP_TIME, () => this.scanError.set(false), 'tip');
    this.keepReScan();
  }

  /** Reads again a little later, without the tip. */
  keepReScan(): void {
    this.timers.after(PAUSE_AFTER_REFUSAL, () => this.isReading.set(this.canOpenFlash()), 'again');
  }

  async toggleLight(): Promise<void> {
    if (!this.canOpenFlash() || !(await this.camera.toggleTorch())) this.tell('SCAN.NOT_OPEN_FLASHLIGHT');
  }

  /** The text in a picture that the user picks. Without one the user is told, and nothing comes back. */
  async fromAlbum(failureToldAfter = ALBUM_CLOSES): Promise<string | undefined> {
    try {
      const text = await this.camera.readFromAlbum();
      return this.isInFront ? text : undefined;
    } catch (error) {
      this.logger.warn(`Album: ${error}`);
      this.timers.after(failureToldAfter, () => this.tell('SCAN.SCAN_FAILED_BY_ALBUM'));
      return undefined;
    }
  }

  /** The album's text was no code for this page. The camera goes on undisturbed. */
  refuseFromAlbum(): void {
    this.timers.after(ALBUM_CLOSES, () => this.tell('SCAN.NOT_VALID_QR_CODE'));
  }

  private enter(): void {
    this.isInFront = true;
    StaticVariable.STOP_SCAN = false;
    this.timers.after(START_DELAY, () => void this.start(), 'start');
  }

  private async start(): Promise<void> {
    if (StaticVariable.STOP_SCAN) return;
    const shows = await this.camera.open();
    this.hasNoCamera.set(!shows && this.isInFront && this.phone.kind === 'browser');
    if (!shows) return;
    this.canOpenFlash.set(true);
    this.isReading.set(true);
  }

  private leave(): void {
    if (!this.isInFront) return;
    this.isInFront = false;
    StaticVariable.STOP_SCAN = true;
    this.timers.stopAll();
    for (const state of [this.canOpenFlash, this.isReading, this.scanError]) state.set(false);
    this.camera.close();
  }

  private tell(key: string): void {
    if (this.isInFront) this.commonService.showToast(this.translate.instant(key));
  }
}
