/*
 * Asks the store on iOS, or the app's own service on other phones, whether there is a newer
 * release, and turns the answer into signals that a page can show. A check ends in one of three
 * states: a release, the certainty that there is none, or neither because nobody could tell. In
 * the last state there is no note, and upGrade takes that as the sign to check again before it
 * offers anything.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../core/busy';
import type { VersionInfo } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import { NewVersionAlert, type Release, releaseOf } from '../new-version-alert';
import { AppVersion } from '../start-up/app-version';
import { AccountRequests } from './account-requests';

/** Whether there is a newer app than this one. Each page that asks provides its own. */
@Injectable()
export class VersionCheck {
  private readonly phone = inject(Phone);
  private readonly appVersion = inject(AppVersion);
  private readonly requests = inject(AccountRequests);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly newVersionAlert = inject(NewVersionAlert);
  private readonly newer = signal<Release | undefined>(undefined);
  /** Somebody who must know has said so. */
  private readonly isNewest = signal(false);
  private readonly offering = new Busy();

  /** Empty until the phone has told it; a browser never does. */
  readonly installed = signal('');
  /** The key of a text. */
  readonly note = computed(() => {
    if (this.newer()) return 'HOME.NEW_VERSION';
    return this.isNewest() ? 'HOME.NO_NEW_VERSION' : undefined;
  });
  readonly hasFound = computed(() => !!this.newer());

  async checkVersion(): Promise<void> {
    // Both are cleared before the first await, so the result of an earlier check is not shown
    // while a new one runs or after it has failed.
    this.newer.set(undefined);
    this.isNewest.set(false);
    if (this.phone.kind === 'browser') return;
    await this.appVersion.store();
    // A version that cannot be read becomes the empty text, which ends the check on the next line
    // with neither signal set.
    this.installed.set(await this.phone.versionNumber().catch(() => ''));
    if (!this.installed()) return;
    const found = await (this.phone.isIos ? this.askStore() : this.askService());
    if (found === 'none') this.isNewest.set(true);
    else this.newer.set(found);
  }

  async upGrade(): Promise<void> {
    // A known result is used again without a new request. If the check made here settles nothing,
    // neither branch below runs.
    if (!this.note()) await this.checkVersion();
    const release = this.newer();
    if (release) await this.offering.run(() => this.newVersionAlert.offer(release));
    else if (this.isNewest()) this.commonService.showToast(this.translate.instant('CHECK_VERSION.MSG_201'));
  }

  /** Nothing comes back from a check that failed. */
  private async askStore(): Promise<Release | 'none' | undefined> {
    // A failure becomes a word of its own, because an empty answer from the store counts as no
    // newer version.
    const offer = await this.deviceService.versionCheck().catch((error) => {
      this.logger.warn(`The store does not tell its version: ${error}`);
      return 'unknown' as const;
    });
    if (offer === 'unknown') return undefined;
    // The comparison is negated so that a missing number also ends here: `undefined > 5` is false,
    // which gives 'none'.
    if (!offer || !(offer.lineVersionInt > offer.currentVersionInt)) return 'none';
    // Keeps the day alone: '2024-05-01T08:00:00Z' becomes '2024-05-01', and a missing date becomes
    // the empty text.
    const [date] = (offer.currentVersionReleaseDate ?? '').split('T');
    return { version: offer.version, date, content: offer.releaseNotes };
  }

  private async askService(): Promise<Release | 'none' | undefined> {
    const reply = await this.requests.post<VersionInfo>('CHECK_VERSION');
    // Only these two codes settle the question. After any other reply, or none, the user gets the
    // service's message and both signals stay unset.
    if (reply?.code === '302') return releaseOf(reply.data);
    if (reply?.code === '200') return 'none';
    this.commonService.showToast(reply?.message);
    return undefined;
  }
}
