/*
 * Shows the user's reservations in a carousel, with a list for each of three service types and a
 * last slide without one. Each type has its own `Reading`, and `serviceType` remembers which of
 * them is current. Entering the page, changing the slide and an order changed while the page is on
 * top lead to `getData`, which empties the lists and loads the current one.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
import { Reading } from '../../../core/reading';
import type { Rows, ServiceOrder, ServiceType } from '../../../core/records/service-order';
import { maskedPhone, reservationGroupOf, rowsOf } from '../../../services/after-sales/service-order';
import { BRAND_ID, ServiceOrderClient } from '../../../services/after-sales/service-order-client';
import { Session } from '../../../services/session/session';
import { CarouselComponent } from '../../../ui/carousel/carousel.component';
import { SlideDirective } from '../../../ui/carousel/slide.directive';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { OrderCardComponent } from '../order-card/order-card.component';
import { RESERVATION_STATUS } from '../order-card/order-words';

/**
 * `index` counts in this order: 0 is type `2`, 1 is type `3` and 2 is type `1`. The type of the
 * first entry must match the initial `serviceType`, since the page loads that list on entering.
 */
const SLIDES: { title: string; serviceType?: ServiceType }[] = [
  { title: 'SERVE.STANDARD_CULTURE', serviceType: '2' },
  { title: 'SERVE.DEPTH_CULTURE', serviceType: '3' },
  { title: 'SERVE.MOVE_MACHINE', serviceType: '1' },
  { title: 'SERVE.EXTENSION_SERVE' },
];

/** The user's reservations, a slide for each kind of service. */
@Component({
  selector: 'page-my-reserve',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CarouselComponent,
    NotLoadedComponent,
    NothingComponent,
    OrderCardComponent,
    PageHeaderComponent,
    SegmentsComponent,
    SlideDirective,
    TranslatePipe,
  ],
  templateUrl: './my-reserve.page.html',
  styleUrl: './my-reserve.page.scss',
})
export class MyReservePage extends BaseComponent {
  private readonly client = inject(ServiceOrderClient);
  private readonly session = inject(Session);

  protected readonly slides = SLIDES;
  protected readonly tabs = SLIDES.map(({ title }) => this.text(title));
  protected readonly index = signal(0);
  /**
   * Keyed by service type and not by slide: slide 0 has type `2` and therefore loads `lists[2]`.
   */
  protected readonly lists = { 1: this.listOf('1'), 2: this.listOf('2'), 3: this.listOf('3') };
  protected readonly sameId = sameId;
  protected readonly groupOf = reservationGroupOf;
  protected readonly statusTexts = RESERVATION_STATUS;
  private serviceType: ServiceType = '2';

  constructor() {
    super();
    this.subscribe('changed', ({ kind }) => {
      // Under another page the reload is left out, because `ionViewWillEnter` loads the list on
      // the way back.
      if (kind === 'serviceOrder' && this.isOnTop) this.getData();
    });
  }

  ionViewWillEnter(): void {
    this.getData();
  }

  /**
   * The index is set before the type is looked at, so the tabs follow to the last slide too. That
   * slide has no type, so nothing is loaded there and `serviceType` keeps its value: going from
   * slide 2 to slide 3 leaves it at `1`.
   */
  protected slideChanged(index: number): void {
    this.index.set(index);
    const { serviceType } = SLIDES[index];
    if (!serviceType) return;
    this.serviceType = serviceType;
    this.getData();
  }

  /**
   * All three lists are emptied, not just the current one, so that rows from an earlier load do
   * not stand on a slide until its new answer comes.
   */
  private getData(): void {
    for (const list of Object.values(this.lists)) list.value.set(undefined);
    void this.lists[this.serviceType].load();
  }

  /**
   * The phone number is taken from the session at each load, not when the reading is made. The
   * rows are copied with a masked phone number before they enter the list, and a missing reply is
   * passed on as it is.
   */
  private listOf(serviceType: ServiceType): Reading<ServiceOrder[]> {
    return new Reading(async () => {
      const params = { phoneNumber: this.session.user?.phoneNo ?? '', serviceType, brand_id: BRAND_ID };
      const reply = await this.client.read<Rows<ServiceOrder>>('BESPEAK_SERVICE_LIST', params);
      return reply && rowsOf(reply).map((row) => ({ ...row, telephone: maskedPhone(row.telephone) }));
    });
  }

  protected toProductInfo({ wb_id, order_id }: ServiceOrder, serviceType: ServiceType): void {
    void this.pages.push('ReserveDetailPage', { wb_id, order_id, serviceType });
  }
}
