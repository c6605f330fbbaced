import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { Session } from '../session/session';
import { MonthlyReport } from './monthly-report';
import { PlugReminder } from './plug-reminder';
import { PlugStatistics } from './plug-statistics';
import { shareLink } from './share-link';

/** The requests so far, each waiting for its answer. */
let sent: { address: string; body?: object; answer(reply: object): Promise<void> }[];
const showToast = vi.fn();

function request(address: string, body?: object) {
  return new Promise((resolve) => {
    const answer = async (reply: object) => {
      resolve({ code: '200', ...reply });
      await vi.advanceTimersByTimeAsync(0);
    };
    sent.push({ address, body, answer });
  });
}

beforeEach(() => {
  sent = [];
  showToast.mockClear();
  StaticVariable.isShowModel = false;
  vi.useFakeTimers({ now: new Date(2024, 2, 31) });
  TestBed.configureTestingModule({
    providers: [
      MonthlyReport,
      PlugReminder,
      PlugStatistics,
      { provide: HttpService, useValue: { httpGet: request, httpPut: request } },
      { provide: CommonService, useValue: { showToast } },
      { provide: Session, useValue: { user: { userId: 501 } } },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
    ],
  });
});
afterEach(() => vi.useRealTimers());

describe('the use of the sockets', () => {
  const trend = (use: number) => ({
    data: {
      weekValue: { sumData: { elecData: { 0: use } } },
      monthValue: { sumData: { elecData: { '01': use } } },
    },
  });
  let statistics: PlugStatistics;

  beforeEach(async () => {
    statistics = TestBed.inject(PlugStatistics);
    void statistics.requestSystemList(7);
    await sent[0].answer({ data: { plcList: [{ plcCode: 'A' }] } });
    await sent[1].answer(trend(1));
  });

  it('shows the date chosen last, whichever reply comes last', async () => {
    void statistics.chooseDate(new Date(2024, 0, 5));
    void statistics.chooseDate(new Date(2024, 1, 5));
    await sent[3].answer(trend(3));
    await sent[2].answer(trend(2));
    statistics.chooseKind('month');
    expect(statistics.chart()!.seriesDate).toEqual([3]);
    expect(statistics.chart()!.xData).toHaveLength(29);
  });

  it('keeps the held month under its own days until another arrives, and goes back to it when refused', async () => {
    void statistics.chooseDate(new Date(2024, 1, 5));
    statistics.chooseKind('month');
    expect(statistics.chart()!.xData).toHaveLength(31);
    await sent[2].answer({ code: '500', message: 'No' });
    expect([statistics.dateFormat(), statistics.chart()!.seriesDate]).toEqual(['20240331', [1]]);
    expect(showToast).toHaveBeenCalledWith('No');
  });
});

describe('the reminder', () => {
  let reminder: PlugReminder;

  beforeEach(() => {
    reminder = TestBed.inject(PlugReminder);
    reminder.open({ homeId: 7, adminId: '501', energyLimitPlug: 5, energyLimitPlugFlg: '0' });
  });

  it('takes no second tap on the switch while the first is under way', async () => {
    void reminder.updateMsg();
    void reminder.updateMsg();
    await sent[0].answer({});
    expect(reminder.energyLimitPlugFlg()).toBe('1');
    void reminder.updateMsg();
    expect(sent.map(({ body }) => body)).toMatchObject([{ flag: '1' }, { flag: '0' }]);
  });

  it('sends no value for an empty field', () => {
    reminder.energyLimitPlug.set('');
    void reminder.updatePower();
    expect(sent[0].body).toEqual({ homeId: 7, topValue: null });
  });
});

describe('the monthly report', () => {
  const month = (yearMonth: string, ...indexes: number[]) => ({
    data: { yearMonth, energyList: indexes.map((energyIndex) => ({ energyIndex })) },
  });

  it.each([
    [new Date(2027, 0, 1), '202612'],
    [new Date(2026, 2, 31), '202602'],
  ])('begins on %s with %s', (today, yearMonth) => {
    vi.setSystemTime(today);
    void TestBed.inject(MonthlyReport).load();
    expect(sent[0].address.slice(-7)).toBe(`/${yearMonth}`);
  });

  it.each([
    ['as many gateways', month('202310', 3, 4), '10', 4, false],
    ['fewer gateways', month('202310', 3), '10', 3, false],
    ['no gateways', month('202310'), '9', undefined, true],
    ['no list', { data: { yearMonth: '202310' } }, '9', 2, false],
    ['a refusal', { code: '500', data: {} }, '9', 2, false],
  ])('goes on from the second gateway of September to %s', async (_, reply, shownMonth, index, isEmpty) => {
    const report = TestBed.inject(MonthlyReport);
    void report.load('202308');
    void report.load('202309');
    await sent[1].answer(month('202309', 1, 2));
    await sent[0].answer(month('202308', 8, 8));
    report.currentDeviceIndex.set(1);
    void report.load('202310');
    await sent[2].answer(reply);
    expect([report.month(), report.currentDevice()?.energyIndex, report.dataEmpty()]).toEqual([
      shownMonth,
      index,
      isEmpty,
    ]);
  });
});

it('marks a link to any other than the test host, and keeps a nickname in its place', () => {
  const report = { userId: 1001, month: '9', nickName: '5% #夏', energyIndex: 95 };
  expect(shareLink('https://share.example/energyShare', report)).toBe(
    'https://share.example/energyShare?userId=1001&month=9&nickName=5%25%20%23%E5%A4%8F&energyIndex=95&qrCodeFlg=pro',
  );
});
