import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import type { Change } from '../../core/records/change';
import type { HomeDetail } from '../../core/records/home';
import { type HomeId, type HomeOutcome, HomeWrites } from '../home/home-writes';
import type { Write } from '../requests/sure-writes';
import { HomeGateways } from './accessories/host-gateways';

/** In place of the service's words, for a device that the home has although its answer was lost. */
export const BOUND = { code: '200', message: '绑定成功', data: null };

/** Adds devices to a home and takes them back. What the home turns out to have counts as added. */
@Injectable({ providedIn: 'root' })
export class BoundDevices {
  private readonly gateways = inject(HomeGateways);
  private readonly events = inject(EventBus);
  private readonly homes = new HomeWrites((homeId) => this.gateways.readHome(homeId, { noNetTip: true }));

  async write<T>(
    homeId: HomeId,
    change: Pick<Change, 'kind' | 'id'>,
    write: Write<T, HomeDetail>,
  ): Promise<HomeOutcome<T, HomeDetail>> {
    const outcome = await this.homes.write(homeId, write);
    if (outcome.isDone) this.events.publish('changed', { ...change, homeId });
    return outcome;
  }
}
