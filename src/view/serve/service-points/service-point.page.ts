import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import mapMarkerRadiusOutline from '@mdi/svg/svg/map-marker-radius-outline.svg' with { loader: 'text' };
import navigationVariantOutline from '@mdi/svg/svg/navigation-variant-outline.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import type { MapPoint } from '../../../core/records/place';
import { Position } from '../../../platform/position';
import { type ChosenPoint, ServicePoints } from '../../../services/after-sales/service-points';
import { MapService } from '../../../services/map.service';
import { MapViewComponent } from '../../../ui/map/map-view.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { Logger } from '../../../platform/logger';

addPictures({ daohang: navigationVariantOutline, fujin: mapMarkerRadiusOutline });

/** One service point on the map, with the way there and what lies around it. */
@Component({
  selector: 'page-service-point',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MapViewComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  templateUrl: './service-point.page.html',
  styleUrl: './service-point.page.scss',
})
export class ServicePointPage extends BaseComponent implements OnInit {
  readonly data = input<ChosenPoint>();
  private readonly points = inject(ServicePoints);
  private readonly mapService = inject(MapService);
  private readonly position = inject(Position);
  private readonly logger = inject(Logger);

  /** Unknown until the map service has found the address. */
  protected readonly point = signal<MapPoint | undefined>(undefined);
  private pointCity?: string;
  private readonly routing = new Busy();

  ngOnInit(): void {
    const address = this.data()?.clickObj.address;
    if (address) void this.quietly(this.mapService.pointOf(address)).then((point) => this.point.set(point));
  }

  protected async goHere(data: ChosenPoint): Promise<void> {
    const point = this.point();
    const city = point && (await this.routing.run(() => this.quietly(this.mapService.cityAt(point))));
    if (city === undefined || this.destroyRef.destroyed) return;
    this.pointCity = city;
    this.points.openRoute(data, city);
  }

  protected queryAround(data: ChosenPoint): void {
    const point = this.point();
    if (point) this.points.openSurroundings(data, point, this.pointCity);
  }

  protected async showPhoneOn(map: MapViewComponent): Promise<void> {
    const fix = await this.quietly(this.position.fix());
    if (fix && !this.destroyRef.destroyed) map.panTo({ lat: fix.latitude, lng: fix.longitude });
  }

  private quietly<T>(answer: Promise<T>): Promise<T | undefined> {
    return answer.catch((error) => void this.logger.info('Service point:', error));
  }
}
