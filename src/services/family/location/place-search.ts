import { Injectable, computed, inject, signal } from '@angular/core';
import type { FoundPlace } from '../../../core/records/place';
import { Logger } from '../../../platform/logger';
import { MapService } from '../../map.service';

const FIRST_RESULTS = 5;

/** Finds places while the user types. */
@Injectable()
export class PlaceSearch {
  private readonly mapService = inject(MapService);
  private readonly logger = inject(Logger);
  /** Counts the texts, so that an answer to an earlier one is known. */
  private searches = 0;
  /** The suggestions whose places do not show yet. */
  private readonly remaining = signal<readonly string[]>([]);

  readonly text = signal('');
  readonly results = signal<readonly FoundPlace[]>([]);
  readonly hasMore = computed(() => this.remaining().length > 0);

  async queryBDMap(text: string, city: string): Promise<void> {
    this.clear();
    this.text.set(text);
    if (!text) return;
    const search = this.searches;
    const uids = await this.mapService.suggestPlaces(text, city).catch((error) => this.failed(error));
    if (uids && search === this.searches) await this.show(uids, FIRST_RESULTS);
  }

  readonly loadMore = (): Promise<void> => this.show(this.remaining(), this.remaining().length);

  clear(): void {
    this.searches++;
    this.text.set('');
    this.results.set([]);
    this.remaining.set([]);
  }

  private async show(uids: readonly string[], count: number): Promise<void> {
    if (!uids.length) return;
    const search = this.searches;
    const places = await this.mapService
      .placeDetails(uids.slice(0, count))
      .catch((error) => this.failed(error));
    if (!places || search !== this.searches) return;
    this.results.update((shown) => [...shown, ...places]);
    this.remaining.set(uids.slice(count));
  }

  private failed(error: unknown): undefined {
    this.logger.warn(String(error));
  }
}
