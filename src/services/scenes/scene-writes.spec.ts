import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { Change } from '../../core/records/change';
import type { SmartScene } from '../../core/records/home';
import { SessionFixture } from '../../testing/session-fixture';
import { SceneWrites } from './scene-writes';

const SMARTS = '/api/apptimer/homes/7/smarts';
const scene = {
  smartId: 3,
  homeId: 7,
  smartName: '晚安',
  type: '6',
  openFlg: '0',
  favoriteFlg: '0',
  updateTime: 1,
};
const changed = (changes: object): SmartScene => ({ ...scene, updateTime: 2, ...changes });
const [LOST, STALE] = [undefined, { code: '211', message: '请刷新' }];

describe('SceneWrites', () => {
  let fixture: SessionFixture;
  let writes: SceneWrites;
  let told: Change[];
  const holds = (...smartList: SmartScene[]) =>
    (fixture.answers[`GET ${SMARTS}`] = { code: '200', data: { smartList } });
  const sent = (request: string) => fixture.sent.filter((one) => one.request === request);

  beforeEach(() => {
    fixture = new SessionFixture();
    writes = TestBed.inject(SceneWrites);
    told = [];
    TestBed.inject(EventBus).subscribe('changed', (change) => told.push(change));
  });

  const own = { smartName: '早安', type: '5', iuList: [], plcList: [] };
  const other = changed({ smartId: 4 });
  it.each([
    ['a star', () => writes.star(scene, '1'), LOST, [changed({ favoriteFlg: '1' })]],
    ['a switch', () => writes.switch(scene, '1', undefined), STALE, [changed({ openFlg: 1 })]],
    ['a deletion', () => writes.remove(scene), { code: '201' }, [other]],
    ['an order', () => writes.sort(7, [{ smartId: 4 }, {}, { smartId: 3 }]), LOST, [other, changed({})]],
    ['a new scene', () => writes.add(7, own), LOST, [changed({ ...own, smartId: 5 })]],
    [
      'a recommended one',
      () => writes.add(7, { ...own, type: '1' }),
      { code: '214' },
      [changed({ type: '1' })],
    ],
    [
      'new hours',
      () => writes.update(7, { ...scene, timeRule: '0 00 07 0' }),
      LOST,
      [changed({ timeRule: '0 00 07 0' })],
    ],
  ])('takes %s for done where the home has it so, and tells of it', async (_, write, reply, held) => {
    const address = `${SMARTS}/3`;
    for (const request of [
      `POST ${SMARTS}`,
      `PUT ${address}`,
      `PUT ${address}/openFlg`,
      `DELETE ${address}/6/1`,
    ])
      if (reply) fixture.answers[request] = reply;
    holds(...held);
    expect(await write()).toMatchObject({ isDone: true, held });
    expect(told).toMatchObject([{ kind: 'scene', homeId: 7 }]);
  });

  it('makes no second scene of a name that was taken by the one whose answer was lost', async () => {
    expect(await writes.add(7, own)).toMatchObject({ isDone: false });
    holds(changed({ ...own, smartId: 5 }));
    expect(await writes.add(7, own)).toMatchObject({ isDone: true, scene: { smartId: 5 } });
    expect([sent(`POST ${SMARTS}`).length, told.length]).toEqual([1, 1]);
  });

  it('tells a name that another scene has from its own', async () => {
    fixture.answers[`POST ${SMARTS}`] = { code: '204' };
    holds(changed({ ...own, smartId: 5, iuList: [{ iuId: 'a' }] }));
    expect(await writes.add(7, own)).toMatchObject({ isDone: false, held: undefined });
    expect(told).toEqual([]);
  });

  it('sends the stamp that was read after a change of which nobody knows', async () => {
    await writes.star(scene, '1');
    holds(changed({}));
    await writes.star(scene, '1');
    const stamps = sent(`PUT ${SMARTS}/3/favoriteFlg`).map(({ body }) => (body as SmartScene).updateTime);
    expect(stamps).toEqual([1, 2]);
  });
});
