import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ControlAck, ControlResult } from '../../core/records/command';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable, milliseconds } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { DeviceLine } from '../control/device-line';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

/** The service's own refusal; every other failure is a text for the user. */
export type Refused = Pick<ResponseEnvelope, 'code' | 'message'>;

/** How a command ends. Only one of `done` and `failed` is called, and `waiting` at most once before it. */
export interface RunHandlers {
  done: (message: string) => void;
  failed: (reason: string | Refused) => void;
  waiting: (text: string) => void;
}

const REFUSALS = ['201', '206', '207', '208', '212', '220'];
const FAILED = '1';
const DONE = '2';

/** Whoever was told to wait gets the time to read it. */
const READING_TIME = 2000;

/** A phone that has just woken up finds its network, and with it the result, by then. */
const WAKING_TIME = 10_000;

/** Follows device commands until the gateway reports them done or failed. */
@Injectable({ providedIn: 'root' })
export class CommandResult {
  private readonly line = inject(DeviceLine);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  /** Follows every gateway of a command: it is done with the last of them, and has failed with the first that fails. */
  followAll(reply: ResponseEnvelope<ControlAck[]>, { done, failed, waiting }: RunHandlers): void {
    // A reply that names no gateway fails like one whose gateway does.
    const commands = reply.data?.length ? reply.data.map((ack) => ({ ...reply, data: [ack] })) : [reply];
    let left = commands.length;
    let hasEnded = false;
    let isWaiting = false;
    const end = (answer: () => void) => {
      if (!hasEnded) answer();
      hasEnded = true;
    };
    const wait = (text: string) => {
      if (!isWaiting && !hasEnded) waiting(text);
      isWaiting = true;
    };
    for (const command of commands) {
      this.follow(
        command,
        (message) => --left || end(() => done(message)),
        (reason) => end(() => failed(reason)),
        wait,
      );
    }
  }

  /** Answers `ok` or `fail` once, and `wait` before it when the result takes long. */
  follow(
    reply: ResponseEnvelope<ControlAck[]>,
    ok: (message: string) => void,
    fail: (reason: string | Refused) => void,
    wait: (text: string) => void,
  ): void {
    const failure = this.translate.instant('CONTROL_FAIL') as string;
    const ack = reply.data?.[0];
    if (!ack) return fail(failure);

    const { tiroCode, vxiotToken } = ack;
    const body = { noNetTip: true, tokenList: [{ tiroCode, vxiotToken }] };
    const [ending, reminding, asking] = [Symbol(), Symbol(), Symbol()];
    const period = milliseconds(StaticVariable.ctrlRefTime, 2);
    const limit = milliseconds(StaticVariable.ctrlTimeOut, 20);
    const sentAt = Date.now();
    let awakeAt = sentAt;
    let isOver = false;
    let isWaiting = false;

    const end = () => {
      isOver = true;
      for (const timer of [ending, reminding, asking]) this.timers.stop(timer);
    };
    const endWith = (answer: () => void) => {
      end();
      if (isWaiting) this.timers.after(READING_TIME, answer);
      else answer();
    };
    const judge = ({ code, message, data }: ResponseEnvelope<ControlResult[]>) => {
      if (isOver) return;
      const result = code === '200' ? String(data?.[0]?.moduleResult) : '';
      if (result === FAILED || REFUSALS.includes(code)) this.line.hasFailed(ack);
      if (result === DONE) endWith(() => ok(message));
      if (result === FAILED) endWith(() => fail(failure));
      if (REFUSALS.includes(code)) endWith(() => fail({ code, message }));
    };
    const ask = () =>
      this.httpService
        .httpPost<ControlResult[]>(this.urlService.getUrl('CONTROL_RESULT'), body)
        .then(judge, (error: Error) => this.logger.warn(error.message));

    /** While the phone slept nobody has asked. Returns whether the time to do so was made longer for that. */
    const makeUpForSleep = () => {
      const hasSlept = Date.now() - awakeAt > 2 * period;
      awakeAt = Date.now();
      if (hasSlept) this.timers.after(Math.max(sentAt + limit - awakeAt, WAKING_TIME), giveUp, ending);
      return hasSlept;
    };
    const giveUp = () => {
      if (makeUpForSleep()) return;
      end();
      fail(failure);
    };

    this.timers.after(limit, giveUp, ending);
    this.timers.after(
      milliseconds(StaticVariable.ctrlRemindTime, 7),
      () => {
        isWaiting = true;
        wait(this.translate.instant('CONTROL.CONTROL_WAIT'));
      },
      reminding,
    );
    this.timers.every(
      period,
      () => {
        makeUpForSleep();
        void ask();
      },
      asking,
    );
  }
}
