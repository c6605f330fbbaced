/*
 * Tests how accessories are collected into a batch and handed to their gateway, with prepared
 * answers in place of the service. The fixture, batch and sync are set up anew before each test,
 * and batch and sync come from the same injector, so the sync works on the list that the test has
 * filled. Answers are keyed by method and address, and have to be in place before the call that
 * asks for them. Time moves on through pass, which the identifying time, the late replies and the
 * polling depend on.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { PlcCheckResult } from '../../../core/records/binding';
import type { GatewayRecord } from '../../../core/records/home';
import { bindingFixture, late, ok, pass } from '../../../testing/binding-fixture';
import type { SessionFixture } from '../../../testing/session-fixture';
import { RoomChoice } from '../room-choice';
import { AccessoryBatch } from './accessory-batch';
import { AccessorySync } from './accessory-sync';
import { canHost, carriesAccessories } from './host-gateways';

const COMMAND = 'POST /api/appcontrol/cmds/multiPlcCtrl';
/**
 * T is the gateway that upload uses, and the final 1 is the operateTime that the command's answer
 * hands out below. If either changes, the polls no longer find their answer.
 */
const OUTCOME = 'GET /api/appdevice/equips/T/plcSyncStatus/1';

let fixture: SessionFixture;
let batch: AccessoryBatch;
let sync: AccessorySync;

beforeEach(() => {
  fixture = bindingFixture(AccessoryBatch, AccessorySync, RoomChoice, {
    provide: ElementRef,
    useValue: new ElementRef(document.createElement('div')),
  });
  fixture.answers[COMMAND] = ok({ operateTime: 1 });
  batch = TestBed.inject(AccessoryBatch);
  sync = TestBed.inject(AccessorySync);
});

/**
 * Takes a code through identification. The first six characters are cut off to get the accessory's
 * own code, so AB0002c stands for c. For NOT_BIND the batch reads code and kind from the complete
 * code and ignores the plcCode and plcType given here.
 */
async function scan(plcCompleteCode: string, plcStatus: PlcCheckResult['plcStatus']): Promise<void> {
  const known = {
    plcCode: plcCompleteCode.slice(6),
    plcName: '灯',
    plcType: 2,
    groupId: 1,
    groupName: '书房',
  };
  // Not awaited, because takeCode itself waits for the 1000 ms that the next line lets pass.
  void batch.takeCode({ plcCompleteCode, ...known, plcStatus });
  await pass(1000);
}

async function upload(protocol?: number): Promise<void> {
  batch.bringAlong(
    ['a', 'b'].map((plcCode) => ({ plcCode, plcName: '', plcType: 2, tiroCode: 'T' })),
    protocol,
  );
  // Not awaited, since without a final outcome the polling goes on until the limit.
  void sync.notifyPlcDevUpData();
  await pass();
}

const marks = () => batch.plcDevList().map(({ configSuccess }) => configSuccess);

// Type 2 separates the two checks: it has all that the chooser asks for but is not among the host
// types. A missing protocol becomes NaN, which fails the comparison with 10.
it.each([
  [{}, true, true],
  [{ type: '2' }, true, false],
  [{ versionModbusProtocol: 9 }, false, false],
  [{ versionModbusProtocol: undefined }, false, false],
  [{ plcEnableFlg: '0' }, false, false],
  [{ iuList: undefined }, false, false],
])('a gateway with %j: offered by the chooser %s, by the page %s', (change, offered, hosts) => {
  const gateway = { type: '7', versionModbusProtocol: '11', plcEnableFlg: '1', iuList: [{}], ...change };
  expect([carriesAccessories, canHost].map((test) => test(gateway as GatewayRecord))).toEqual([
    offered,
    hosts,
  ]);
});

// The type code is read as hexadecimal, so 0011 is kind 17. A code without a kind, such as 000a,
// gives 0, and kinds below the first named one get an empty name.
it.each([
  ['0001', 1, ''],
  ['0005', 5, '灯控开关'],
  ['0007', 7, '窗帘开关'],
  ['0011', 17, '场景面板'],
  ['000a', 0, ''],
])('a new accessory of type code %s is kind %i, named "%s"', async (typeCode, plcType, name) => {
  await scan(`AB${typeCode}A1B2C3D4E5F6`, 'NOT_BIND');
  expect([batch.current(), batch.plcName()]).toEqual([{ plcCode: 'A1B2C3D4E5F6', plcType }, name]);
});

it('lists accessories that wait already, each once and ten at most', async () => {
  batch.selectedNbDev.set({ tiroCode: 'T' });
  // Eleven scans with ten different codes: the last 0 repeats the first and brings the first
  // toast. The second comes from hostForNext on the full list. Nothing is sent, because
  // accessories that are bound already are just listed.
  for (const digit of '01234567890') await scan(`AB0002${digit}`, 'BIND_NOT_UPLOAD');
  expect([batch.plcDevList().length, batch.hostForNext(), fixture.sent]).toEqual([10, undefined, []]);
  expect(fixture.toasts).toEqual(['当前设备已经被添加', '单次添加设备数量已达上限']);
});

