/*
 * Tries the location gate, the camera gate and the map, each from a row that also shows the
 * outcome. A tap on the map's row loads the map, which is deferred until then. A tap on the map
 * sets `point`, and both the marker and the numbers in the row follow from it.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import type { MapPoint } from '../../core/records/place';
import { settings } from '../../core/settings';
import { CameraGate } from '../../services/device/camera-gate';
import { LocationGate } from '../../services/device/location-gate';
import { MapViewComponent } from '../../ui/map/map-view.component';

@Component({
  selector: 'app-map-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MapViewComponent],
  template: `
    <section class="group">
      <h2>Map and gates</h2>
      <div class="card rows">
        <button type="button" class="row" (click)="passLocationGate()">
          <span class="name">Location gate</span><span class="value">{{ location() }}</span>
        </button>
        <button type="button" class="row" (click)="passCameraGate()">
          <span class="name">Camera gate</span><span class="value">{{ camera() }}</span>
        </button>
        <button #opener type="button" class="row">
          <span class="name">Map</span><span class="value">{{ point().lat }}, {{ point().lng }}</span>
        </button>
        @defer (on interaction(opener)) {
          <app-map-view
            #map
            [centre]="start"
            [zoom]="12"
            [marker]="point()"
            [controls]="['scale', 'zoom', 'locate']"
            (tapped)="point.set($event)"
            (locate)="map.panTo(start)"
          />
        }
      </div>
    </section>
  `,
  styles: `
    app-map-view {
      height: 280px;
    }
  `,
})
export class MapPartsComponent {
  private readonly locationGate = inject(LocationGate);
  private readonly cameraGate = inject(CameraGate);
  /**
   * Goes to both gates with each call, so that they can tell when this component is destroyed
   * while they still wait for the user.
   */
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Remains fixed while `point` moves: it is the centre that the map opens with, and the place to
   * which its locate button returns.
   */
  protected readonly start: MapPoint = settings.defaultPlace;
  /**
   * Takes its first value from `start`, which therefore has to be declared above it.
   */
  protected readonly point = signal(this.start);
  protected readonly location = signal('');
  protected readonly camera = signal('');

  protected async passLocationGate(): Promise<void> {
    // The gate's answer is shown just as it comes, without being put into other words. Until the
    // first tap the row is empty.
    this.location.set(await this.locationGate.pass('dashboard', this.destroyRef));
  }

  protected async passCameraGate(): Promise<void> {
    // This gate's answer is only tested for being true, and the row shows a word for it. The row
    // keeps its last word until a further call has been answered.
    this.camera.set((await this.cameraGate.pass(this.destroyRef)) ? 'open' : 'closed');
  }
}
