/*
 * Checks a typed code and sends it on by one of two ways, chosen by `pageName`. For `BindPlcPage`
 * the code is first put to `PlcCheck`, and the result of that check is published; otherwise the
 * code itself goes to `BindNbPage`. On both ways the page pops first and publishes afterwards. A
 * fault or a refusal keeps the page open.
 */
import flashlight from '@mdi/svg/svg/flashlight.svg' with { loader: 'text' };
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Camera } from '../../../platform/camera/camera';
import { type BindingPageName, CODE_LENGTH, PlcCheck } from '../../../services/binding/scanned-codes';
import { Steps } from '../../../services/binding/steps';
import { CommonService } from '../../../services/common.service';
import { nameFault, noSigns, notEmpty } from '../../../services/names';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';

// Registered on loading, before the template can ask for the picture by this name.
addPictures({ icon_flashlight: flashlight });

/** Takes a device's code that the scanner cannot read, and goes back past the scanner with it. */
@Component({
  selector: 'page-manual-input',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  templateUrl: './manual-input.page.html',
  styleUrl: './manual-input.page.scss',
})
export class ManualInputPage extends BaseComponent {
  /**
   * Decides the expected length, the wording of the length fault and the way that `confirm` takes.
   */
  readonly pageName = input<BindingPageName>('BindNbPage');
  readonly homeId = input<number | string>(0);
  readonly tiroCode = input('');
  readonly pageTitle = input('');
  readonly inputTitle = input('');

  protected readonly camera = inject(Camera);
  private readonly plcCheck = inject(PlcCheck);
  private readonly commonService = inject(CommonService);
  private readonly steps = new Steps();
  protected readonly devCode = signal('');

  ionViewWillLeave(): void {
    // The torch is switched through this camera, so it is let go as soon as the page begins to
    // leave.
    this.camera.close();
  }

  protected async openFlashLight(): Promise<void> {
    const works = await this.steps.reply(this.camera.toggleTorch());
    if (!works) this.commonService.showToast(this.text('SCAN.NOT_OPEN_FLASHLIGHT'));
  }

  protected async confirm(): Promise<void> {
    const code = this.devCode();
    const fault = this.faultOf(code);
    if (fault) return this.commonService.showToast(fault);
    if (this.pageName() === 'BindPlcPage') return this.checkPlcStatus(code);
    // Makes the page deaf to taps and keys while it pops, so that a second confirmation cannot
    // start another pop. It is lifted once the pop has ended.
    this.element.inert = true;
    await this.pages.popTo('BindNbPage');
    this.element.inert = false;
    this.events.publish('nbCodeGetSuccess', code);
  }

  private faultOf(code: string): string | undefined {
    // Worked out beforehand because it depends on the page, not on the code.
    const wrongLength =
      this.pageName() === 'BindNbPage'
        ? this.text('MANUAL_INPUT.NB_CODE_WRONG_LENGTH')
        : '请输入18位的设备卡号';
    // The code must not be empty, must pass `noSigns`, and must have exactly the length that
    // `CODE_LENGTH` gives for this page; one character more or less is a fault.
    return nameFault(
      code,
      notEmpty(this.text('MANUAL_INPUT.INPUT_TIP')),
      noSigns(this.text('COMMON.ERROR_EMOJI')),
      ({ length }) => (length === CODE_LENGTH[this.pageName()] ? undefined : wrongLength),
    );
  }

  private async checkPlcStatus(code: string): Promise<void> {
    const check = this.plcCheck.checkPlcStatus(code, this.homeId(), this.tiroCode());
    const result = await this.steps.reply(this.whileReading(check));
    // No result and a refusal both end here: the page stays, the typed code is kept and nothing is
    // published.
    if (!result || 'refusal' in result) return this.commonService.showToast(result?.refusal);
    await this.pages.popTo('BindPlcPage');
    // Carries the result of the check, where the event for `BindNbPage` carries the bare code.
    this.events.publish('plcCodeGetSuccess', result);
  }
}
