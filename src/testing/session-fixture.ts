import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Navigation } from '../core/navigation/navigation';
import { PageStack } from '../core/navigation/page-stack';
import { type DialogAnswer, type DialogOptions, Dialogs } from '../core/overlays/dialogs';
import { Overlays } from '../core/overlays/overlays';
import { Toasts } from '../core/overlays/toasts';
import type { PageName } from '../core/pages';
import type { LoginResult } from '../core/records/session';
import { SessionLife } from '../core/session-life';
import { StaticVariable } from '../core/static-variable';
import { ProtectedStorage } from '../platform/protected-storage';
import { simulate } from '../platform/simulated/simulate';
import { SimulatedPhone } from '../platform/simulated/simulated-phone';
import { DeviceService } from '../services/device/device.service';
import { HttpService } from '../services/requests/http.service';

export const loginResult: LoginResult = {
  user: { userId: 5, phoneNo: '13800138000', token: 'T1', realName: '林知夏', version: 7, leaveMode: '0' },
  homeList: [{ homeId: 12, homeName: '甲' }],
};

type Reply = { code: string; message?: string; data?: unknown };

/** For tests of what happens around signing in: a phone and a service to play with, and a record of what was done. */
export class SessionFixture {
  readonly phone: SimulatedPhone;
  /** The remembered password. */
  secret: string | undefined;
  /** From the root page to the one on top. */
  pages: { name: PageName; params?: object }[] = [{ name: 'LoginPage' }];
  readonly toasts: string[] = [];
  readonly sent: { request: string; body?: object }[] = [];
  /**
   * A dialog stays open until the test calls its answer; without a button it resolves to
   * undefined.
   */
  readonly dialogs: (DialogOptions & { answer: (button?: DialogAnswer['button']) => void })[] = [];
  /** By method and path; what is missing here fails. */
  answers: Record<string, Reply | Promise<Reply>> = {};
  readonly reminder = { leaveMode: vi.fn() };

  constructor(kind: 'android' | 'ios' = 'android') {
    this.phone = new SimulatedPhone(kind);
    // Local storage and the static variables are shared by the tests of a file, so they are reset
    // before any service is created that might read them.
    localStorage.clear();
    StaticVariable.isShowModel = false;
    StaticVariable.currentHomeId = '';
    const send = (method: string) => async (address: string, body?: object) => {
      const path = address.replace(/^https?:\/\/[^/]+/, '');
      // Logged before the answer is looked up, so requests that fail are recorded too. The query
      // stays in the log but is left out of the lookup: "/a?x=1" is answered by the entry for
      // "/a".
      this.sent.push({ request: `${method} ${path}`, body });
      const answer = Promise.resolve(this.answers[`${method} ${path.split('?')[0]}`]);
      // Goes through the app's own SessionLife, so what it does with a reply is part of the test.
      const reply = await TestBed.inject(SessionLife).answer(answer);
      if (!reply) throw new Error('nothing came back');
      return reply;
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        ...simulate(this.phone),
        {
          provide: HttpService,
          useValue: {
            httpGet: send('GET'),
            httpPost: send('POST'),
            httpPut: send('PUT'),
            httpDelete: send('DELETE'),
          },
        },
        {
          provide: ProtectedStorage,
          useValue: {
            read: async () => this.secret,
            write: async (password: string) => void (this.secret = password),
            remove: async () => void (this.secret = undefined),
          },
        },
        { provide: Toasts, useValue: { show: async (text: string) => void this.toasts.push(text) } },
        { provide: Overlays, useValue: {} },
        { provide: Navigation, useValue: { root: this.root, stackOf: () => this.root } },
        { provide: PageStack, useValue: this.root },
      ],
    });
    // Overwrites single methods on the real instances and leaves the others working. It must
    // follow the configuration above, because the first inject fixes the providers of the TestBed.
    Object.assign(TestBed.inject(DeviceService), this.reminder);
    Object.assign(TestBed.inject(Dialogs), { show: this.show });
  }

  get openPages(): string[] {
    return this.pages.map(({ name }) => name);
  }

  /**
   * A key that is absent gives null; a stored text that is not JSON throws.
   */
  stored(key: string): unknown {
    return JSON.parse(localStorage.getItem(key) || 'null');
  }

  /**
   * Field initialisers run before the constructor body, so this and the page stack exist when the
   * constructor hands them out.
   */
  private readonly show = async (options: DialogOptions) => ({
    answer: new Promise<DialogAnswer | undefined>((resolve) => {
      this.dialogs.push({ ...options, answer: (button) => resolve(button && { button }) });
    }),
  });

  /**
   * One object serves as both the root stack and the stack of any page, so everything ends up in
   * the same list.
   */
  private readonly root = {
    has: (name: PageName) => this.openPages.includes(name),
    push: async (name: PageName, params?: object) => void this.pages.push({ name, params }),
    isOnTop: () => true,
    keepFromSwipe: () => undefined,
    close: async () => void this.pages.pop(),
    popTo: async () => undefined,
    popToRoot: async () => void (this.pages = this.pages.slice(0, 1)),
    // Keeps the root page and the last page of that name: with A, B, C, D and the name D, two
    // pages go from index 1 and A, D remain. For a name that is not there the count is negative,
    // and nothing is removed.
    removeBelow: async (name: PageName) => void this.pages.splice(1, this.openPages.lastIndexOf(name) - 1),
  };
}

/** Lets everything happen that waits for nothing. */
export const settle = () => new Promise((resolve) => setTimeout(resolve));
