import { Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus, hear } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import { Dialogs } from '../../core/overlays/dialogs';
import { Loader } from '../../core/overlays/loader';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import { Session } from '../session/session';
import { StorageService } from '../storage.service';
import { UserRecord } from './user-record';

/** What keeps the app from following the phone's position. */
type Obstacle = 'notAlways' | 'refused' | 'servicesOff' | 'unknown';

/** The switch of the leave-home reminder, for as long as its page lives. */
@Injectable()
export class ReminderSwitch {
  private readonly userRecord = inject(UserRecord);
  private readonly session = inject(Session);
  private readonly storage = inject(StorageService);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly dialogs = inject(Dialogs);
  private readonly events = inject(EventBus);
  private readonly phone = inject(Phone);
  private readonly loader = new Loader();
  private readonly timers = new Timers();

  readonly isleaveMode = signal(this.isStoredOn());
  private readonly hasHome = !!this.storage.get('homeList')?.length;
  /** False while the last check has failed: the switch then goes off without the user's wish. */
  private getLocationPermissionSuccess = true;
  /** The user was sent to switch the location services on, and has not come back with them yet. */
  private noGpsOpenFlg = false;
  private savesUnderWay = 0;

  constructor() {
    hear('leaveModeChange', () => this.giveUp());
    hear('reception', () => void this.resume());
  }

  /** By the user's hand or by the page's own. */
  turn(isOn: boolean): void {
    if (isOn === this.isleaveMode()) return;
    this.isleaveMode.set(isOn);
    void this.leaveHomeAlert();
  }

  private async leaveHomeAlert(): Promise<void> {
    if (!this.hasHome) return;
    if (this.isleaveMode()) await this.switchOn();
    else if (this.getLocationPermissionSuccess) await this.save('0');
  }

  private async switchOn(): Promise<void> {
    const isSameSession = this.session.mark();
    const obstacle = await this.findObstacle();
    if (!isSameSession()) return;
    this.getLocationPermissionSuccess = !obstacle;
    if (obstacle) return this.refuse(obstacle);
    // A position may take longer than a change of mind.
    if (!this.isleaveMode()) return;
    const [title, content] = [this.text('HOME.LEAVE_ALERT_TITLE'), this.text('HOME.LEAVE_ALERT_TIP')];
    void this.dialogs.alert('', { title, content, cross: false });
    await this.save('1');
  }

  private async findObstacle(): Promise<Obstacle | undefined> {
    const { deviceService, phone } = this;
    try {
      if (phone.isAndroid) {
        if (!(await deviceService.getGPSPermissionTwo())) return 'refused';
        return (await deviceService.isLocationEnabled()) ? undefined : 'servicesOff';
      }
      if (phone.isIos) {
        const answer = await deviceService.checkIOSAuthorization('location');
        return answer === 'granted' || answer === 'NotDetermined' ? undefined : 'notAlways';
      }
      // A browser asks the user when it is asked for a position.
      await deviceService.getSimpleLocation();
      return undefined;
    } catch {
      return phone.isAndroid ? 'unknown' : 'notAlways';
    }
  }

  private async refuse(obstacle: Obstacle): Promise<void> {
    this.events.publish('leaveModeChange');
    if (obstacle === 'notAlways') this.commonService.showToast(this.text('LOCATION_MSG'));
    if (obstacle === 'refused' && (await this.dialogs.confirm(this.text('PERMISSION.NO_GPS_PERMISSION')))) {
      this.deviceService.toAppDetailPage();
    }
    if (obstacle === 'servicesOff') {
      this.noGpsOpenFlg = true;
      if (await this.dialogs.confirm(this.text('COMMON.CONFIG_MSG'))) this.deviceService.toLocationSetting();
    }
  }

  private giveUp(): void {
    if (StaticVariable.isShowModel) return;
    this.userRecord.stopReminder();
    // An iPhone announces this before it answers the check, and that answer decides whether anything is sent.
    this.timers.after(0, () => this.turn(false), 'off');
  }

  /** Back from the phone's settings, perhaps with the location services on. */
  private async resume(): Promise<void> {
    if (!this.phone.isAndroid || (await this.findObstacle()) || !this.noGpsOpenFlg) return;
    this.noGpsOpenFlg = false;
    this.turn(true);
    await this.save('1');
  }

  private async save(leaveMode: '0' | '1'): Promise<void> {
    this.logger.info(`The leave-home reminder is saved as ${leaveMode}.`);
    const isQuiet = leaveMode === '1';
    if (!isQuiet) this.loader.show();
    this.savesUnderWay++;
    const reply = await this.userRecord.changeLeaveMode(leaveMode);
    this.savesUnderWay--;
    this.loader.hide();
    if (!isQuiet) this.commonService.showToast(reply?.message);
    // The switch ends on what really runs, in whatever order the replies have come.
    const isLast = !this.savesUnderWay && !StaticVariable.isShowModel;
    if (!reply || isLast) this.isleaveMode.set(this.isStoredOn());
  }

  private isStoredOn(): boolean {
    return sameId(this.storage.get('leaveMode'), 1);
  }

  private text(key: string): string {
    return this.translate.instant(key);
  }
}
