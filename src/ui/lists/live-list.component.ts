import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';

type Load = () => Promise<unknown>;

/** How long a list may fly on after the finger has left it. */
const FLIGHT = 3000;

/**
 * What scrolls and is loaded anew by a pull at its top (`refresh`), or gets longer at its end (`more`), or both. Each
 * shows its indicator until its promise has ended, however it ends. It fills the height that it is given.
 *
 *     <main><app-live-list [refresh]="reload" [more]="hasMore() ? loadMore : undefined">…</app-live-list></main>
 */
@Component({
  selector: 'app-live-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    IonContent,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonRefresher,
    IonRefresherContent,
    TranslatePipe,
  ],
  template: `
    <ion-content role="none" [forceOverscroll]="false">
      @if (refresh(); as load) {
        <ion-refresher #pull slot="fixed" (ionRefresh)="show(pull, load)">
          <ion-refresher-content
            [pullingIcon]="null"
            [pullingText]="'REFRESHER' | translate"
            refreshingSpinner="crescent"
            [refreshingText]="'REFRESHING' | translate"
          />
        </ion-refresher>
      }
      <div [class.goes-on]="more()"><ng-content /></div>
      @if (more(); as load) {
        <ion-infinite-scroll #end [threshold]="threshold()" (ionInfinite)="reachEnd(end, load)">
          <ion-infinite-scroll-content loadingSpinner="bubbles" [loadingText]="moreText()" />
        </ion-infinite-scroll>
      }
    </ion-content>
  `,
  styleUrl: './live-list.component.scss',
  host: {
    '(wheel)': 'touch()',
    '(touchmove)': 'goOn()',
    '(keydown)': 'touch()',
    '(pointerdown)': 'touch()',
  },
})
export class LiveListComponent {
  readonly refresh = input<Load>();
  /** Leave unset once the list has reached its end. */
  readonly more = input<Load>();
  readonly moreText = input('');
  /** So near its end the list asks for more. */
  readonly threshold = input('80px');
  private touchedAt = -Infinity;
  /** One swipe brings one load, however long the finger stays at the end. */
  private isSpent = false;

  protected touch(): void {
    this.isSpent = false;
    this.goOn();
  }

  protected goOn(): void {
    if (!this.isSpent) this.touchedAt = performance.now();
  }

  /** Rows that come and go move the list too, and would ask on and on. */
  protected reachEnd(indicator: IonInfiniteScroll, load: Load): void {
    const isByUser = performance.now() - this.touchedAt < FLIGHT;
    this.touchedAt = -Infinity;
    this.isSpent ||= isByUser;
    void (isByUser ? this.show(indicator, load) : indicator.complete());
  }

  protected async show(indicator: IonRefresher | IonInfiniteScroll, load: Load): Promise<void> {
    // Whoever loads tells of a failure.
    await load().catch(() => undefined);
    await indicator.complete();
  }
}
