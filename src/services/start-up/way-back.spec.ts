/*
 * Checks two ways of leaving a page against a mocked navigation: WayBack, when the back key is
 * pressed, and SessionEnd, when 'DeleteUser' says that a home is lost. showPages has to come first
 * in a test, since it configures the TestBed and starts a new stack and a new list of heard
 * topics. The results are the topics, the calls to the stack and, for a lost home, the selected
 * tab.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { Navigation } from '../../core/navigation/navigation';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { Overlays } from '../../core/overlays/overlays';
import type { Topic } from '../../core/topics';
import { simulate } from '../../platform/simulated/simulate';
import { SimulatedPhone } from '../../platform/simulated/simulated-phone';
import { CommonService } from '../common.service';
import { TAB_PAGES } from './back-pages';
import { SessionEnd } from './session-end';
import { WayBack } from './way-back';

/** A stack with these pages, and what was asked of it. */
function stackOf(...pages: string[]) {
  const has = (name: string) => pages.includes(name);
  // The depth stays as it was given, for pop and popToRoot just record their calls and remove no
  // page.
  return { has, depth: () => pages.length, pop: vi.fn(), popToRoot: vi.fn() };
}

describe('The way back', () => {
  let stack: ReturnType<typeof stackOf>;
  let heard: Topic[];

  function showPages(...pages: string[]): void {
    stack = stackOf(...pages);
    heard = [];
    // A stack that begins with a tab page answers for whichever tab is asked. Otherwise there is
    // none, as on the login pages, and SessionEnd then leaves everything alone.
    const isInShell = TAB_PAGES.includes(pages[0]);
    const navigation = {
      activeStack: () => stack,
      activePage: () => pages.at(-1),
      stackOf: () => (isInShell ? stack : undefined),
      root: stack,
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        simulate(new SimulatedPhone('android')),
        { provide: Navigation, useValue: navigation },
        { provide: Overlays, useValue: { closeTop: () => false, endPage: () => undefined } },
        { provide: CommonService, useValue: { showToast: () => undefined } },
      ],
    });
    // Listening changes the outcome: goBack hands the key to a page's topic only if somebody hears
    // it. Otherwise it publishes 'backEvent' and pops, as the row for RepairPage shows.
    const topics: Topic[] = ['backEvent', 'room', 'demonstration', 'BindNbPageEventBack', 'UpdateDevicePage'];
    for (const topic of topics) TestBed.inject(EventBus).subscribe(topic, () => heard.push(topic));
  }

  // Nobody hears the topic of the repair page here.
  it.each([
    { page: 'ControlPage', topics: ['backEvent'], pops: 1 },
    { page: 'BlueAdjustPage', topics: ['backEvent'], pops: 1 },
    { page: 'RoomPage', topics: ['room'], pops: 0 },
    { page: 'DemonstrationAirPage', topics: ['demonstration'], pops: 0 },
    { page: 'BindNbPage', topics: ['BindNbPageEventBack'], pops: 0 },
    { page: 'RepairPage', topics: ['backEvent'], pops: 1 },
    { page: 'MyPage', topics: ['backEvent'], pops: 0 },
  ])('by the key on $page', async ({ page, topics, pops }) => {
    showPages('DevicePage', page);
    // On MyPage this is a first press, which asks for a second one by a toast; hence no pop there.
    await TestBed.inject(WayBack).goBack();
    expect(heard).toEqual(topics);
    expect(stack.pop).toHaveBeenCalledTimes(pops);
  });

  // A tab at its root stays selected and the dashboard is told to update. With RoomPage on top the
  // depth is 2, so the home tab is selected and the stack popped, and no topic is published
  // because entering the dashboard does the same.
  it.each([
    { pages: ['DevicePage'], topics: ['UpdateDevicePage'], tab: TABS.mine, pops: 0 },
    { pages: ['DevicePage', 'RoomPage'], topics: [], tab: TABS.home, pops: 1 },
    { pages: ['IntelligentPage'], topics: ['UpdateDevicePage'], tab: TABS.mine, pops: 0 },
    { pages: ['LoginPage', 'RegisterPage'], topics: [], tab: TABS.mine, pops: 0 },
  ])('out of a lost home, from $pages', ({ pages, topics, tab, pops }) => {
    showPages(...pages);
    // Starting from another tab than home makes the switch in the second row visible.
    TestBed.inject(Tabs).select(TABS.mine);
    TestBed.inject(SessionEnd).listen();
    TestBed.inject(EventBus).publish('DeleteUser');
    expect(heard).toEqual(topics);
    expect(TestBed.inject(Tabs).selected()).toBe(tab);
    expect(stack.popToRoot).toHaveBeenCalledTimes(pops);
  });
});
