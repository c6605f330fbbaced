/*
 * Sends messages and notifications through the fixture's phone and checks what PushMessages leaves
 * behind: the texts under 'message', the dialogs and the topics heard. Each test starts with a
 * stored sign-in, English as the language and a name for home 12. Handling goes on after the
 * phone's call has returned, so the tests await settle() before they look.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { MessageRecord } from '../../core/records/session';
import type { Topic } from '../../core/topics';
import { SessionFixture, loginResult, settle } from '../../testing/session-fixture';
import { PushMessages } from './push-messages';

describe('Push messages', () => {
  const TOPICS: Topic[] = ['familyAddressChanged', 'nbresearch', 'nbrelieve', 'nbUpdateTime'];
  // AA occurs twice in the English text, and just the first gives way to the stored name: 'AA and
  // AA' becomes 'HomeA and AA'.
  const about = { msg: 'AA有变化', msgEn: 'AA and AA', homeId: '12' };
  const english = 'HomeA and AA';
  let app: SessionFixture;
  let heard: Topic[];
  const kept = () => ((app.stored('message') ?? []) as MessageRecord[]).map(({ msg }) => msg);
  const store = (key: string, value: unknown) => localStorage.setItem(key, JSON.stringify(value));

  beforeEach(() => {
    app = new SessionFixture();
    store('userLogin', { mobileNum: '13800138000' });
    store('logininfo', loginResult);
    store('translate', 'en_US');
    store('12', 'HomeA');
    heard = [];
    for (const topic of TOPICS) TestBed.inject(EventBus).subscribe(topic, () => heard.push(topic));
    TestBed.inject(PushMessages).listen();
  });

  it('takes no other stored value for the name of a home', async () => {
    // The name is looked up in storage by the id that the message brings, so an id of 'token' must
    // not put 'secret' into the text.
    store('token', 'secret');
    app.phone.receiveMessage({ ...about, msgType: '6', homeId: 'token' });
    await settle();
    expect(kept()).toEqual([about.msgEn]);
  });

  // Type 7 alerts with the Chinese text although the English one is kept, and 88 is dropped before
  // its text is even made.
  it.each([
    { msgType: '4', keeps: [english], alerts: [english], topics: ['familyAddressChanged'] },
    { msgType: '5', keeps: [english], alerts: [english], topics: ['nbresearch'] },
    { msgType: '7', keeps: [english], alerts: [about.msg], topics: [] },
    { msgType: '9', keeps: [], alerts: [], topics: [] },
    { msgType: '15', keeps: [english], alerts: [], topics: [] },
    { msgType: '18', keeps: [english], alerts: [english], topics: ['nbrelieve'] },
    { msgType: '19', keeps: [english], alerts: [english], topics: ['nbUpdateTime'] },
    { msgType: '88', keeps: [], alerts: [], topics: [] },
  ])('of type $msgType', async ({ msgType, keeps, alerts, topics }) => {
    app.phone.receiveMessage({ ...about, msgType });
    await settle();
    expect([kept(), app.dialogs.map(({ message }) => message), heard]).toEqual([keeps, alerts, topics]);
    expect(app.sent).toEqual([]);
  });

  it('move the home that they name, and no other', async () => {
    // The list holds the id as a number, the message as the text '12'; the two must still match.
    store('homeList', [{ homeId: 11 }, { homeId: 12, positionLat: 1 }]);
    app.phone.receiveMessage({ ...about, msgType: '4', positionLat: 30 });
    await settle();
    expect(app.stored('homeList')).toEqual([{ homeId: 11 }, { homeId: 12, positionLat: 30 }]);
  });

  it('keep one kind of notification, in the language of the phone where that is wished', async () => {
    store('translate', 'auto');
    app.phone.preferredLanguage = 'zh-Hans-CN';
    // Type 6 is dropped. Type 77 keeps its AA, because notifications do not pass through
    // withHomeName.
    for (const msgType of ['6', '77']) app.phone.receiveNotification({ ...about, msgType });
    await settle();
    expect([kept(), app.dialogs]).toEqual([[about.msg], []]);
  });
});
