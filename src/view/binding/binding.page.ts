/*
 * Offers a tile for each kind of device and opens the page that adds the chosen one. Accessories
 * depend on the gateways of the home, which are read anew every time the page is about to be
 * entered. Until they are known, the accessory tile looks disabled but can still be tapped, and
 * the tap then waits for the answer. The other kinds open without waiting.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { DeviceType } from '../../core/codes/device-codes';
import type { HomeDetail } from '../../core/records/home';
import { HomeGateways, carriesAccessories } from '../../services/binding/accessories/host-gateways';
import { Steps } from '../../services/binding/steps';
import { CommonService } from '../../services/common.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import './pictures';

/**
 * The tiles appear in this order, and `kind` is also the key they are tracked by, so it must stay
 * unique.
 */
const KINDS = [
  { kind: DeviceType.NB, label: '空调', picture: 'binding-unit' },
  { kind: DeviceType.PLC, label: '智能家居硬件', picture: 'binding-accessories' },
  { kind: DeviceType.SBR, label: '智能枕', picture: 'binding-pillow' },
  { kind: DeviceType.AIR_BOX, label: '青萍空气检测仪', picture: 'binding-monitor' },
  { kind: DeviceType.AIR_BOX_LITE, label: '青萍空气检测仪lite', picture: 'binding-monitor-lite' },
];

/** Asks what kind of device is to be added to a home. */
@Component({
  selector: 'page-binding',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent],
  template: `
    <app-page-header heading="选择要添加的设备类型" />
    <main>
      <div class="kinds">
        @for (tile of kinds; track tile.kind) {
          <button
            type="button"
            class="card"
            [class.offline]="!isOffered(tile.kind)"
            (click)="bindDevice(tile.kind)"
          >
            <app-picture [name]="tile.picture" />{{ tile.label }}
          </button>
        }
      </div>
    </main>
  `,
  styleUrl: './binding.page.scss',
})
export class BindingPage extends BaseComponent {
  readonly homeId = input<number | string | undefined>(0);
  readonly homeDetail = input<HomeDetail | null>();

  private readonly homeGateways = inject(HomeGateways);
  private readonly commonService = inject(CommonService);
  private readonly steps = new Steps();
  protected readonly kinds = KINDS;
  private readonly canBindPlc = signal(false);
  /**
   * The current reading of the gateways; it is set on entering, hence before a tile can be tapped,
   * which is what the assertion in `bindDevice` relies on.
   */
  private asking?: Promise<void>;

  /**
   * Runs on coming back as well, so a gateway that was added on a page further on makes the
   * accessory tile available.
   */
  ionViewWillEnter(): void {
    this.asking = this.askForGateways();
  }

  private async askForGateways(): Promise<void> {
    // An answer from an earlier visit must not count, so the tile is withheld until the new one is
    // in.
    this.canBindPlc.set(false);
    const gateways = await this.steps.reply(this.homeGateways.of(this.homeId() || 0));
    // What could not be read is asked for again on the next page.
    this.canBindPlc.set(!gateways || gateways.some(carriesAccessories));
  }

  protected isOffered(kind: DeviceType): boolean {
    return kind !== DeviceType.PLC || this.canBindPlc();
  }

  protected async bindDevice(kind: DeviceType): Promise<void> {
    // Nobody is refused before the answer is there.
    if (!this.isOffered(kind)) await this.whileReading(this.asking!);
    // The same test a second time, because the wait may have changed the signal. Whoever is still
    // refused is told what the home lacks.
    if (!this.isOffered(kind)) return this.commonService.showToast('请先添加Ovaro中央空调并保持室外机在线。');
    // Undefined and an empty text both become 0, as in the request for the gateways.
    const homeId = this.homeId() || 0;
    // Functions and not calls, so that building the table opens nothing and only the chosen entry
    // runs. The record type asks for an entry for every device type.
    const open: Record<DeviceType, () => Promise<void>> = {
      [DeviceType.NB]: () => this.pages.push('BindNbPage', { homeId, step: 1, onlyBindNb: false }),
      [DeviceType.PLC]: () => this.pages.push('BindPlcPage', { homeId }),
      [DeviceType.SBR]: () => this.pages.push('BindZuzovPage', { homeId }),
      [DeviceType.AIR_BOX]: () => this.pages.push('BindBoxPage', { homeId }),
      [DeviceType.AIR_BOX_LITE]: () => this.pages.push('BindBoxLitePage', { homeId, isChangeRouter: false }),
    };
    await open[kind]();
  }
}
