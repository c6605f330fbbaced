import { createHash } from 'node:crypto';
import { Plain, type CloudRequest, type Handlers } from '../../routing.ts';

/** The server's own copy. It shares no code with the app's client, so that a fault there cannot cancel itself out. */
const SALT = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJ';

/** The path of one method, also for `cloud.sent`; `cloud.answer` takes it behind "GET ". */
export const servicePath = (method: string) => `/REZIVOR/WxHttpAction.action?method=${method}`;

export const asJson = (reply: object) => new Plain(JSON.stringify(reply), 'application/json');

const md5 = (text: string) => createHash('md5').update(text, 'utf8').digest('hex');

function isSigned(
  { method: _method, time: _time, sign, ...values }: Record<string, string>,
  names?: string[],
) {
  const ordered = (names ?? Object.keys(values)).toSorted((a, b) => (a < b ? -1 : 1));
  return sign === md5(ordered.map((name) => values[name] ?? '').join('') + md5(SALT)).slice(0, 24);
}

/**
 * The methods of the service-order server by name. None is run unless its signature is right; that covers all
 * values, or those named in `covers`.
 */
export function signedMethods(
  methods: Record<string, (request: CloudRequest) => object>,
  covers: Record<string, string[]> = {},
): Handlers {
  return Object.fromEntries(
    Object.entries(methods).map(([method, run]) => [
      `GET ${servicePath(method)}`,
      (request: CloudRequest) => asJson(isSigned(request.query, covers[method]) ? run(request) : { flag: 2 }),
    ]),
  );
}