it('drops a deleted accessory also when the scanner has covered the page before the reply', async () => {
  await scan('AB0002a', 'BIND_NOT_UPLOAD');
  // The address contains the current time, so it matches only while the clock stands still between
  // here and the deletion.
  fixture.answers[`DELETE /api/appdevice/homes/0/plcs/a/${Date.now()}`] = late(3000, ok());
  void batch.deletePlcDev(batch.plcDevList()[0]);
  for (const life of ['ionViewWillLeave', 'ionViewDidLeave'])
    TestBed.inject(ElementRef).nativeElement.dispatchEvent(new Event(life));
  await pass(3000);
  expect(batch.plcDevList()).toEqual([]);
});

it('lists a new accessory whose answer was lost once the home has it, under the name that it has there', async () => {
  const room = {
    groupId: 1,
    groupName: '书房',
    iuList: [],
    plcList: [{ plcCode: 'c', tiroCode: 'T', plcType: 2 }],
  };
  await scan('AB0002c', 'NOT_BIND');
  TestBed.inject(RoomChoice).chosen.set(room);
  // No answer is prepared for this first try, so the batch stays at naming and the accessory can
  // be sent again.
  await batch.addPlcAndSaveToLocalList();
  expect(batch.state()).toBe('adding');

  // The name is looked up in the gateway's list and the room in the group's list, so the accessory
  // has to be in both. The name 灯 must win over 另一个, which the second try sends.
  const plcList = [{ plcCode: 'c', plcName: '灯', plcType: 2, tiroCode: 'T' }];
  const homeDetail = { deviceList: [{ tiroCode: 'T', plcList }], groupList: [room] };
  fixture.answers['GET /api/apphome/homes/0/homeInfo'] = ok({ homeDetail });
  fixture.answers['POST /api/appdevice/homes/0/plcs'] = { code: '203', message: '该设备已被绑定' };
  batch.plcName.set('另一个');
  await batch.addPlcAndSaveToLocalList();
  expect([batch.plcDevList(), fixture.toasts]).toMatchObject([[{ plcName: '灯', plcGroupName: '书房' }], []]);
});

it('takes further accessories after a re-upload of ten', () => {
  batch.bringAlong([...'0123456789'].map((plcCode) => ({ plcCode, plcName: '', plcType: 2, tiroCode: 'T' })));
  expect(batch.hostForNext()).toMatchObject({ tiroCode: 'T' });
});

it('begins a new list with the first accessory that is added after a re-upload', async () => {
  fixture.answers[OUTCOME] = ok({ plcCodeList: ['a', 'b'] });
  await upload();
  await scan('AB0002c', 'BIND_NOT_UPLOAD');
  expect(batch.plcDevList().map(({ plcCode }) => plcCode)).toEqual(['c']);
});

it.each([
  [{ tiroCode: 'T', versionModbusProtocol: 10 }, 'VX701', 10],
  [{ tiroCode: 'other', versionModbusProtocol: 10 }, 'VX704', 12],
])(
  'takes the protocol from the stored home before that of the caller: %j',
  async (stored, ctrlType, protocol) => {
    // The stored home counts only if it lists gateway T. In the second row it holds another one,
    // so the caller's 12 applies and selects VX704.
    localStorage.setItem('homeDetail', JSON.stringify({ deviceList: [stored] }));
    await upload(12);
    expect(fixture.sent).toMatchObject([
      { body: { ctrlType } },
      { request: `${OUTCOME}?versionModbusProtocol=${protocol}` },
    ]);
  },
);

it('marks every accessory failed after ten minutes, and still counts an outcome that was on its way', async () => {
  fixture.answers[OUTCOME] = { code: '201' };
  await upload();
  // A step takes 600,000 / 90, about 6667 ms, so 597,000 ms make 89 full steps.
  await pass(597_000);
  expect([batch.state(), sync.progress.value()]).toEqual(['synchronising', 89]);
  fixture.answers[OUTCOME] = late(10_000, ok({ plcCodeList: ['b'] }));
  await pass(3000);
  expect([batch.state(), marks()]).toEqual(['result', [false, false]]);
  await pass(10_000);
  // Polls go out every 2000 ms from 0 to 598,000, which makes 300, and the command is the first
  // request. The last poll is answered at 608,000, after the limit at 600,000, and still marks b.
  expect([marks(), sync.existPlcUpDataFailed(), fixture.sent.length]).toEqual([[false, true], true, 301]);
});
