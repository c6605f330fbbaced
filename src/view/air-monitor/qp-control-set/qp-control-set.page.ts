/*
 * Lets the user rename a monitor and shows its room, with a way to the page of that room. The
 * rename goes through `DeviceRename`, which is told once which monitor is meant, and the room
 * through `MonitorRoom`, which is asked at each entry. The typed name is kept apart from the input
 * until it is saved.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Busy } from '../../../core/busy';
import { MonitorRoom } from '../../../services/air-monitor/monitor-room';
import { DeviceRename } from '../../../services/device-settings/device-rename';
import { nameFault, noLongerThan, noSigns, notEmpty } from '../../../services/names';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { MonitorPage } from '../monitor-page';

/** An air monitor's name, room, code and firmware. */
@Component({
  selector: 'page-qp-control-set',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  providers: [DeviceRename, MonitorRoom],
  templateUrl: './qp-control-set.page.html',
  styles: `
    .group:first-child {
      margin-top: var(--space-lines);
    }
    .row .name {
      flex: none;
      font: var(--type-body);
    }
    .value {
      flex: 1;
      text-align: end;
    }
    .value small {
      display: block;
      font: var(--type-note);
      white-space: normal;
    }
    b {
      font-weight: var(--weight-strong);
    }
  `,
})
export class QpControlSetPage extends MonitorPage implements OnInit {
  readonly boxName = input('');
  readonly version = input<string>();

  protected readonly monitorRoom = inject(MonitorRoom);
  /**
   * Starts with the given name and takes the user's typing without changing `boxName`; a new input
   * replaces what was typed.
   */
  protected readonly typedName = linkedSignal(this.boxName);
  protected readonly saving = new Busy();
  private readonly deviceRename = inject(DeviceRename);

  /**
   * Must come before `save`, which passes on nothing but the new name.
   */
  ngOnInit(): void {
    const [homeId, code, name] = [Number(this.homeId()), this.boxCode(), this.boxName()];
    this.deviceRename.open({ deviceType2: 'box', homeId, code, name });
  }

  /**
   * Ionic calls this at each entry, also on the way back from the room's page, so a room changed
   * there is asked for again; `ngOnInit` runs only once.
   */
  ionViewWillEnter(): void {
    void this.monitorRoom.getRoomData(this.monitor());
  }

  protected async save(): Promise<void> {
    const name = this.typedName();
    const fault = nameFault(
      name,
      notEmpty('设备名称不能为空'),
      noSigns('不支持输入特殊符号'),
      noLongerThan(10, '最多可输入10个字符'),
    );
    // A faulty name is only reported, and the typed text stays to be corrected.
    if (fault) return this.commonService.showToast(fault);
    await this.saving.run(() => this.deviceRename.rename(name));
  }

  protected goRoom(roomItem: number): void {
    void this.pages.push('RoomDetailPage', { roomItem, fromPage: 'QpControlSetPage', homeId: this.homeId() });
  }
}
