import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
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
  protected readonly lists = signal<Partial<Record<ServiceType, ServiceOrder[]>>>({});
  protected readonly sameId = sameId;
  protected readonly groupOf = reservationGroupOf;
  protected readonly statusTexts = RESERVATION_STATUS;
  private readonly serviceType = signal<ServiceType>('2');
  /** The kinds whose list was refused or lost. */
  protected readonly failed = signal<readonly ServiceType[]>([]);

  ionViewWillEnter(): void {
    void this.getData();
  }

  protected slideChanged(index: number): void {
    this.index.set(index);
    const { serviceType } = SLIDES[index];
    if (!serviceType) return;
    this.serviceType.set(serviceType);
    void this.getData();
  }

  /** A late reply still fills the list that it was asked for, and no other. */
  protected readonly getData = async (): Promise<void> => {
    const serviceType = this.serviceType();
    this.lists.set({});
    this.failed.set([]);
    const params = { phoneNumber: this.session.user?.phoneNo ?? '', serviceType, brand_id: BRAND_ID };
    const reply = await this.client.read<Rows<ServiceOrder>>('BESPEAK_SERVICE_LIST', params);
    if (!reply) return this.failed.update((kinds) => [...kinds, serviceType]);
    const rows = rowsOf(reply).map((row) => ({ ...row, telephone: maskedPhone(row.telephone) }));
    this.lists.update((lists) => ({ ...lists, [serviceType]: rows }));
  };

  protected toProductInfo({ wb_id, order_id }: ServiceOrder, serviceType: ServiceType): void {
    void this.pages.push('ReserveDetailPage', { wb_id, order_id, serviceType });
  }
}
