import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import type { PageName } from '../../core/pages';
import { settings } from '../../core/settings';
import { Links } from '../../platform/other-apps/links';
import { StorageService } from '../../services/storage.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { SketchComponent } from '../../ui/sketch/sketch.component';
import './pictures';

interface Entry {
  picture: string;
  text: string;
  page: PageName;
}

/** The way to every kind of help. It asks no server itself. */
@Component({
  selector: 'page-serve',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, SketchComponent, TranslatePipe],
  templateUrl: './serve.page.html',
  styleUrl: './serve.page.scss',
  host: { class: 'cooling' },
})
export class ServePage extends BaseComponent {
  private readonly storage = inject(StorageService);
  private readonly links = inject(Links);

  protected readonly tiles: Entry[] = [
    { picture: 'serve-repair', text: 'SERVE.ONLINE_REPAIR', page: 'RepairPage' },
    { picture: 'serve-repair-orders', text: 'SERVE.MY_REPAIR', page: 'MaintenancePage' },
    { picture: 'icon_baoyangfuwu_2', text: 'SERVE.MAINTAIN_SERVE', page: 'MaintenanceServicePage' },
    { picture: 'serve-reservations', text: 'SERVE.MY_APPOINTMENT', page: 'MyReservePage' },
  ];

  protected readonly rows: Entry[] = [
    { picture: 'serve-faults', text: 'SERVE.FAULT_INQUIRY', page: 'FaultInquiryPage' },
    { picture: 'serve-policy', text: 'SERVE.SERVE_POLICY', page: 'PolicyPage' },
    { picture: 'serve-guide', text: 'SERVE.DEMONSTRATION', page: 'DemonstrationPage' },
    // The same in both languages, like the page that it opens.
    { picture: 'serve-feedback', text: '用户反馈', page: 'UserFeedbackPage' },
  ];

  protected callService(): void {
    this.links.dial(String(this.storage.get('serviceTel') || settings.defaultHotline));
  }

  protected open({ page }: Entry): void {
    void this.pages.push(page);
  }

  // No control leads to these pages yet.
  readonly toServicePoint = () => this.pages.push('ServicePointPage');
  readonly toNearby = () => this.pages.push('NearbyPointPage');
  readonly toInsurance = () => this.pages.push('ExtensionInsurancePage');
  readonly toInstall = () => this.pages.push('MyInstallPage');
  readonly toMyProduct = () => this.pages.push('MyProductListPage');
}
