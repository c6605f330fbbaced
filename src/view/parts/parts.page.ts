import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { CommonService } from '../../services/common.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { CameraPartsComponent } from './camera-parts.component';
import { CarouselPartsComponent } from './carousel-parts.component';
import { ChartPartsComponent } from './chart-parts.component';
import { DevicePartsComponent } from './device-parts.component';
import { FormPartsComponent } from './form-parts.component';
import { MapPartsComponent } from './map-parts.component';
import { ListPartsComponent } from './list-parts.component';
import { OverlayPartsComponent } from './overlay-parts.component';

/** Every shared part in its states, for those who build pages. The release build leaves this page out. */
@Component({
  selector: 'page-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CameraPartsComponent,
    CarouselPartsComponent,
    ChartPartsComponent,
    DevicePartsComponent,
    FormPartsComponent,
    MapPartsComponent,
    ListPartsComponent,
    OverlayPartsComponent,
    PageHeaderComponent,
  ],
  template: `
    <app-page-header heading="Parts" [hasBack]="false">
      <button type="button" class="text-button" (click)="changeLanguage()">
        {{ isEnglish() ? '中文' : 'English' }}
      </button>
    </app-page-header>
    <main>
      <app-overlay-parts />
      <app-form-parts />
      <app-map-parts />
      <app-list-parts />
      <app-device-parts />
      <app-carousel-parts />
      <app-chart-parts />
      <app-camera-parts />
    </main>
  `,
})
export class PartsPage extends BaseComponent {
  private readonly commonService = inject(CommonService);
  protected readonly isEnglish = signal(false);

  protected changeLanguage(): void {
    this.isEnglish.update((isEnglish) => !isEnglish);
    void this.commonService.useLang(this.isEnglish() ? 'en_US' : 'zh_CN');
  }
}
