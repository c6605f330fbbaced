/*
 * Plays the events of a swipe back on two bare elements and compares what their listeners hear.
 * The elements must be in the document, because the filter in `page-life` listens there while
 * events are on their way down.
 */
import { LIFE_EVENTS, beginSwipe, settlePage } from './page-life';

/** Two pages of which a finger swipes the upper one, and what they have heard of it. */
function swipe() {
  const heard: string[] = [];
  const page = (name: string) => {
    const element = document.body.appendChild(document.createElement('div'));
    for (const type of [...LIFE_EVENTS, 'swipestart', 'swipecancel'])
      element.addEventListener(type, () => heard.push(`${name} ${type}`));
    return element;
  };
  const [lower, upper] = [page('lower'), page('upper')];
  const tell = (element: Element, life: string) => element.dispatchEvent(new CustomEvent(life));
  // Nothing was heard by this page yet, so settling it tells it nothing.
  settlePage(lower, false);
  for (const life of ['ionViewWillEnter', 'ionViewDidEnter']) tell(upper, life);
  // Now the lower page has left and the upper one has entered, as before any swipe back.
  for (const life of ['ionViewWillEnter', 'ionViewDidEnter', 'ionViewWillLeave', 'ionViewDidLeave'])
    tell(lower, life);
  heard.length = 0;
  beginSwipe({ leaving: upper, entering: lower });
  // Both of these are held back while the swipe is undecided.
  tell(upper, 'ionViewWillLeave');
  tell(lower, 'ionViewWillEnter');
  return { lower, upper, tell, heard };
}

it('tells nobody of a swipe that was given up half-way', () => {
  const { lower, upper, heard } = swipe();
  // The first call ends the swipe for both pages. The moments it then sends do not follow from
  // what each page heard last, so they are stopped.
  settlePage(lower, false);
  settlePage(upper, true);
  expect(heard).toEqual(['upper swipestart', 'upper swipecancel']);
});

it('tells of a swipe once the page is really left', () => {
  const { lower, upper, tell, heard } = swipe();
  // The first "did" event settles the swipe: the two withheld "will" events are made up for before
  // it goes on.
  tell(lower, 'ionViewDidEnter');
  tell(upper, 'ionViewDidLeave');
  expect(heard).toEqual([
    'upper swipestart',
    'upper ionViewWillLeave',
    'lower ionViewWillEnter',
    'lower ionViewDidEnter',
    'upper ionViewDidLeave',
  ]);
});
