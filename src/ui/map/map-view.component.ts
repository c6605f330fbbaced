import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  ViewEncapsulation,
  afterNextRender,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import crosshairsGps from '@mdi/svg/svg/crosshairs-gps.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import gcoord from 'gcoord';
import * as leaflet from 'leaflet';
import { toDecimals } from '../../core/numbers';
import type { MapPoint } from '../../core/records/place';
import { settings } from '../../core/settings';
import '../picture/common-pictures';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import pin from './pin.svg' with { loader: 'text' };

addPictures({ icon_locate: crosshairsGps });

export type MapControl = 'scale' | 'zoom' | 'locate';

/** From the upper left corner of the map. */
export interface MapPixel {
  x: number;
  y: number;
}

const ZOOM = { minZoom: 4, maxZoom: 18 };
/** A marker that was lowered keeps this much room under its tip. */
const ROOM_BELOW = 48;

function onTiles({ lat, lng }: MapPoint): leaflet.LatLng {
  const [east, north] = gcoord.transform([lng, lat], gcoord.BD09, gcoord[settings.mapTilesSystem]);
  return leaflet.latLng(north, east);
}

function fromTiles(position: leaflet.LatLng): MapPoint {
  const { lat, lng } = position.wrap();
  const [east, north] = gcoord.transform([lng, lat], gcoord[settings.mapTilesSystem], gcoord.BD09);
  return { lat: toDecimals(north, 6), lng: toDecimals(east, 6) };
}

/**
 * A map that fills the room it is given. Every position is in the map service's degrees, whatever the tiles are drawn
 * in; without tiles it is an empty ground that works the same.
 *
 *     <app-map-view [centre]="home" [zoom]="15" [marker]="home" [controls]="['scale', 'zoom']" (tapped)="pick($event)" />
 */
@Component({
  selector: 'app-map-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The library makes its elements itself.
  encapsulation: ViewEncapsulation.None,
  imports: [PictureComponent, TranslatePipe],
  templateUrl: './map-view.component.html',
  styleUrl: './map-view.component.scss',
})
export class MapViewComponent {
  /** Where the map starts, and how near; `panTo` moves it later. */
  readonly centre = input.required<MapPoint>();
  readonly zoom = input(15);
  /** By so many pixels `centre` starts below the middle, as far as the map is high enough. */
  readonly lowered = input(0);
  readonly marker = input<MapPoint>();
  readonly controls = input<readonly MapControl[]>([]);
  readonly tapped = output<MapPoint>();
  readonly zoomed = output<number>();
  /** The locate control was tapped. Finding the phone is up to the page. */
  readonly locate = output<void>();

  private readonly ground = viewChild.required<ElementRef<HTMLElement>>('ground');
  protected readonly map = signal<leaflet.Map | undefined>(undefined);

  constructor() {
    // A page that is on its way in has no size yet.
    const sizes = new ResizeObserver(([{ contentRect }]) => {
      if (!contentRect.height) return;
      if (this.map()) this.map()!.invalidateSize();
      else this.map.set(this.build());
    });
    afterNextRender(() => sizes.observe(this.ground().nativeElement));
    inject(DestroyRef).onDestroy(() => {
      sizes.disconnect();
      this.map()?.remove();
    });

    const icon = leaflet.divIcon({ html: pin, className: 'pin', iconSize: [32, 42], iconAnchor: [16, 40] });
    effect((onCleanup) => {
      const [map, point] = [this.map(), this.marker()];
      if (!map || !point) return;
      const marker = leaflet.marker(onTiles(point), { icon, interactive: false, keyboard: false }).addTo(map);
      onCleanup(() => marker.remove());
    });
  }

  panTo(point: MapPoint): void {
    // At once: the map may be about to change its size, which would leave a glide off its aim.
    this.map()?.panTo(onTiles(point), { animate: false });
  }

  /** Like the two below, nothing until the map shows. */
  pointAt({ x, y }: MapPixel): MapPoint | undefined {
    const position = this.map()?.containerPointToLatLng([x, y]);
    return position && fromTiles(position);
  }

  pixelOf(point: MapPoint): MapPixel | undefined {
    return this.map()?.latLngToContainerPoint(onTiles(point));
  }

  bounds(): { southWest: MapPoint; northEast: MapPoint } | undefined {
    const seen = this.map()?.getBounds();
    return seen && { southWest: fromTiles(seen.getSouthWest()), northEast: fromTiles(seen.getNorthEast()) };
  }

  private build(): leaflet.Map {
    const map = leaflet.map(this.ground().nativeElement, {
      ...ZOOM,
      center: onTiles(this.centre()),
      zoom: this.zoom(),
      zoomControl: false,
      attributionControl: false,
      // The library ends a zoom's animation by a timer that would outlive the page.
      zoomAnimation: false,
      doubleClickZoom: false,
      trackResize: false,
    });
    const lowered = Math.min(this.lowered(), Math.max(0, map.getSize().y / 2 - ROOM_BELOW));
    map.panBy([0, -lowered], { animate: false });
    leaflet.tileLayer(settings.mapTiles, ZOOM).addTo(map);
    if (this.controls().includes('scale')) leaflet.control.scale({ imperial: false }).addTo(map);
    map.on('click', ({ latlng }) => this.tapped.emit(fromTiles(latlng)));
    map.on('zoomend', () => this.zoomed.emit(map.getZoom()));
    return map;
  }
}
