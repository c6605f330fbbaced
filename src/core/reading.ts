import { signal } from '@angular/core';
import { Questions } from './questions';

/**
 * What a page reads from a service. Until it has come nothing is known of it, which is not the same as "there is none".
 *
 *     protected readonly orders = new Reading(() => this.service.orders());
 *
 *     @if (orders.value(); as list) { … } @else if (orders.hasFailed()) { <app-not-loaded [again]="orders.load" /> }
 */
export class Reading<T> {
  readonly value = signal<T | undefined>(undefined);
  /** It was refused or lost, and nothing older is there to be shown. */
  readonly hasFailed = signal(false);
  private readonly questions = new Questions();

  /** `ask` brings nothing back, or rejects, when it could not be read. */
  constructor(private readonly ask: () => Promise<T | undefined>) {}

  /** Asks, or asks again. What was read before stays until something newer comes. */
  readonly load = async (): Promise<void> => {
    const isNewest = this.questions.ask();
    const value = await this.ask().catch(() => undefined);
    if (value !== undefined && isNewest()) this.value.set(value);
    this.hasFailed.set(this.value() === undefined);
  };
}
