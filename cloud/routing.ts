import type { IncomingHttpHeaders } from 'node:http';
import type { ResponseEnvelope } from '../src/core/records/session.ts';
import { currentTime } from './clock.ts';
import type { Account, CloudState } from './state.ts';

export interface CloudRequest<Body = unknown> {
  path: string;
  params: Record<string, string>;
  query: Record<string, string>;
  headers: IncomingHttpHeaders;
  body: Body;
  state: CloudState;
  /** Whose session token came along; always there below /api. */
  account?: Account;
  token: string;
  log: (line: string) => void;
}

/** An answer that is not an envelope. */
export class Plain {
  text: string;
  type: string;
  constructor(text: string, type: string) {
    this.text = text;
    this.type = type;
  }
}

export type Reply = ResponseEnvelope | Plain;

/** Answers by "METHOD /path/:param"; the first that fits is taken. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each handler names the body that it expects
export type Handlers = Record<string, (request: CloudRequest<any>) => Reply | Promise<Reply>>;

export class Refusal extends Error {
  envelope: ResponseEnvelope;
  constructor(code: string, message: string, messageEn: string, data: unknown = null) {
    super(message);
    this.envelope = { code, message, messageEn, data };
  }
}

export const wrongParameter = () => new Refusal('400', '参数有误', 'Parameter error');

/** Each path has its own code for it. */
export const noSuchDevice = (code: string) => new Refusal(code, '设备不存在', 'No such device');

export function ok(data: unknown = null, message = '操作成功', messageEn = 'Done'): ResponseEnvelope {
  return { code: '200', message, messageEn, data };
}

/** When the phone says that it asked. What is made up from the time follows it, so a test can choose its today. */
export function timeOf({ headers }: CloudRequest): number {
  return Number(headers['x-crv-timestamp']) || currentTime();
}

/** The values of a path's parameters, or nothing when it does not fit; `*` stands for any text. */
export function matchPath(pattern: string, path: string): Record<string, string> | undefined {
  const source = pattern
    .replace(/[.+?^${}()|[\]\\]/g, '\\$&')
    .replaceAll('*', '.*')
    .replace(/:(\w+)/g, '(?<$1>[^/]+)');
  const groups = new RegExp(`^${source}/?$`).exec(path);
  if (!groups) return undefined;
  return Object.fromEntries(
    Object.entries(groups.groups ?? {}).map(([name, value]) => [name, decodeURIComponent(value)]),
  );
}
