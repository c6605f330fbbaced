/*
 * Runs the list together with running and changing scenes against a faked service whose answers
 * each case sets by request. Every case starts inside the list of home 7 with scenes 3 and 4
 * loaded once, so the load counts include that first one. Several cases hold an answer back or
 * leave the list during a request, to see what a late reply may still do.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../core/event-bus';
import type { SmartScene } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { ok } from '../../../testing/binding-fixture';
import { SessionFixture, settle } from '../../../testing/session-fixture';
import { CommandDialogs } from '../../control/command-dialogs';
import { SceneChanges } from './scene-changes';
import { SceneList } from './scene-list';
import { SceneRun } from './scene-run';

const LIST = 'GET /api/apptimer/homes/7/smarts';
const COMMAND = 'POST /api/appcontrol/cmds/multiIuOuCtrl';
const STAR = 'PUT /api/apptimer/homes/7/smarts/3/favoriteFlg';

describe('the list of scenes', () => {
  let fixture: SessionFixture;
  let list: SceneList;
  const scene = (smartId: number, changes = {}) =>
    ({ smartId, homeId: 7, smartName: `S${smartId}`, type: '5', favoriteFlg: '0', ...changes }) as SmartScene;
  // Changes only what the next load will get; the shown list stays as it is until something makes
  // it load.
  const holds = (...smartList: SmartScene[]) => (fixture.answers[LIST] = ok({ smartList }));
  const loads = () => fixture.sent.filter(({ request }) => request === LIST).length;
  // The list also holds recommended scenes, which would blur the comparisons.
  const own = () => list.smartList().filter(({ isFirstUse }) => !isFirstUse);
  const names = () => own().map(({ smartName }) => smartName);
  const changeElsewhere = (homeId: number) =>
    TestBed.inject(EventBus).publish('changed', { kind: 'scene', id: 3, homeId });

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [CommandDialogs, SceneChanges, SceneList, SceneRun] });
    fixture = new SessionFixture();
    StaticVariable.currentHomeId = 7;
    const deviceList = [{ tiroCode: 'T', type: '1', plcEnableFlg: 1, iuList: [{ iuId: 'T0A' }] }];
    // Stored before the list is injected, so that the home and its devices are there when it
    // starts.
    localStorage.setItem('homeDetail', JSON.stringify({ homeId: 7, deviceList }));
    list = TestBed.inject(SceneList);
    Object.assign(list.loader, { show: () => undefined, showReading: () => undefined });
    holds(scene(3), scene(4));
    list.enter();
    await settle();
  });

  it('shows a change whose page was left before the answer, and stays calm for other homes', async () => {
    holds(scene(3, { smartName: 'new' }), scene(4));
    changeElsewhere(8);
    changeElsewhere(7);
    await settle();
    // Two loads are the one on entering and the one for home 7; the change in home 8 adds none.
    expect([names(), loads()]).toEqual([['new', 'S4'], 2]);
    list.leave();
    changeElsewhere(7);
    expect(loads()).toBe(2);
  });

  it('keeps moved cards where they are when the list comes anew', async () => {
    // Moves the last card, S4, up by one, so it stands before S3. The reload brings 3, 4, 5, but
    // the moved order holds and only the new S5 goes to the end.
    list.move(list.smartList().length - 1, -1);
    holds(scene(3), scene(4, { smartName: 'new' }), scene(5));
    changeElsewhere(7);
    await settle();
    expect(names()).toEqual(['new', 'S3', 'S5']);
  });

  it('runs a scene as the service holds it at the tap, and shows it so', async () => {
    const iuList = [{ tiroCode: 'T', iuId: 'T0A', ctrlJson: { onoff: 0 } }];
    holds(scene(3, { smartName: 'edited', updateTime: 2, iuList }), scene(4));
    fixture.answers['POST /api/appcontrol/cmds/onlineStatus'] = ok();
    fixture.answers[COMMAND] = { code: '400', message: '命令被拒绝' };
    Object.assign(TestBed.inject(CommandDialogs), { showExecuting: async () => ({ close: vi.fn() }) });
    // Not awaited here, because the run waits for the dialog that is answered further down.
    const run = TestBed.inject(SceneRun).runScenes(own()[0]);
    await settle();
    // The card tapped was still called S3; the dialog already has the name from the fresh load.
    expect([fixture.dialogs[0].title, names()]).toEqual(['edited', ['edited', 'S4']]);
    fixture.dialogs[0].answer('right');
    await run;
    const { body } = fixture.sent.find(({ request }) => request === COMMAND)!;
    expect(body).toMatchObject({ ctrlList: [{ tiroCode: 'T', iuCtrlInfo: [{ ctrlJson: { onoff: 0 } }] }] });
    expect(fixture.toasts).toEqual(['命令被拒绝']);
  });

  it('asks nothing of somebody who has edited the scene while its gateways were asked', async () => {
    const iuList = [{ tiroCode: 'T', iuId: 'T0A', ctrlJson: { onoff: 0 } }];
    holds(scene(3, { iuList }));
    // Stands in until the promise below hands over its resolve function, with which the case
    // decides when the gateways reply.
    let arrive = (_reply: ReturnType<typeof ok>): void => undefined;
    fixture.answers['POST /api/appcontrol/cmds/onlineStatus'] = new Promise((resolve) => (arrive = resolve));
    void TestBed.inject(SceneRun).runScenes(own()[0]);
    // Leaving and coming back starts a new visit, and the reply that arrives afterwards belongs to
    // the old one: neither a dialog nor a toast may appear.
    list.leave();
    list.enter();
    await settle();
    arrive(ok());
    await settle();
    expect([fixture.dialogs, fixture.toasts]).toEqual([[], []]);
  });

  // Somebody still there sees the star patched onto the card, with no load beyond the first. After
  // another tab there are three: the first, the one on coming back, and one more that brings the
  // star.
  it.each([
    ['still there', 0, 1],
    ['back after another tab', 1, 3],
  ])('shows a star that is taken late to somebody who is %s', async (_, visits, loadsInAll) => {
    let arrive = (_reply: ReturnType<typeof ok>): void => undefined;
    fixture.answers[STAR] = new Promise((resolve) => (arrive = resolve));
    const starred = TestBed.inject(SceneChanges).favoriteChange(own()[0]);
    for (let visit = 0; visit < visits; visit++) {
      list.leave();
      list.enter();
      await settle();
    }
    // Set after the visits, so the load on coming back still got the old flag and only a later one
    // can show the star.
    holds(scene(3, { favoriteFlg: '1' }), scene(4));
    arrive(ok({ updateTime: 9 }));
    await starred;
    await settle();
    expect([own().map(({ favoriteFlg }) => favoriteFlg), loads()]).toEqual([['1', '0'], loadsInAll]);
  });
});
