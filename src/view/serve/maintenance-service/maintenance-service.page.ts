/*
 * Shows a card for each service and opens its introduction. The template loops over `services`; a
 * tap hands the entry to `open`, which pushes the page named in it. An entry without `page` still
 * gets a card, but its button is disabled. The bare import of `../pictures` registers the drawings
 * that the entries name, so it must stay although nothing is taken from it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { PageName } from '../../../core/pages';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../pictures';

interface Service {
  title: string;
  subtitle: string;
  picture: string;
  /**
   * Goes onto the button as a CSS class, next to `card`.
   */
  look: 'teal' | 'blue' | 'orange' | 'grey';
  /** Its introduction; a service that cannot be booked yet has none. */
  page?: PageName;
}

/** The services that can be booked. */
@Component({
  selector: 'page-maintenance-service',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.MAINTAIN_SERVE' | translate" />
    <main>
      <div class="group">
        @for (service of services; track service.title) {
          <button
            type="button"
            class="card"
            [class]="service.look"
            [disabled]="!service.page"
            (click)="open(service)"
          >
            <span class="words">
              <b>{{ service.title | translate }}</b>
              {{ service.subtitle | translate }}
            </span>
            <span class="disc"><app-picture [name]="service.picture" /></span>
          </button>
        }
      </div>
    </main>
  `,
  styleUrl: '../offer-cards.scss',
})
export class MaintenanceServicePage extends BaseComponent {
  /**
   * Shown in this order. The last entry has no `page`, so its card cannot be tapped.
   */
  protected readonly services: Service[] = [
    {
      title: 'SERVE.STANDARD_CULTURE_APPOINTMENT',
      subtitle: 'SERVE.STANDARD_DETAIL',
      picture: 'icon_baoyangfuwu_2',
      look: 'teal',
      page: 'ReservationMaintenancePage',
    },
    {
      title: 'SERVE.DEPTH_CULTURE_APPOINTMENT',
      subtitle: 'SERVE.STANDARD_DETAIL',
      picture: 'icon_qingxifuwu',
      look: 'blue',
      page: 'CleaningServicePage',
    },
    {
      title: 'SERVE.MOVE_MACHINE',
      subtitle: 'SERVE.MOVE_DETAIL',
      picture: 'icon_yuyueyiji',
      look: 'orange',
      page: 'MoveMachinePage',
    },
    {
      title: 'SERVE.EXTENSION_SERVE',
      subtitle: 'SERVE.EXTENSION_DETAIL',
      picture: 'baoneifeiyong',
      look: 'grey',
    },
  ];

  /**
   * The check also narrows `page` from optional to a name that `push` can take.
   */
  protected open({ page }: Service): void {
    if (page) void this.pages.push(page);
  }
}
