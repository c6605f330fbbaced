import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PlannedNoticeComponent } from '../../ui/planned-notice/planned-notice.component';

/** What each page will be about, as the texts under `PLANNED` name it. */
const SUBJECTS: Record<string, string> = {
  IntelligentPage: 'SCENES',
  AddPage: 'SCENES',
  AutoSceneDetailPage: 'SCENES',
  ServePage: 'SERVICE',
  RepairPage: 'SERVICE',
  ReservationMaintenancePage: 'SERVICE',
  VoicePage: 'VOICE',
  SettingPage: 'ACCOUNT',
  ChoosePhotoPage: 'ACCOUNT',
  DeviceMessagePage: 'MESSAGES',
  FamilyPage: 'HOMES',
  FamilyAddPage: 'HOMES',
  MemberAddPage: 'HOMES',
  ScanPage: 'HOMES',
  RoomPage: 'ROOMS',
  RoomDetailPage: 'ROOMS',
  RoomManagePage: 'ROOMS',
  SelectDevicePage: 'ROOMS',
  BindingPage: 'BINDING',
  BindNbPage: 'BINDING',
  ControlPlcPage: 'ACCESSORIES',
  SelectSmartPage: 'ACCESSORIES',
  ControlQpPage: 'MONITOR',
  PillowPage: 'PILLOW',
  DeviceSetPage: 'DEVICE',
  VirtualPage: 'VIRTUAL',
  EnergyReportPage: 'ENERGY',
};

/** Stands where a page is still to be built, and says what will be there. */
@Component({
  selector: 'page-planned',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PlannedNoticeComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'PLANNED.' + subject + '.TITLE' | translate" [hasBack]="hasBack" />
    <main>
      <app-planned-notice [subject]="subject" />
    </main>
  `,
})
export class PlannedPage extends BaseComponent {
  protected readonly subject: string = SUBJECTS[this.pages.nameOf(this.element)!] ?? 'DEVICE';
  /** The stack counts this page only once it has come in. */
  protected readonly hasBack = this.pages.depth() > 0 || this.pages.hasWayBack();
}
