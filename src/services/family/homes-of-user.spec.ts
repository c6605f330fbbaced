/*
 * Runs creating, joining and leaving a home against a faked service whose answers get lost, come
 * late or refuse. A request without an entry in `app.answers` stands for a lost answer, so what
 * the home list says must then decide the outcome. The tests compare the returned value with the
 * change events, toasts and requests that the fixture recorded.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { Change } from '../../core/records/change';
import { StaticVariable } from '../../core/static-variable';
import { SessionFixture, loginResult, settle } from '../../testing/session-fixture';
import { HomeExit } from './detail/home-exit';
import { HomeList } from './home-list';
import { NewHomes } from './new-homes';

const LIST = 'GET /api/apphome/users/5/homes';
const CREATE = 'POST /api/apphome/homes';
const [first, second] = [
  { homeId: 12, homeName: '甲' },
  { homeId: 13, homeName: '乙' },
];
const list = (...homeList: object[]) => ({ code: '200', data: { homeList } });
const invitation = { token: 't', homeName: '乙', brand: '1' };

let app: SessionFixture;
let told: Change[];
beforeEach(() => {
  app = new SessionFixture();
  localStorage.setItem('logininfo', JSON.stringify(loginResult));
  // The phone starts out knowing home 12 alone, which makes 13 recognisable as the new one when a
  // list names both.
  localStorage.setItem('homeList', JSON.stringify([first]));
  StaticVariable.currentHomeId = 12;
  told = [];
  TestBed.inject(EventBus).subscribe('changed', (change) => told.push(change));
});

it.each<[string, object[], () => Promise<unknown>, unknown]>([
  ['a new home', [first, second], () => TestBed.inject(NewHomes).create('乙', {}), 13],
  ['a home that was joined', [first, second], () => TestBed.inject(NewHomes).join(13, invitation), true],
  ['a home that was left', [], () => TestBed.inject(HomeExit).familyOut(12, 5), 'dashboard'],
])('%s is found in the list when its answer was lost', async (_, homes, change, outcome) => {
  // Only the list is answered; the change itself gets no reply.
  app.answers[LIST] = list(...homes);
  expect(await change()).toBe(outcome);
  // Exactly one event has to come, for home 12 after leaving and for 13 otherwise.
  expect(told).toMatchObject([{ kind: 'home', id: outcome === 'dashboard' ? 12 : 13 }]);
});

it('a home is created once, however many answers are lost, and none is taken for another of its name', async () => {
  const newHomes = TestBed.inject(NewHomes);
  // Neither the request nor the list is answered, so the outcome stays open. The next try finds 13
  // in the list and must not send a second request.
  expect(await newHomes.create('乙', {})).toBeUndefined();
  app.answers[LIST] = list(first, second);
  expect(await newHomes.create('乙', {})).toBe(13);
  expect(app.sent.filter(({ request }) => request === CREATE)).toHaveLength(1);

  // Home 12 already bears this name, yet a refusal must not be mistaken for success by returning
  // 12.
  app.answers[CREATE] = { code: '203', message: '家庭名称重复' };
  expect([await newHomes.create('甲', {}), app.toasts]).toEqual([undefined, ['家庭名称重复']]);
});

it('a home whose answer is still to come is told as made once, whatever the form says by then', async () => {
  const newHomes = TestBed.inject(NewHomes);
  // Both calls share this one wish. The second therefore yields 13 although it asks for another
  // name, and the late answer to the first adds no second event.
  const wanted = newHomes.want();
  let answerLate!: () => void;
  app.answers[CREATE] = new Promise((resolve) => {
    answerLate = () => resolve({ code: '200', data: { homeId: 13 } });
  });
  const late = newHomes.create('乙', {}, wanted);
  app.answers[LIST] = list(first, second);
  expect(await newHomes.create('丙', {}, wanted)).toBe(13);
  answerLate();
  expect([await late, told.length]).toEqual([13, 1]);
  expect(app.sent.filter(({ request }) => request === CREATE)).toHaveLength(1);
});

it('a home that was joined without an answer is joined with the next try, and a member is refused', async () => {
  const newHomes = TestBed.inject(NewHomes);
  expect(await newHomes.join(13, invitation)).toBe(false);
  app.answers[LIST] = list(first, second);
  await TestBed.inject(HomeList).getFamilyList();
  app.answers['GET /api/apphome/homes/join/13'] = { code: '207', message: '您已是该家庭的成员' };
  // The first '207' settles the join left open above and counts as success without a toast. With
  // nothing open any more, the same code is a plain refusal.
  expect([await newHomes.join(13, invitation), app.toasts]).toEqual([true, []]);
  expect([await newHomes.join(13, invitation), app.toasts]).toEqual([false, ['您已是该家庭的成员']]);
});

it('a home that was left does not come back with an older list', async () => {
  let answerLate!: () => void;
  app.answers[LIST] = new Promise((resolve) => (answerLate = () => resolve(list(first, second))));
  const late = TestBed.inject(HomeList).getFamilyList();
  // Lets the first request go out with the held answer before the list entry is replaced.
  await settle();
  app.answers[LIST] = list(second);
  app.answers['DELETE /api/apphome/homes/12/users/5'] = { code: '200' };
  await TestBed.inject(HomeExit).familyOut(12, 5);
  answerLate();
  // The change has outdated the earlier question, so its late list is dropped and the stored one,
  // without home 12, is returned.
  expect([await late, app.stored('homeList')]).toMatchObject([[second], [second]]);
});
