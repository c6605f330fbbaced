import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';

export type Ok = (answer: never) => void;
export type Fail = (error: unknown) => void;
type Exec = (ok: Ok, error: Fail, service: string, action: string, args: unknown[]) => void;

/** The app runs in a plain browser, or in a shell that lacks this plugin. */
export class PluginMissing extends Error {
  constructor(service: string) {
    super(`There is no native plugin "${service}" here.`);
  }
}

/** The one way to the native plugins that the shell around the app brings along. A plain browser has none. */
@Injectable({ providedIn: 'root' })
export class Bridge {
  /** Calls a plugin, which may answer once, several times or never. Throws when it is missing. */
  call(service: string, action: string, args: unknown[], ok: Ok, error: Fail): void {
    const { cordova } = window as { cordova?: { exec?: Exec } };
    // A shell without such plugins leaves the object empty.
    if (!cordova?.exec) throw new PluginMissing(service);
    cordova.exec(ok, error, service, action, args);
  }

  /** For actions with one answer. */
  ask<T>(service: string, action: string, ...args: unknown[]): Promise<T> {
    return new Promise((resolve, reject) => this.call(service, action, args, resolve, reject));
  }

  /** For actions that go on answering. Without the plugin nothing ever comes. */
  listen<T>(service: string, action: string): Observable<T> {
    return new Observable((listener) => {
      try {
        this.call(
          service,
          action,
          [],
          (value: T) => listener.next(value),
          (error) => console.warn(`${service}.${action}`, error),
        );
      } catch (error) {
        if (!(error instanceof PluginMissing)) throw error;
      }
    });
  }
}
