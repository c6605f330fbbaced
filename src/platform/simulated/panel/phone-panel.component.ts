import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { StaticVariable, milliseconds } from '../../../core/static-variable';
import { type ShownNotification, SimulatedPhone } from '../simulated-phone';
import { PLACES, PUSH_SAMPLES, SWITCHES } from './choices';

/** Lets a person do to the simulated phone what a test does through `window.phone`. */
@Component({
  selector: 'app-phone-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './phone-panel.component.html',
  styleUrl: './phone-panel.component.scss',
  // The app takes the Enter key for its own forms.
  host: { lang: 'en', '(keydown)': '$event.stopPropagation()', '(keyup)': '$event.stopPropagation()' },
})
export class PhonePanelComponent {
  protected readonly phone = inject(SimulatedPhone);
  protected readonly switches = SWITCHES;
  protected readonly places = Object.keys(PLACES);
  protected readonly pushSamples = PUSH_SAMPLES;
  protected readonly allowances = ['Always', 'WhenInUse', 'Denied', 'NotDetermined'];

  /** In a wide window it is always there. */
  protected readonly isUnfolded = signal(false);
  protected readonly isInBackground = signal(false);
  /** How long the leave-home reminder takes to be sure, while the phone leaves. */
  protected readonly minutesToLeave = signal(0);
  protected readonly notifications = signal<ShownNotification[]>([]);

  constructor() {
    this.phone.events.notified
      .pipe(takeUntilDestroyed())
      .subscribe((notification) => this.notifications.update((shown) => [notification, ...shown]));
  }

  protected showCode(code: string): void {
    this.phone.showCode(code.trim());
    this.isUnfolded.set(false);
  }

  protected push(index: number): void {
    const { currentHomeId: homeId } = StaticVariable;
    this.phone.receiveMessage({ ...PUSH_SAMPLES[index].message, homeId });
    this.isUnfolded.set(false);
  }

  protected goTo(place: string): void {
    this.phone.positions = PLACES[place]();
    // It looks two minutes after it was switched on, and three times more.
    const minutes = 2 + (3 * milliseconds(StaticVariable.leaveModeRefTime, 300)) / 60_000;
    this.minutesToLeave.set(place === 'Leaving home' ? Math.ceil(minutes) : 0);
  }

  protected openReminder(): void {
    void this.phone.open('TranslateListPage');
    this.isUnfolded.set(false);
  }

  protected allowLocation(allowance: string): void {
    this.phone.location = allowance as SimulatedPhone['location'];
  }

  protected changeGround(): void {
    if (this.isInBackground()) this.phone.resume();
    else this.phone.pause();
    this.isInBackground.update((is) => !is);
  }

  protected pressBack(): void {
    this.phone.pressBack();
    this.isUnfolded.set(false);
  }

  protected act(notification: ShownNotification): void {
    notification.close();
    this.dismiss(notification);
  }

  protected dismiss(notification: ShownNotification): void {
    this.notifications.update((shown) => shown.filter((one) => one !== notification));
  }
}
