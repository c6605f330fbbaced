/*
 * Runs the scene editor against a fixture that answers requests from a table and records what was
 * sent, toasted and opened. Each test opens the page, presses or types, and swaps entries of the
 * answer table on the way to play a server whose state has moved on. The expectations then compare
 * the recorded PUT bodies, the toasts, the open pages and the number of unit cards.
 */
import { StaticVariable } from '../../../core/static-variable';
import { ok } from '../../../testing/binding-fixture';
import { openPage } from '../../../testing/open-page';
import { SessionFixture } from '../../../testing/session-fixture';
import '../../../ui/picture/common-pictures';
import { SceneDetailPage } from './scene-detail.page';

const SCENE = '/api/apptimer/homes/7/smarts/3';
const CURVE = 'PUT /api/apptimer/homes/7/sleepcurve/5';
const STALE = { code: '211', message: '请刷新' };
const unit = (iuId: string) => ({ tiroCode: 'T', iuId, systemNo: '00', iuNo: iuId, ctrlJson: { onoff: 1 } });
const smartScene = { smartId: 3, homeId: 7, smartName: 'old', type: '5', openFlg: '0', favoriteFlg: '0' };
const stored = { ...smartScene, updateTime: 1, iuList: [unit('A')], plcList: [] };

describe('the scene editor', () => {
  let fixture: SessionFixture;
  const bodies = (request: string) =>
    fixture.sent.filter((one) => one.request === request).map(({ body }) => body);
  const cards = (element: HTMLElement) => element.querySelectorAll('app-unit-card').length;

  beforeEach(() => {
    fixture = new SessionFixture();
    StaticVariable.currentHomeId = 7;
    fixture.answers[`GET ${SCENE}`] = ok(stored);
  });

  it('opens nothing that changes a scene before that is there', async () => {
    // The promise executor runs at once and puts its resolve function here, so the test decides
    // when the scene arrives. Until then the page is open with its GET pending.
    let arrive = (_scene: ReturnType<typeof ok>): void => undefined;
    fixture.answers[`GET ${SCENE}`] = new Promise((resolve) => (arrive = resolve));
    const { element, press } = await openPage(SceneDetailPage, { smartScene });
    expect(element.querySelectorAll('main input, main button, .footer button')).toHaveLength(0);
    arrive(ok(stored));
    await press('FINISH');
    expect(cards(element)).toBe(1);
  });

  it('tells that somebody else was faster, and keeps what was typed beside what they changed', async () => {
    const page = await openPage(SceneDetailPage, { smartScene });
    await page.type('SCENE.SET_NAME', 'new');
    // The page has loaded updateTime 1 by now, so this answer is met only by the read that follows
    // the refused save.
    fixture.answers[`GET ${SCENE}`] = ok({ ...stored, updateTime: 2, iuList: [unit('A'), unit('B')] });
    fixture.answers[`PUT ${SCENE}`] = STALE;
    await page.press('FINISH');
    expect([fixture.toasts, cards(page.element)]).toEqual([['请刷新'], 2]);
    fixture.answers[`PUT ${SCENE}`] = ok();
    await page.press('FINISH');
    // The first body carries the state as loaded, the second the updateTime and the unit that came
    // with the new read. The typed name is in both.
    expect(bodies(`PUT ${SCENE}`)).toMatchObject([
      { smartName: 'new', updateTime: 1, iuList: [{ iuId: 'A' }] },
      { smartName: 'new', updateTime: 2, iuList: [{ iuId: 'A' }, { iuId: 'B' }] },
    ]);
    expect(fixture.pages).toEqual([]);
  });

  it('closes when the answer to a save was lost, but the scene is as it was saved', async () => {
    const page = await openPage(SceneDetailPage, { smartScene });
    await page.type('SCENE.SET_NAME', 'new');
    // No answer is set for the PUT. The scene read afterwards has other ctrlJson than the one
    // first loaded, and must still count as saved, without a second PUT.
    const iuList = [{ ...unit('A'), ctrlJson: { tempUp: 0, tempDown: 0 } }];
    fixture.answers[`GET ${SCENE}`] = ok({ ...stored, smartName: 'new', updateTime: 2, iuList });
    await page.press('FINISH');
    expect([fixture.pages, bodies(`PUT ${SCENE}`).length]).toEqual([[], 1]);
  });

  it('shows a sleep curve as it is, although the list still has it as it was before its last save', async () => {
    const pillow = { deviceMac: 'M', deviceType: '1' };
    const curve = (curveName: string, updateTime: number, ...iuIds: string[]) => ({
      ...{ curveId: 5, curveName, updateTime, sbrList: [pillow], plcList: [] },
      iuList: iuIds.map((iuId) => ({ ...unit(iuId), ctrlPhase: 4 })),
    });
    // Only the list knows the name of a pillow that has just been added.
    const listed = { ...curve('old', 1, 'A'), sbrList: [{ ...pillow, deviceName: '枕' }] };
    // The service has the curve with updateTime 2 and two units, while the list hands over
    // updateTime 1 and one unit.
    fixture.answers[`GET ${SCENE}`] = ok({ ...stored, type: 'F', curveList: [curve('new', 2, 'A', 'B')] });
    fixture.answers[CURVE] = ok();
    const night = { ...smartScene, type: 'F' };
    const page = await openPage(SceneDetailPage, { smartScene: night, curve: listed });
    expect([page.element.querySelector('input')!.value, cards(page.element)]).toEqual(['new', 2]);
    expect(page.element.querySelector('.form-row .value')!.textContent).toContain('枕');
    await page.press('FINISH');
    // The body must carry the updateTime of the curve that was read, 2, and not the 1 of the list.
    expect(bodies(CURVE)).toMatchObject([{ curveDetail: { curveName: 'new', updateTime: 2 } }]);
  });
});
