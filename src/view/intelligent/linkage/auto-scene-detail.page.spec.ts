import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../core/event-bus';
import type { LinkageUnit } from '../../../core/records/linkage';
import { StaticVariable } from '../../../core/static-variable';
import { ok } from '../../../testing/binding-fixture';
import { openPage } from '../../../testing/open-page';
import { SessionFixture, settle } from '../../../testing/session-fixture';
import '../../../ui/picture/common-pictures';
import { AutoSceneDetailPage } from './auto-scene-detail.page';

const HOME = 'GET /api/apphome/homes/7';
const SMARTS = '/api/apptimer/homes/7/smarts';
const units = ['A', 'B', 'C'].map((iuId) => ({ iuId, iuName: iuId, modbus21: '11111000' }) as LinkageUnit);
const home = ok({ homeDetail: { deviceList: [{ type: '1', iuList: units }] } });
const conditions = (value: number) => ({ conditions: [{ field: 'qp_temp', value }] });
const scene = {
  ...{ smartId: 3, homeId: 7, smartName: '夏', type: 'G', boxCode: 'M', openFlg: '0', favoriteFlg: '0' },
  ...{
    effectFrom: 0,
    effectTo: 3600,
    updateTime: 1,
    iuList: [{ iuId: 'A', ctrlJson: { onoff: 1, temp: 26 } }],
  },
  boxSceneJson: { condBegin: conditions(28), condEnd: conditions(25), endBehaviour: 'OFF' },
};

it('a linkage scene that is read again keeps what is set meanwhile, and gets the rest', async () => {
  const fixture = new SessionFixture();
  StaticVariable.currentHomeId = 7;
  fixture.answers[HOME] = home;
  const page = await openPage(AutoSceneDetailPage, { smartScene: scene });
  const theirs = { ...scene.boxSceneJson, condEnd: conditions(22) };
  fixture.answers[`PUT ${SMARTS}/3`] = { code: '211', message: '请刷新' };
  fixture.answers[`GET ${SMARTS}`] = ok({ smartList: [{ ...scene, updateTime: 2, boxSceneJson: theirs }] });
  let arrive!: () => void;
  fixture.answers[HOME] = new Promise((resolve) => (arrive = () => resolve(home)));
  await page.press('FINISH');
  const selectIuList = units.slice(0, 2);
  TestBed.inject(EventBus).publish('selectIuListBoxScene', { smartId: 3, selectIuList });
  arrive();
  await settle();
  fixture.answers[`PUT ${SMARTS}/3`] = ok();
  await page.press('FINISH');
  expect(fixture.sent.at(-1)).toMatchObject({
    request: `PUT ${SMARTS}/3`,
    body: {
      updateTime: 2,
      iuList: [{ iuId: 'A' }, { iuId: 'B' }],
      boxSceneJson: { condBegin: conditions(28), condEnd: conditions(22) },
    },
  });
});

const hours = (from: number, to: number) => ({ effectFrom: from * 3600, effectTo: to * 3600 });
const ALL_DAY = { effectFrom: 0, effectTo: 86_340 };
const tickOf = (element: HTMLElement) => element.querySelector<HTMLInputElement>('input[type=checkbox]')!;

it.each([
  ['hours', ALL_DAY, undefined, hours(8, 20), [false, '08:00-20:00']],
  ['the whole day', hours(8, 20), undefined, ALL_DAY, [true, '00:00-23:59']],
  [
    'the whole day, but not over hours that are set here',
    hours(8, 20),
    () => TestBed.inject(EventBus).publish('effectiveTime', { sTime: '10:00', eTime: '12:00' }),
    ALL_DAY,
    [false, '10:00-12:00'],
  ],
  [
    'another name, but no tick that was taken away here',
    ALL_DAY,
    (element: HTMLElement) => tickOf(element).click(),
    { smartName: '暑' },
    [false, '00:00-23:59'],
  ],
])('a linkage scene takes over %s from another member', async (_, stored, edit, theirs, shown) => {
  const fixture = new SessionFixture();
  StaticVariable.currentHomeId = 7;
  fixture.answers[HOME] = home;
  const { element, press } = await openPage(AutoSceneDetailPage, { smartScene: { ...scene, ...stored } });
  edit?.(element);
  fixture.answers[`PUT ${SMARTS}/3`] = { code: '211', message: '请刷新' };
  const held = { ...scene, ...stored, ...theirs, updateTime: 2 };
  fixture.answers[`GET ${SMARTS}`] = ok({ smartList: [held] });
  await press('FINISH');
  expect([tickOf(element).checked, element.querySelector('.figure')?.textContent]).toEqual(shown);
});
