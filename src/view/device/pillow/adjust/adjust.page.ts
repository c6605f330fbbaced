/*
 * Shows a pillow's switch and strength and writes the user's changes back. On opening it reads the
 * switch, pauses, reads the strength, and asks for the switch once more if the first answer
 * failed. A turn of the switch is shown after the pillow has taken it, whereas the strength is
 * shown at once and written when the knob has rested. Both kinds of write first test the
 * connection. Leaving the page sends a strength that is still waiting.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { BaseComponent } from '../../../../core/base-component';
import { Busy } from '../../../../core/busy';
import { CommonService } from '../../../../services/common.service';
import { SnoreSettings } from '../../../../services/pillow/snore-settings';
import { PageHeaderComponent } from '../../../../ui/page-header/page-header.component';
import { addPictures } from '../../../../core/picture/pictures';
import { SketchComponent } from '../../../../ui/sketch/sketch.component';
import { ToggleComponent } from '../../../../ui/toggle/toggle.component';
import pillowShaking from './pillow-shaking.svg' with { loader: 'text' };
import { StrengthSliderComponent } from './strength-slider.component';

addPictures({ 'pillow-shaking': pillowShaking });

/** The pillow needs this long between two questions. */
const READ_PAUSE = 500;
/**
 * The knob reports every move; this pause turns a whole drag into one write of its last strength.
 */
const WRITE_PAUSE = 300;

/** Switches a pillow's snore intervention and sets its strength, over the connection that its settings page holds. */
@Component({
  selector: 'page-adjust',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, SketchComponent, StrengthSliderComponent, ToggleComponent],
  templateUrl: './adjust.page.html',
  styleUrl: './adjust.page.scss',
  host: { class: 'cooling', lang: 'zh-CN' },
})
export class AdjustPage extends BaseComponent implements OnInit {
  readonly mac = input.required<string>();

  private readonly pillow = inject(SnoreSettings);
  private readonly commonService = inject(CommonService);

  protected readonly toggle = signal(false);
  /**
   * Lets one turn of the switch run at a time; a second click during a write sends nothing.
   */
  private readonly switching = new Busy();
  /**
   * Undefined until a strength has been read or chosen, which readAgain takes as the sign that
   * there is still something to fetch.
   */
  protected readonly percentValue = signal<number | undefined>(undefined);
  /**
   * Whether the latest read of the switch succeeded; getStrength decides by it whether to ask
   * again.
   */
  private getToggleSuccess = false;
  private hasMovedKnob = false;
  private isLeavePage = false;
  /** The strength that the pillow has not been told yet. */
  private unwritten?: number;

  ngOnInit(): void {
    this.subscribe('BlueAdjustPageEventBack', () => void this.readAgain());
    this.destroyRef.onDestroy(() => (this.isLeavePage = true));
    this.showReading();
    // The pause counts from the switch's answer, not from the question. A failure stays silent
    // here, since the switch gets a second chance after the strength: with instant answers, the
    // questions fall at 0, 500 and 1000 ms.
    void this.getToggle().then(() => this.timers.after(READ_PAUSE, () => void this.getStrength()));
  }

  ionViewWillLeave(): void {
    if (this.unwritten === undefined) return;
    // The timer has to stop first. If it fired after this write, writeStrength would find
    // unwritten already cleared and send undefined.
    this.timers.stop('strength');
    void this.writeStrength();
  }

  protected async updateToggle(isOn: boolean): Promise<void> {
    await this.switching.run(async () => {
      if (await this.write(() => this.pillow.writeSwitch(this.mac(), isOn))) this.toggle.set(isOn);
    });
  }

  /** The number follows at once; the pillow hears of it when the knob rests. */
  protected moved(strength: number): void {
    this.hasMovedKnob = true;
    this.percentValue.set(strength);
    this.unwritten = strength;
    // The name makes a new move replace the timer of the one before.
    this.timers.after(WRITE_PAUSE, () => void this.writeStrength(), 'strength');
  }

  private async writeStrength(): Promise<void> {
    const strength = this.unwritten!;
    // Cleared before the write is awaited, so a strength chosen while it runs is kept for its own
    // write and leaving does not send this one twice.
    this.unwritten = undefined;
    await this.write(() => this.pillow.writeStrength(this.mac(), strength));
  }

  private async getToggle(): Promise<void> {
    const isOn = await this.pillow.readSwitch(this.mac());
    // Runs before the outcome is looked at, so the loader also goes when the read failed.
    this.hideLoader();
    this.getToggleSuccess = isOn !== undefined;
    if (isOn !== undefined) this.toggle.set(isOn);
  }

  private async getToggle2(): Promise<void> {
    await this.getToggle();
    if (!this.getToggleSuccess) this.readFailed('获取干预开关失败!');
  }

  private async getStrength(): Promise<void> {
    const strength = await this.pillow.readStrength(this.mac());
    if (strength === undefined) return this.readFailed('获取干预强度失败!');
    // What the user has chosen meanwhile is on its way to the pillow, and newer.
    if (!this.hasMovedKnob) this.percentValue.set(strength);
    // Reached only when the strength was read; a failed strength has already returned above.
    if (!this.getToggleSuccess) this.timers.after(READ_PAUSE, () => void this.getToggle2());
  }

  private readFailed(message: string): void {
    if (!this.isLeavePage) this.commonService.showToast(message);
  }

  private async readAgain(): Promise<void> {
    // A strength already read or chosen makes the event do nothing, so it cannot overwrite the
    // user's choice.
    if (this.percentValue() !== undefined) return;
    const isConnected = await this.testConnection();
    if (isConnected === false) this.commonService.showToast('设备已断开连接');
    if (!isConnected) return;
    this.showReading();
    await this.getToggle();
    await this.getStrength();
  }

  /** Says how it went. A test of the connection that fails counts as a write that failed. */
  private async write(operation: () => Promise<true | undefined>): Promise<boolean> {
    const isConnected = await this.testConnection();
    // testConnection has already shown its toast for false. Undefined goes on instead, skips the
    // operation and ends in the failure toast below.
    if (isConnected === false) return false;
    // Who has left meanwhile need not wait.
    const written = () => (this.isOnTop ? this.whileLoading(operation()) : operation());
    const isWritten = !!isConnected && !!(await written());
    this.commonService.showToast(isWritten ? '设置成功' : '设置失败');
    return isWritten;
  }

  /**
   * Has three outcomes: true, false for a pillow that is not connected, and undefined when the
   * question itself failed. Only false is told here; the callers deal with undefined.
   */
  private async testConnection(): Promise<boolean | undefined> {
    const isConnected = await this.pillow.isConnected(this.mac());
    if (isConnected === false) this.commonService.showToast('设备已经失去连接...设置失败');
    return isConnected;
  }
}
