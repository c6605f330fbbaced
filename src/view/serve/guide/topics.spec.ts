/*
 * Checks the list of topics against what has to agree with it: the page classes, the back key's
 * table and the drawings. The pages are created without real navigation, so the test of the back
 * key calls the Ionic hooks by hand.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../core/event-bus';
import { PageStack } from '../../../core/navigation/page-stack';
import { pages } from '../../../core/pages';
import { BACK_TOPICS } from '../../../services/start-up/back-pages';
import { SessionFixture } from '../../../testing/session-fixture';
import { ILLUSTRATIONS } from '../../../ui/illustrations/illustrations';
import { DemonstrationHomePage, DemonstrationSalePage } from './topic.pages';
import { TOPICS } from './topics';

describe('the topics of the guide', () => {
  beforeEach(() => void new SessionFixture());

  it.each(TOPICS)('$page shows its own topic and is told of the back key', async (topic) => {
    const page = TestBed.createComponent<object>(await pages[topic.page]());
    expect(page.componentInstance).toHaveProperty('topic', topic);
    expect(BACK_TOPICS[topic.page]).toBe('demonstration');
  });

  it('answer the back key only while they show, also when the page below is left late', () => {
    const popTo = vi.spyOn(TestBed.inject(PageStack), 'popTo');
    const below = TestBed.createComponent(DemonstrationHomePage).componentInstance;
    const top = TestBed.createComponent(DemonstrationSalePage);
    top.componentRef.setInput('tip', 'intelligent');
    below.ionViewWillEnter();
    top.componentInstance.ionViewWillEnter();
    // The lower page is left only after the upper one was entered, so for a moment both listen.
    below.ionViewWillLeave();
    TestBed.inject(EventBus).publish('demonstration');
    // A single call shows that the lower page no longer hears the key; its own call would have
    // named DemonstrationPage.
    expect(popTo.mock.calls).toEqual([['AddPage']]);
  });

  it('have 26 pictures and 12 cards that all differ', () => {
    const drawings = TOPICS.flatMap(({ card, pictures }) => [card, ...pictures]).map(
      (name) => ILLUSTRATIONS[name],
    );
    // The set holds drawings, not names, so two names that share a drawing bring the size below
    // 38.
    expect(new Set(drawings).size).toBe(26 + 12);
    expect(Object.values(ILLUSTRATIONS).join()).not.toMatch(/NaN|undefined/);
  });
});
