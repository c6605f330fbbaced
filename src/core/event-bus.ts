import { DestroyRef, Injectable, inject } from '@angular/core';
import type { Handler, Topic, Topics } from './topics';

/** Hands what one part of the app announces to all that asked for it: at once, in the order they asked. */
@Injectable({ providedIn: 'root' })
export class EventBus {
  private readonly handlers = new Map<Topic, Handler<Topic>[]>();

  publish<T extends Topic>(topic: T, ...values: Topics[T]): void {
    const handlers = this.handlers.get(topic) as Handler<T>[] | undefined;
    for (const handler of [...(handlers ?? [])]) handler(...values);
  }

  subscribe<T extends Topic>(topic: T, handler: Handler<T>): void {
    this.handlers.set(topic, [...(this.handlers.get(topic) ?? []), handler as Handler<Topic>]);
  }

  isHeard(topic: Topic): boolean {
    return !!this.handlers.get(topic)?.length;
  }

  /** Without a handler, every handler of the topic goes, other pages' too. */
  unsubscribe<T extends Topic>(topic: T, handler?: Handler<T>): void {
    const others = handler ? (this.handlers.get(topic) ?? []).filter((other) => other !== handler) : [];
    this.handlers.set(topic, others);
  }
}

/** For a service that hears a topic for as long as it lives. Call it while the service is being created. */
export function hear<T extends Topic>(topic: T, handler: Handler<T>): void {
  const events = inject(EventBus);
  events.subscribe(topic, handler);
  inject(DestroyRef).onDestroy(() => events.unsubscribe(topic, handler));
}
