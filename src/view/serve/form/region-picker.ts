/*
 * Lets the user choose a region on three wheels and holds the confirmed one for the form. Rows
 * come from the server through load or loadAgain and become the list; open builds the wheels from
 * that list, or shows them as they last stood, and looks the confirmed texts up in it. The
 * services are injected in field initialisers, so a picker has to be constructed in an injection
 * context.
 */
import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { RegionEntry, Rows, ServiceReply } from '../../../core/records/service-order';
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

  get isEmpty(): boolean {
    return this.list.isEmpty;
  }

  /** A failure leaves the wheels as they were. */
  async load(): Promise<void> {
    const request = this.client.sendServiceRequest<Rows<RegionEntry>>('REGION_QUERY', regionQuery());
    this.take(await request.catch(() => undefined));
  }

  /** For whoever waits for the wheels: tells a failure, too. */
  async loadAgain(): Promise<void> {
    this.take(await this.client.submit<Rows<RegionEntry>>('REGION_QUERY', regionQuery()));
  }

  private take(reply: ServiceReply<Rows<RegionEntry>> | undefined): void {
    const rows = rowsOf(reply);
    // A failed or empty reply keeps the earlier list, so its regions can still be chosen.
    if (rows.length > 0) this.list = new RegionList(rows);
  }

  async open(): Promise<void> {
    // Held for the whole question: a reply that replaces the list while the wheels are open must
    // not change what they turn through or what find searches.
    const { list } = this;
    const labels = LABELS.map((key) => this.translate.instant(key));
    const choice = await this.pickers.ask({
      title: this.translate.instant('SERVE.AREA'),
      wheels: (!list.isEmpty && this.wheels) || chainedWheels(labels, list.below),
      // The assignment is also the return value, so the picker gets the very wheels that are
      // remembered here.
      turned: (wheels, turned) => (this.wheels = chainedBy(list.below)(wheels, turned)),
    });
    if (!choice) return;
    // The wheels give back texts, not ids. Texts that match no region leave the earlier choice in
    // place.
    const region = list.find(choice.map(({ text }) => text));
    if (region) this.chosen.set(region);
    else this.commonService.showToast(this.translate.instant('SERVE.RIGHT_AREA'));
  }
}
