/*
 * Lets the user try sample devices in a drawn room and leads on to real ones. A tap on a device
 * opens its control page with parameters that mark it as virtual. The button at the foot, and on
 * iOS also the answer of the unit's page, hand over to one service that decides the way onwards.
 * Flag and home detail travel along on each of these ways.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import { PageOverlays } from '../../core/overlays/page-overlays';
import { Phone } from '../../platform/phone';
import { HomeCreation } from '../../services/home/home-creation';
import { CurrentHome } from '../../services/home/current-home';
import { ONWARDS, RealThing } from '../../services/virtual/real-thing';
import { type VirtualAccessory, virtualAccessory } from '../../services/virtual/virtual-accessories';
import { ROOM_PLACES, roomPicture } from '../../ui/illustrations/room';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { addPictures } from '../../core/picture/pictures';
import { HomeFlag } from '../../services/dashboard/home-store';
import { SketchComponent } from '../../ui/sketch/sketch.component';

// Runs as the module loads, so the picture is known by its name before the sketch in the template
// asks for it.
addPictures({ 'virtual-room': roomPicture });

/**
 * The unit stands apart from the accessories because it has a control page of its own and no data
 * from virtualAccessory.
 */
type Sample = VirtualAccessory | 'unit';

/** A drawn living room whose four devices open their real pages. Nothing done there leaves the phone. */
@Component({
  selector: 'page-virtual',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, SketchComponent, TranslatePipe],
  providers: [HomeCreation, RealThing],
  template: `
    <app-page-header [heading]="'VIRTUAL.VIRTUAL_1' | translate" />
    <main>
      <div class="room">
        <app-sketch name="virtual-room" />
        @for (device of devices; track device.sample) {
          <button
            type="button"
            [style.left.%]="places[device.sample].left"
            [style.top.%]="places[device.sample].top"
            [attr.aria-label]="device.name | translate"
            (click)="toDeviceControl(device.sample)"
          ></button>
        }
        <p>点击智能设备可以进入控制页</p>
      </div>
    </main>
    <footer class="footer">
      <button type="button" class="button" (click)="toDeviceAdd()">
        {{ (flag() === HomeFlag.NO_HOME ? 'VIRTUAL.VIRTUAL_3' : 'VIRTUAL.VIRTUAL_2') | translate }}
      </button>
    </footer>
  `,
  styleUrl: './virtual.page.scss',
  host: { class: 'cooling' },
})
export class VirtualPage extends BaseComponent {
  readonly flag = input<HomeFlag>();
  protected readonly HomeFlag = HomeFlag;

  private readonly phone = inject(Phone);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly homeCreation = inject(HomeCreation);
  private readonly realThing = inject(RealThing);
  /**
   * Read once, when the page is created. A later change of the current home does not reach this
   * page.
   */
  private readonly homeDetail = inject(CurrentHome).read();

  protected readonly places = ROOM_PLACES;
  protected readonly devices: { sample: Sample; name: string }[] = [
    { sample: 'unit', name: 'NAMES.SAMPLE_UNIT' },
    { sample: 'curtain', name: 'NAMES.SAMPLE_CURTAIN' },
    { sample: 'lamp', name: 'NAMES.SAMPLE_LAMP' },
    { sample: 'socket', name: 'NAMES.SAMPLE_SOCKET' },
  ];
  /**
   * Lasts from the tap until the opened page is there, and is shared by the four devices, so two
   * quick taps on different ones open only the first.
   */
  private readonly opening = new Busy();

  ionViewWillLeave(): void {
    // The component provides its own HomeCreation, so this drops what belongs to this page and
    // touches no other.
    this.homeCreation.forget();
  }

  /** Further taps do nothing until the page is there. */
  protected toDeviceControl(sample: Sample): void {
    void this.opening.run(() => this.open(sample));
  }

  protected toDeviceAdd(): void {
    // The first argument names the place that the user comes from: 'virtual' for the room,
    // 'control' for the unit's page.
    void this.realThing.toDeviceAdd('virtual', this.flag(), this.homeDetail);
  }

  private async open(sample: Sample): Promise<void> {
    // Taken once, so that the iOS answer, which may come much later, goes on with the flag the
    // unit was opened with.
    const flag = this.flag();
    const params = {
      virtualExperience: true,
      iuFunction: '',
      groupx: '',
      addFamilyFlag: flag,
      homeDetail: this.homeDetail,
    } as const;
    if (sample !== 'unit') {
      // The accessory page gets the flag under two names, addFamilyFlag from the shared parameters
      // and flag by itself.
      await this.pages.push('ControlPlcPage', { ...params, iuData: virtualAccessory(sample), flag });
    } else if (this.phone.isIos) {
      // On iOS the unit's page is an overlay that comes in from the right, and not a page on the
      // stack. It can therefore give an answer.
      const unit = this.pageOverlays.show('ControlPage', params, 'page-from-right', { closesBeside: true });
      // Must not be awaited: the answer is there only when the user is done with the unit, and the
      // guard would last until then.
      void unit.answer.then((answer) => {
        if (answer === ONWARDS) void this.realThing.toDeviceAdd('control', flag, this.homeDetail);
      });
      // Waits for the overlay's element alone, which is when further taps may count again.
      await unit.element;
    } else {
      await this.pages.push('ControlPage', params);
    }
  }
}
