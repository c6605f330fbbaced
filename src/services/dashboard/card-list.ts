import { type Signal, type WritableSignal, computed, signal, untracked } from '@angular/core';
import { type DeviceCard, cardKey } from '../home/device-card';

/** The cards of one kind, to be read as plain records. */
export type CardList<C extends DeviceCard> = Signal<readonly C[]> & {
  /**
   * The same cards, each by itself: this changes only when cards come, go or are loaded anew, so that a new state of
   * one device among many concerns nobody but those who show it.
   */
  readonly entries: Signal<readonly Signal<C>[]>;
  set(cards: readonly C[]): void;
  /** Puts new cards in place of those that changed. All others stay the same objects. */
  renew(change: (card: C) => C): void;
};

export function cardList<C extends DeviceCard>(): CardList<C> {
  const entries = signal<readonly WritableSignal<C>[]>([]);
  const put = (entry: WritableSignal<C>, card: C) => {
    if (!hasSameValues(untracked(entry), card)) entry.set(card);
  };
  return Object.assign(
    computed(() => entries().map((card) => card())),
    {
      entries,
      set(cards: readonly C[]) {
        const known = new Map(untracked(entries).map((entry) => [cardKey(untracked(entry)), entry]));
        const next = cards.map((card) => {
          const entry = known.get(cardKey(card));
          if (entry) put(entry, card);
          return entry ?? signal(card);
        });
        entries.set(next);
      },
      renew(change: (card: C) => C) {
        for (const entry of untracked(entries)) put(entry, change(untracked(entry)));
      },
    },
  );
}

function hasSameValues<C extends object>(one: C, other: C): boolean {
  if (one === other) return true;
  const fields = Object.keys({ ...one, ...other }) as (keyof C)[];
  return fields.every((field) => one[field] === other[field]);
}
