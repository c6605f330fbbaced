/*
 * Takes a code from the camera or the album, checks it for the page that opened the scanner and
 * hands it back once. Both sources end in take(), which checks the length for a binding page, asks
 * PlcCheck about an accessory code and then calls handBack(). The flag isAnswered is shared by
 * handBack() and both ways of leaving, so an opener that already has a code is not told afterwards
 * that there is none. A separate path leads to the page for a lost code, behind a check of the
 * location permission.
 */
import helpCircleOutline from '@mdi/svg/svg/help-circle-outline.svg' with { loader: 'text' };
import keyboardOutline from '@mdi/svg/svg/keyboard-outline.svg' with { loader: 'text' };
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Overlays } from '../../../core/overlays/overlays';
import type { PlcCheckResult } from '../../../core/records/binding';
import { Phone } from '../../../platform/phone';
import { type BindingPageName, CODE_LENGTH, PlcCheck } from '../../../services/binding/scanned-codes';
import { Steps } from '../../../services/binding/steps';
import { CommonService } from '../../../services/common.service';
import { DeviceService } from '../../../services/device/device.service';
import { CodeReader } from '../../../services/scanning/code-reader';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { Logger } from '../../../platform/logger';
import { darkPage } from '../../../ui/scan-window/dark-page';
import { ScanWindowComponent } from '../../../ui/scan-window/scan-window.component';
import { LocationModulePage } from './location-module.page';

addPictures({ icon_keyboard: keyboardOutline, icon_lost_code: helpCircleOutline });

type Opener = BindingPageName | 'repair' | 'my-product-add' | 'my-product-scan';

/** Written as a method, so that each opener may name the one kind of value that it gets. */
type CodeCallback = { take(code: string | PlcCheckResult): unknown }['take'];

/**
 * The satisfies clause makes the compiler demand an entry for each binding page while keeping the
 * exact type of the texts. A new BindingPageName therefore needs a hint and a title here before
 * the code builds.
 */
const DEVICES = {
  BindNbPage: { hint: '开启设备后，请扫描“快速使用指南”中的IMEI二维码', inputPageTitle: 'BINDING.TITLE' },
  BindPlcPage: { hint: '请扫描智能家居硬件上的IMEI二维码', inputPageTitle: 'DEVICE.ADD_PLC' },
} satisfies Record<BindingPageName, object>;

/** Reads a device's code with the camera or from the album, and hands it to the page that opened it. */
@Component({
  selector: 'page-scan-nb-code',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, ScanWindowComponent, TranslatePipe],
  templateUrl: './scan-nb-code.page.html',
  styleUrl: '../../../ui/scan-window/scanner-page.scss',
})
export class ScanNBCodePage extends BaseComponent {
  /**
   * Decides the checks and the way of answering: the two binding pages get a length check,
   * "repair" gets an event, and the others get their callback with the text as it was read.
   */
  readonly pageName = input<Opener>('repair');
  /** Where an accessory is to be added. */
  readonly homeId = input<number | string>(0);
  readonly tiroCode = input('');
  /** The page closes once this has answered. "repair" hears the code as "nbCodeGetSuccess" instead. */
  readonly callbackFunction = input<CodeCallback>();

  private readonly plcCheck = inject(PlcCheck);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly phone = inject(Phone);
  private readonly overlays = inject(Overlays);
  private readonly steps = new Steps();
  /**
   * The reader does not wait for take(), so a second code can arrive while an earlier one is still
   * being checked. handBack() settles which of them counts.
   */
  protected readonly reader = new CodeReader((code) => void this.take(code, 'SCAN'));
  /**
   * Set before the opener is called and cleared again if the opener throws, so that another code
   * can be tried.
   */
  private isAnswered = false;
  /**
   * True while the location permission is being checked, so that repeated taps do not start a
   * second check.
   */
  private isAtGate = false;

  /** The binding that asks, if one does; the after-sales pages take any text. */
  private readonly binding = computed(() => {
    const opener = this.pageName();
    return opener === 'BindNbPage' || opener === 'BindPlcPage' ? opener : undefined;
  });
  protected readonly device = computed(() => {
    const binding = this.binding();
    return binding && DEVICES[binding];
  });

  constructor() {
    super();
    darkPage();
    // An opener of this one kind also learns through the event that the page was left without a
    // code. After an answer nothing is sent, since the empty value would follow the real code.
    this.subscribe('backEvent', () => {
      if (this.pageName() === 'BindNbPage' && !this.isAnswered) this.events.publish('nbCodeGetSuccess', '');
    });
  }

  /**
   * A binding page gets an empty string instead of a code when the user leaves early. The page
   * closes without waiting for the callback, and openers that are not binding pages hear nothing.
   */
  protected clickBack(): void {
    if (this.binding() && !this.isAnswered) this.callbackFunction()?.('');
    void this.closePage();
  }

