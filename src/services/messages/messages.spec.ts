import { TestBed } from '@angular/core/testing';
import type { MessageRecord } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { SessionFixture, loginResult } from '../../testing/session-fixture';
import { StorageService } from '../storage.service';
import { ageOf } from './message-age';
import { MessageStore } from './message-store';

describe('MessageStore', () => {
  const record = (date: number, phoneNo = '13800138000'): MessageRecord => ({
    phoneNo,
    msgType: '6',
    msgGroup: '2',
    title: 'a',
    msg: 'a',
    date,
    status: 0,
  });
  const [own, foreign, older] = [record(2), record(2, '13900139000'), record(1)];
  let app: SessionFixture;
  let store: MessageStore;

  beforeEach(() => {
    app = new SessionFixture();
    TestBed.inject(StorageService).set('logininfo', loginResult);
    TestBed.inject(StorageService).set('message', [own, foreign, older]);
    store = TestBed.inject(MessageStore);
  });
  afterEach(() => void (StaticVariable.isShowModel = false));

  it('finds a message again after another has arrived, and changes nothing for one that is gone', async () => {
    const [first, second] = await store.list();
    store.add(record(3));
    store.markRead(second);
    store.remove(first);
    store.remove(first);
    expect(app.stored('message')).toEqual([record(3), foreign, { ...older, status: 1 }]);
    expect(await store.countUnread()).toBe(1);
  });

  it('leaves the messages of other accounts when it clears', () => {
    store.clear();
    expect(app.stored('message')).toEqual([foreign]);
  });

  it('shows samples in the demonstration, and keeps what is stored', async () => {
    StaticVariable.isShowModel = true;
    app.answers['POST assets/data/message.json'] = { code: '200', data: { information: [own] } };
    const [sample, ...others] = await store.list();
    store.remove(sample);
    store.clear();
    expect([others, app.stored('message')]).toEqual([[], [own, foreign, older]]);
  });
});

describe('The age of a message', () => {
  const now = new Date(2019, 3, 11, 15, 7, 21).getTime();
  it.each([
    [-5, /^IMMDETAILY$/],
    [59.9, /^IMMDETAILY$/],
    [89, /^1MIN_AGO$/],
    [90, /^2MIN_AGO$/],
    [3570, /^60MIN_AGO$/],
    [3600, /^1HOUR_AGO$/],
    [84_600, /^24HOUR_AGO$/],
    [86_400, /^[^/]*2019[^/]* 15:07:21$/],
  ])('of %d seconds', (seconds, text) => {
    expect(ageOf(String(now - seconds * 1000), now, (key) => key.replace('MESSAGE.', ''))).toMatch(text);
  });
});
