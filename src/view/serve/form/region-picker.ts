import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { RegionEntry, Rows } from '../../../core/records/service-order';
import { type ChosenRegion, RegionList, regionQuery } from '../../../services/after-sales/regions';
import { rowsOf } from '../../../services/after-sales/service-order';
import { ServiceOrderClient } from '../../../services/after-sales/service-order-client';
import { CommonService } from '../../../services/common.service';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { type Wheel, chainedBy, chainedWheels } from '../../../ui/wheel-picker/wheels';

const LABELS = ['SERVE.WHEEL_PROVINCE', 'SERVE.WHEEL_CITY', 'SERVE.WHEEL_DISTRICT'];

/** The region of one form, chosen on three wheels from the server's list. Made while its page is being created. */
export class RegionPicker {
  readonly chosen = signal<ChosenRegion | undefined>(undefined);

  private readonly client = inject(ServiceOrderClient);
  private readonly pickers = inject(WheelPickers);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private list = new RegionList();
  /** As the user left them, whether confirmed or not. */
  private wheels?: readonly Wheel[];

  /** A failure leaves the wheels empty. */
  async load(): Promise<void> {
    const request = this.client.sendServiceRequest<Rows<RegionEntry>>('REGION_QUERY', regionQuery());
    this.list = new RegionList(rowsOf(await request.catch(() => undefined)));
  }

  async open(): Promise<void> {
    const { list } = this;
    const labels = LABELS.map((key) => this.translate.instant(key));
    let wasTurned = false;
    const choice = await this.pickers.ask({
      title: this.translate.instant('SERVE.AREA'),
      wheels: (!list.isEmpty && this.wheels) || chainedWheels(labels, list.below),
      turned: (wheels, turned) => {
        wasTurned = true;
        return (this.wheels = chainedBy(list.below)(wheels, turned));
      },
    });
    if (!choice) return;
    const names = choice.map(({ text }) => text);
    // What the wheels merely happen to show is nobody's address.
    const isMeant = wasTurned || names.join() === this.chosen()?.names.join();
    const region = isMeant ? list.find(names) : undefined;
    if (region) this.chosen.set(region);
    else this.commonService.showToast(this.translate.instant('SERVE.RIGHT_AREA'));
  }
}
