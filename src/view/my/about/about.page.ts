import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { StaticVariable } from '../../../core/static-variable';
import { FirmwareMark } from '../../../services/account/firmware-mark';
import { VersionCheck } from '../../../services/account/version-check';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import logo from '../../../ui/welcome/logo.svg' with { loader: 'text' };
import { restDashboard } from '../rest-dashboard';

addPictures({ logo });

const CODES = { release: 'assets/imgs/download-release.svg', debug: 'assets/imgs/download-debug.svg' };

/** What this app is, where to get it, and whether it and the devices are up to date. */
@Component({
  selector: 'page-about',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe],
  templateUrl: './about.page.html',
  styleUrl: './about.page.scss',
  providers: [VersionCheck],
  host: { class: 'cooling' },
})
export class AboutPage extends BaseComponent {
  protected readonly version = inject(VersionCheck);
  private readonly firmwareMark = inject(FirmwareMark);

  protected readonly isShowModel = StaticVariable.isShowModel;
  protected readonly hasFirmwareOffer = signal(false);
  protected readonly code = computed(() => {
    const installed = this.version.installed();
    return installed && CODES[installed.includes('alpha') ? 'debug' : 'release'];
  });

  constructor() {
    super();
    if (this.isShowModel) return;
    restDashboard();
    void this.version.checkVersion();
    this.timers.after(200, async () => this.hasFirmwareOffer.set(await this.firmwareMark.isOnOffer()));
  }
}
