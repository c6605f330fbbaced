/*
 * Steps the retry clock of PushTags by hand and reads the result from the fixture's phone. The
 * scenarios with failures let the first calls fail, move the time to before or after the next
 * attempt, and compare the tags at the end. Between the two moments a sign-in event, a newer list
 * or a leaving user may step in.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import { PushTags } from './push-tags';
import { SessionFixture } from '../../testing/session-fixture';

describe('PushTags', () => {
  let fixture: SessionFixture;
  let pushTags: PushTags;
  beforeEach(() => {
    vi.useFakeTimers();
    fixture = new SessionFixture();
    pushTags = TestBed.inject(PushTags);
  });
  afterEach(() => void vi.useRealTimers());

  // The retry timer is set only after the rejected call has been caught, so the clock must let
  // promises run as it advances.
  const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);
  const home = (homeId: number) => ({ homeId });

  // Attempts fall at minutes 0, 1, 2, 3 and 4: four failures leave the last one to succeed, five
  // use them all up. Home 0 is a real home and gets a tag.
  it.each([
    ['the fifth attempt', 4, ['12', '0']],
    ['no sixth attempt', 5, ['before']],
  ])('%s reaches the push service', async (_, failures, tags) => {
    fixture.phone.tags = ['before'];
    fixture.phone.pushFailures = failures;
    pushTags.follow([home(12), home(0)]);
    await minutes(10);
    expect(fixture.phone.tags).toEqual(tags);
  });

  it.each([
    ['stops asking for the homes', [home(1)], ['before']],
    ['goes on clearing the tags', [], []],
  ])('%s of a user whose session has ended', async (_, homes, tags) => {
    fixture.phone.tags = ['before'];
    fixture.phone.pushFailures = 1;
    pushTags.follow(homes);
    await minutes(0.5);
    // Half a minute in, the first attempt has failed and the second is still waiting.
    TestBed.inject(EventBus).publish('Login');
    await minutes(5);
    expect(fixture.phone.tags).toEqual(tags);
  });

  it('gives up an older list for a newer one, and every list when the user leaves', async () => {
    fixture.phone.pushFailures = 1;
    pushTags.follow([home(1)]);
    await minutes(0.5);
    pushTags.follow([home(2)]);
    await minutes(5);
    expect(fixture.phone.tags).toEqual(['2']);

    fixture.phone.pushFailures = 1;
    pushTags.follow([home(3)]);
    await minutes(0.5);
    pushTags.forgetUser();
    await minutes(5);
    expect(fixture.phone.tags).toEqual([]);
  });

  it('takes no late list of a user who has left, but that of the next one', async () => {
    pushTags.forgetUser();
    pushTags.follow([home(1)]);
    await minutes(1);
    expect(fixture.phone.tags).toEqual([]);
    // Only a new alias lifts the block that forgetUser has set, so it has to come before the list.
    pushTags.setAlias('13700137000');
    pushTags.follow([home(2)]);
    await minutes(1);
    expect(fixture.phone.tags).toEqual(['2']);
  });
});
