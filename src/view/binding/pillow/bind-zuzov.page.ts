/*
 * Leaves the course of the setup to `PillowSetup` and adds the name and room that the binding
 * needs. The rooms are opened once when the page is created, while `enter` and `leave` of the
 * setup follow the page's coming and going. `bindZuzov` checks the name and room, binds, and
 * closes the page on success.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { namingFault } from '../../../services/binding/device-name';
import { RoomChoice } from '../../../services/binding/room-choice';
import { PillowSetup, type PillowStep } from '../../../services/binding/wireless/pillow-setup';
import { CommonService } from '../../../services/common.service';
import { DeviceTileComponent } from '../../../ui/device-tile/device-tile.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { DeviceNamingComponent } from '../parts/device-naming.component';
import { homeToAddTo } from '../parts/home-to-add-to';
import { SearchRingComponent } from '../parts/search-ring.component';
import { WifiFormComponent } from '../parts/wifi-form.component';

/**
 * Only two steps have a title; for the others `pageTitle` falls back to an empty one.
 */
const TITLES: Partial<Record<PillowStep, string>> = { choosing: '请选择智能枕', naming: '添加设备' };

/** Adds a smart pillow to a home. */
@Component({
  selector: 'page-bind-zuzov',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DeviceNamingComponent,
    DeviceTileComponent,
    PageHeaderComponent,
    PictureComponent,
    SearchRingComponent,
    WifiFormComponent,
  ],
  providers: [PillowSetup, RoomChoice],
  templateUrl: './bind-zuzov.page.html',
  styleUrl: '../step-page.scss',
  styles: `
    /* Pillows differ in the very end of their names. */
    @media (width < 360px) {
      .two-up {
        grid-template-columns: 1fr;
      }
    }
    form .button {
      margin-top: var(--space-groups);
    }
  `,
})
export class BindZuzovPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string>();

  protected readonly setup = inject(PillowSetup);
  private readonly rooms = inject(RoomChoice);
  private readonly commonService = inject(CommonService);
  protected readonly pageTitle = computed(() => TITLES[this.setup.step()] ?? '');
  protected readonly currentSbrName = signal('');
  /**
   * Turns true once a binding has succeeded, and from then on `bindZuzov` does nothing. A failed
   * attempt leaves it false, so that the user can try again.
   */
  private isAnswered = false;

  ngOnInit(): void {
    this.rooms.open(homeToAddTo(this.homeId()));
    // Covers a page that is destroyed without `ionViewDidLeave`; when both happen, `leave` runs
    // twice.
    this.destroyRef.onDestroy(() => this.setup.leave());
  }

  ionViewWillEnter(): void {
    void this.setup.enter();
  }

  ionViewWillLeave(): void {
    // Hidden as soon as the leaving begins, so that the loader does not lie over the transition;
    // the setup itself is left only when the page is gone.
    this.setup.loader.hide();
  }

  ionViewDidLeave(): void {
    this.setup.leave();
  }

  protected async bindZuzov(): Promise<void> {
    if (this.isAnswered) return;
    const room = this.rooms.chosen();
    const fault = namingFault(this.currentSbrName(), room);
    // Nothing is sent without a room, since its `groupId` goes into the request; the check also
    // narrows the type for the call below.
    if (fault || !room) return this.commonService.showToast(fault);
    this.isAnswered = await this.setup.bindZuzov(
      homeToAddTo(this.homeId()),
      this.currentSbrName(),
      room.groupId,
    );
    // Without success the page stays open with the name and room as they were.
    if (this.isAnswered) await this.closePage();
  }
}
