/*
 * Stands in for the bridge to the phone's plugins. `NetUdpPlugin` operations go to answers set on
 * the phone or to the defaults; actions of other services go to the table below. Answers come in a
 * microtask, so a caller has its call behind it before a callback runs. Events come straight from
 * the phone.
 */
import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Bridge, type Fail, type Ok, PluginMissing } from '../bridge';
import type { PluginOperation } from '../net-udp-plugin';
import { pluginAnswers } from './plugin-answers';
import { SimulatedPhone, next } from './simulated-phone';

/**
 * `never[]` lets functions with different parameters share one table; the price is the cast where
 * they are called.
 */
type Answers = Record<string, (...args: never[]) => unknown>;

/**
 * Throws in place of a value, so it can stand after `??` or `||` in an expression.
 */
const refused = (reason: string) => {
  throw new Error(reason);
};

/** The plugins of the simulated phone. What an action returns is its answer; what it throws, its failure. */
@Injectable()
export class SimulatedBridge extends Bridge {
  /**
   * Must be initialized before `plugin`, which is built from it.
   */
  private readonly phone = inject(SimulatedPhone);
  private readonly plugin = pluginAnswers(this.phone);

  private readonly services: Record<string, Answers> = {
    AndroidPermissions: {
      has: (permission: 'CAMERA') => this.phone.has(permission),
      // Asking changes nothing: the answer is the permission as the phone has it already.
      request: (permission: 'CAMERA') => this.phone.has(permission),
    },
    Location: {
      getCurrentPosition: () => next(this.phone.positions) ?? refused('No position'),
    },
    WeChat: {
      isInstalled: () => this.phone.weChatInstalled,
      // `||` makes an empty code a refusal too, where `??` would pass it on.
      authorise: () => ({ code: next(this.phone.weChatCodes) || refused('The user refused') }),
      share: (content: object) => this.share('WeChat', content),
    },
    Weibo: {
      share: (content: object) => this.share('Weibo', content),
    },
    AppleSignIn: {
      // Without an identity this is still a successful answer, one that carries a code.
      signIn: () => this.phone.appleIdentity ?? { code: '1001' },
    },
    Push: {
      start: () => undefined,
      init: () => undefined,
      resume: () => undefined,
      setBadge: (count: number) => (this.phone.badge = count),
      setServiceBadge: () => undefined,
      registrationId: () => next(this.phone.registrationIds) ?? '',
      setAlias: (_: number, alias: string) => this.unlessPushFails(() => (this.phone.alias = alias)),
      deleteAlias: () => this.unlessPushFails(() => (this.phone.alias = '')),
      setTags: (_: number, tags: string[]) => this.unlessPushFails(() => (this.phone.tags = tags)),
      // The set drops duplicates: tags a and b plus b and c give a, b, c.
      addTags: (_: number, tags: string[]) =>
        this.unlessPushFails(() => (this.phone.tags = [...new Set([...this.phone.tags, ...tags])])),
      cleanTags: () => this.unlessPushFails(() => (this.phone.tags = [])),
    },
  };

  override call(service: string, action: string, args: unknown[], ok: Ok, error: Fail): void {
    if (service === 'NetUdpPlugin') {
      this.callPlugin(action, args, ok, error);
      return;
    }
    const answer = this.services[service]?.[action];
    // Thrown at once to the caller, not passed to `error`.
    if (!answer) throw new PluginMissing(service);
    queueMicrotask(() => {
      try {
        ok(answer(...(args as never[])) as never);
      } catch (reason) {
        error(reason);
      }
    });
  }

  override listen<T>(_service: string, action: string): Observable<T> {
    return this.phone.events[action as 'messageReceived'] as Observable<unknown> as Observable<T>;
  }

  private callPlugin(action: string, args: unknown[], ok: Ok, error: Fail): void {
    // Both names share one answer and are recorded under the second.
    const operation = (action === 'checkAuthorization' ? 'checkIOSAuthorization' : action) as PluginOperation;
    if (operation !== 'writeLog') this.phone.calls.push({ operation, args });
    // An answer set on the phone wins over the default. With neither, the operation succeeds
    // without a value.
    const answer = this.phone.answers[operation] ?? this.plugin[operation];
    queueMicrotask(() => (answer ? answer(args, ok as () => void, error) : ok(undefined as never)));
  }

  private share(service: string, content: object): void {
    if (this.phone.refusesSharing) refused('The user backed out');
    this.phone.shared.push({ service, ...content });
  }

  private unlessPushFails(action: () => unknown): void {
    // Counts down one failure per attempt: with 2, two calls fail and the third goes through. That
    // one leaves -1, hence the reset to 0.
    if (this.phone.pushFailures-- > 0) refused('The push service cannot be reached');
    this.phone.pushFailures = 0;
    action();
  }
}
