/** The four moments of a page's life that `ion-nav` tells it of. */
export type LifeEvent = 'ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave';

const LIFE_EVENTS: LifeEvent[] = [
  'ionViewWillEnter',
  'ionViewDidEnter',
  'ionViewWillLeave',
  'ionViewDidLeave',
];

const lastHeard = new WeakMap<EventTarget, LifeEvent>();

if (typeof document !== 'undefined') {
  for (const life of LIFE_EVENTS) {
    // The events do not bubble, but they pass the document on their way down.
    document.addEventListener(life, ({ target }) => target && lastHeard.set(target, life), { capture: true });
  }
}

const comesAfter: Record<LifeEvent, LifeEvent[]> = {
  ionViewWillEnter: ['ionViewWillLeave', 'ionViewDidLeave'],
  ionViewDidEnter: ['ionViewWillEnter', 'ionViewWillLeave', 'ionViewDidLeave'],
  ionViewWillLeave: ['ionViewWillEnter', 'ionViewDidEnter'],
  ionViewDidLeave: ['ionViewWillLeave', 'ionViewDidEnter', 'ionViewWillEnter'],
};

/**
 * Tells a page what happens to the page that holds its stack. A page that has already heard it from its own
 * stack (because it was opened in the same moment) does not hear it twice.
 */
export function tellPage(page: Element | undefined, life: LifeEvent): void {
  const last = page && lastHeard.get(page);
  if (last && comesAfter[life].includes(last)) page.dispatchEvent(new CustomEvent(life));
}

/** Whether the page shows, or is about to. */
export function isEntered(page: Element): boolean {
  const last = lastHeard.get(page);
  return last === 'ionViewWillEnter' || last === 'ionViewDidEnter';
}
