/** The four moments of a page's life that `ion-nav` tells it of. */
export type LifeEvent = 'ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave';

export const LIFE_EVENTS: LifeEvent[] = [
  'ionViewWillEnter',
  'ionViewDidEnter',
  'ionViewWillLeave',
  'ionViewDidLeave',
];

const comesAfter: Record<LifeEvent, (LifeEvent | undefined)[]> = {
  ionViewWillEnter: [undefined, 'ionViewWillLeave', 'ionViewDidLeave'],
  ionViewDidEnter: [undefined, 'ionViewWillEnter', 'ionViewWillLeave', 'ionViewDidLeave'],
  ionViewWillLeave: ['ionViewWillEnter', 'ionViewDidEnter'],
  ionViewDidLeave: ['ionViewWillLeave', 'ionViewDidEnter', 'ionViewWillEnter'],
};

const lastHeard = new WeakMap<EventTarget, LifeEvent>();
const cameAt = new WeakMap<Element, number>();

/** When the page, or what lies over the pages, last came into sight, in the time of events. */
export const timeOfComing = (page: Element | null) => (page && cameAt.get(page)) ?? -Infinity;

/** The two pages that a finger moves. Until it lets go, nobody knows whether one of them is left. */
interface Swipe {
  leaving: Element;
  entering: Element;
}
const swipes = new WeakMap<EventTarget, Swipe>();

/** The page under the finger hears `swipestart`, and `swipecancel` when it stays after all. */
export function beginSwipe(swipe: Swipe): void {
  for (const page of [swipe.leaving, swipe.entering]) swipes.set(page, swipe);
  swipe.leaving.dispatchEvent(new CustomEvent('swipestart'));
}

function endSwipe({ leaving, entering }: Swipe): void {
  for (const page of [leaving, entering]) swipes.delete(page);
}

/**
 * A page hears of its life from its own stack and from the pages that hold this stack. Each moment reaches it once:
 * the events do not bubble, but they pass the document on their way down.
 */
function pass(event: Event): void {
  const page = event.target!;
  const life = event.type as LifeEvent;
  const swipe = swipes.get(page);
  if (swipe) {
    if (life === 'ionViewWillEnter' || life === 'ionViewWillLeave') return event.stopImmediatePropagation();
    endSwipe(swipe);
    tellPage(swipe.leaving, 'ionViewWillLeave');
    tellPage(swipe.entering, 'ionViewWillEnter');
  }
  if (!comesAfter[life].includes(lastHeard.get(page))) return event.stopImmediatePropagation();
  lastHeard.set(page, life);
  if (life === 'ionViewWillEnter') cameAt.set(page as Element, event.timeStamp);
}

if (typeof document !== 'undefined') {
  for (const life of LIFE_EVENTS) document.addEventListener(life, pass, { capture: true });
}

/** Tells a page what happens to the page that holds its stack. One that has not entered yet hears it from its own. */
export function tellPage(page: Element | undefined, life: LifeEvent): void {
  if (page && lastHeard.has(page)) page.dispatchEvent(new CustomEvent(life));
}

/** Makes up for what a page has missed. */
export function settlePage(page: Element, shows: boolean): void {
  const swipe = swipes.get(page);
  if (swipe) {
    endSwipe(swipe);
    swipe.leaving.dispatchEvent(new CustomEvent('swipecancel'));
  }
  tellPage(page, shows ? 'ionViewWillEnter' : 'ionViewWillLeave');
  tellPage(page, shows ? 'ionViewDidEnter' : 'ionViewDidLeave');
}
