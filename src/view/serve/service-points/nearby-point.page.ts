import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { ServicePoint } from '../../../core/records/service-information';
import type { RegionEntry } from '../../../core/records/service-order';
import { districtIn } from '../../../services/after-sales/regions';
import { type MyLocation, ServicePoints } from '../../../services/after-sales/service-points';
import { CameraGate } from '../../../services/device/camera-gate';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { Logger } from '../../../platform/logger';

const LONGEST_INDICATOR = 3000;
const BEFORE_POINTS = 200;

/** The service points in the district that the phone is in, searched anew each time the page shows. */
@Component({
  selector: 'page-nearby-point',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, NothingComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.SERVE_POINT' | translate" />
    <main>
      <div class="group card rows">
        @for (point of nearbyList(); track $index) {
          <button type="button" class="row" (click)="clickNearbyPoint(point)">
            <span class="name">
              {{ point.server_name }}
              <small>{{ point.address }}</small>
            </span>
            <app-picture name="icon_next" />
          </button>
        }
      </div>
      @if (!isSearching() && nearbyList().length === 0) {
        @if (isUnanswered()) {
          <app-not-loaded [again]="presentLoading" />
        } @else {
          <app-nothing [text]="'SERVE.NO_DATA' | translate" />
        }
      }
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="toRepair()">
        {{ 'SERVE.ONLINE_REPAIR' | translate }}
      </button>
    </div>
  `,
  styles: `
    main {
      padding-top: var(--space-mark);
    }
    .row {
      padding-block: var(--space-parts);
      overflow-wrap: anywhere;
    }
    app-nothing {
      padding-top: 14vh;
    }
    small {
      display: block;
      color: var(--text-quiet);
      font: var(--type-label);
    }
  `,
})
export class NearbyPointPage extends BaseComponent {
  private readonly points = inject(ServicePoints);
  private readonly cameraGate = inject(CameraGate);
  private readonly logger = inject(Logger);

  protected readonly nearbyList = signal<ServicePoint[]>([]);
  /** As long as the indicator shows. A position can take longer. */
  protected readonly isSearching = signal(true);
  /** A request has no answer, or none yet. Without a position none is made for the points. */
  protected readonly isUnanswered = signal(true);
  private loction?: MyLocation;
  /** The district that matched last. */
  private region?: RegionEntry;
  private isShown = false;

  ionViewWillEnter(): void {
    this.isShown = true;
    void this.presentLoading();
  }

  /** A position can take long, and its question must not come over the next page. */
  ionViewWillLeave(): void {
    this.isShown = false;
  }

  protected override hideLoader(): void {
    super.hideLoader();
    this.isSearching.set(false);
  }

  protected readonly presentLoading = async (): Promise<void> => {
    this.showReading(this.text('COMMON.SEVER_POT_LOAD'), LONGEST_INDICATOR);
    this.isSearching.set(true);
    this.isUnanswered.set(true);
    this.timers.after(LONGEST_INDICATOR, () => this.hideLoader(), 'indicator');
    const regionList = await this.points.getRegion().catch(() => undefined);
    this.isUnanswered.set(!regionList?.length);
    if (!regionList?.length || !this.isShown || this.destroyRef.destroyed) return this.hideLoader();
    const here = await this.points.locate().catch(() => this.logger.info('Service points: no position.'));
    if (!here || !this.isShown || this.destroyRef.destroyed) return;
    if (!(await this.cameraGate.pass(this.destroyRef, () => this.hideLoader()))) return;
    this.loction = here.loction;
    this.timers.after(BEFORE_POINTS, () => void this.listPointsIn(districtIn(regionList, here.position, 1)));
  };

  private async listPointsIn(district: RegionEntry | undefined): Promise<void> {
    this.region = district ?? this.region;
    const found = await this.points.getServerInfoByRegion(district?.region_id ?? '').catch(() => undefined);
    this.isUnanswered.set(!found);
    this.hideLoader();
    if (found) this.nearbyList.set(found);
  }

  protected clickNearbyPoint(clickObj: ServicePoint): void {
    void this.pages.push('ServicePointPage', {
      data: { region: this.region, clickObj, myLocation: this.loction },
    });
  }

  protected toRepair(): void {
    void this.pages.push('RepairPage');
  }
}
