import { within } from '../../core/within';

/** What a script-form answer may look like: `name(<JSON>)` or `name&&name(<JSON>)`, and nothing beside it. */
const SCRIPT_FORM = /^\s*([\w$.]+)\s*(?:&&\s*([\w$.]+)\s*)?\(([\s\S]*)\)\s*;?\s*$/;

/** Reads the answer out of a script without running it. */
export function readScriptForm<T>(text: string, callback: string): T {
  const [, name, again = name, json] = SCRIPT_FORM.exec(text) ?? [];
  if (name !== callback || again !== callback) throw new Error('The answer is not of the expected form.');
  return JSON.parse(json) as T;
}

const waiting = new Map<string, Promise<unknown>>();

/**
 * Runs the answer as a script: the last way for a plain browser that may not read it. The answer calls a global
 * function, so requests that share its name wait for each other.
 */
export function runScript<T>(address: string, callback: string, timeout: number): Promise<T> {
  const earlier = waiting.get(callback) ?? Promise.resolve();
  const answer = earlier.catch(() => undefined).then(() => load<T>(address, callback, timeout));
  waiting.set(callback, answer);
  return answer;
}

async function load<T>(address: string, callback: string, timeout: number): Promise<T> {
  const page = window as unknown as Record<string, unknown>;
  const script = document.createElement('script');
  const answer = new Promise<T>((resolve, reject) => {
    // A script that was given up on still runs when it arrives, with the answer to another question.
    page[callback] = (value: T) => document.currentScript === script && resolve(value);
    script.onerror = reject;
  });
  script.src = address;
  document.head.append(script);
  try {
    return await within(timeout, answer);
  } finally {
    script.remove();
    // An answer that comes too late must find something to call.
    page[callback] = () => undefined;
  }
}