  /**
   * Undefined means that the album gave no code, and the page then stays as it is.
   */
  protected async openSystemAlbum(): Promise<void> {
    const code = await this.reader.fromAlbum();
    if (code !== undefined) await this.take(code, 'ALBUM');
  }

  protected manualInput(): void {
    // Needs a binding page as opener. For the others binding() is undefined and the lookup of the
    // title below would throw.
    const pageName = this.binding()!;
    void this.pages.push('ManualInputPage', {
      homeId: this.homeId(),
      tiroCode: this.tiroCode(),
      pageName,
      pageTitle: this.text(DEVICES[pageName].inputPageTitle),
      inputTitle: this.text('MANUAL_INPUT.INPUT_TIP'),
    });
  }

  protected async gotoLoseCodePage(): Promise<void> {
    if (this.isAtGate) return;
    this.isAtGate = true;
    // The flag is cleared when the check itself settles, whether it succeeds or fails, and not
    // when the wrapped reply does.
    const mayLocate = await this.steps.reply(this.mayLocate().finally(() => (this.isAtGate = false)));
    // Only a definite false leads to the offer of the settings. An undefined reply is neither yes
    // nor no and opens nothing, and a sheet that is already open is not covered by a second one.
    if (mayLocate) await this.pages.push('LoseCodePage');
    else if (mayLocate === false && !this.overlays.isOpen('sheet')) await this.offerSettings();
  }

  private async mayLocate(): Promise<boolean> {
    const { phone, deviceService } = this;
    // Each answer other than "refused" counts as permission here.
    if (phone.isIos) return (await deviceService.checkIOSAuthorization('location')) !== 'refused';
    // A browser asks for itself.
    if (!phone.isAndroid) return true;
    // Android needs both the permission and location being switched on. The second is looked up
    // only once the first is granted.
    return (await deviceService.getGPSPermissionTwo()) && deviceService.isLocationEnabled();
  }

  private async offerSettings(): Promise<void> {
    const sheet = this.overlays.show<{ value: '1' }>(LocationModulePage, {
      look: 'sheet',
      closesBeside: true,
    });
    // Closing the sheet without an answer gives no value, so it ends here like each answer other
    // than "1".
    if ((await sheet.answer)?.value !== '1') return;
    if (this.phone.isIos) this.deviceService.toWifiSetting();
    else this.deviceService.toLocationSetting();
  }

  private async take(code: string, source: 'SCAN' | 'ALBUM'): Promise<void> {
    const binding = this.binding();
    // A wrong length is turned down before any request is made. Camera and album have their own
    // refusals, and this path does not reach keepReScan() below.
    if (binding && code.length !== CODE_LENGTH[binding])
      return source === 'SCAN' ? this.reader.refuse() : this.reader.refuseFromAlbum();
    const result = binding === 'BindPlcPage' ? await this.checkPlcStatus(code) : code;
    // Undefined stands for a code that failed the accessory check, so it must not reach the
    // opener. A camera code that is not taken lets the reader go on scanning, while an album code
    // needs a new choice by the user.
    const isTaken = result !== undefined && (await this.handBack(result));
    if (!isTaken && source === 'SCAN') this.reader.keepReScan();
  }

  private async checkPlcStatus(code: string): Promise<PlcCheckResult | undefined> {
    const result = await this.steps.reply(this.plcCheck.checkPlcStatus(code, this.homeId(), this.tiroCode()));
    // A result with a refusal is shown to the user and turned into undefined, so take() handles it
    // like a missing reply.
    if (!result || !('refusal' in result)) return result;
    this.commonService.showToast(result.refusal);
    return undefined;
  }

  /** False when the opener does not take it. Camera and album may both have a code; the first one counts. */
  private async handBack(result: string | PlcCheckResult): Promise<boolean> {
    if (this.isAnswered) return false;
    // Set before the wait below, because a code from the other source could otherwise pass the
    // check above while the opener is still busy.
    this.isAnswered = true;
    const isRepair = this.pageName() === 'repair';
    try {
      // Waiting here keeps the scanner open until the opener is done. If it throws, the page stays
      // and the user can try again.
      if (!isRepair) await this.callbackFunction()?.(result);
    } catch (error) {
      this.logger.warn(`The scanned code was not taken: ${error}`);
      this.isAnswered = false;
      return false;
    }
    await this.closePage();
    // Sent after the page has closed, so the listener acts with the scanner gone. The cast holds
    // because "repair" is no binding page, and take() then passes the text on unchanged.
    if (isRepair) this.events.publish('nbCodeGetSuccess', result as string);
    return true;
  }
}
