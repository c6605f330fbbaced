/**
 * A stand-in of the cloud service for development and tests. Its homes live in memory and change as the
 * requests say. `node cloud/main.ts` runs it by itself; a test starts its own and talks to the object:
 *
 *   const cloud = await startCloud();                                     // on any free port
 *   cloud.state.offlineGateways = [];                                     // every sample gateway is in reach
 *   unitReports(cloud.state, iuId, { iu28Onoff: 0 });                     // a unit was switched off by hand
 *   cloud.answer('POST /api/appcontrol/cmds/ctrlResult', { code: '205', times: 3 });
 *   cloud.answer('GET /api/apphome/homes/:homeId', { delay: 5_000 });     // the usual answer, late
 *   cloud.answer('POST /api/appstatus/*', { drop: true, times: Infinity });
 *   cloud.answer(`GET ${servicePath('getRegion')}`, { reply: { flag: 0 } });  // one method of a path, any shape
 *   expect(cloud.sent('POST', '/api/appcontrol/cmds/multiIuOuCtrl')).toHaveLength(1);
 *   cloud.reset();                                                        // everything as at the start
 *
 * `state.ts` says what there is to read and change, `sample/` holds the accounts and homes, `paths/` the requests.
 */
import { createServer, type IncomingHttpHeaders, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { handlers } from './paths/all.ts';
import { matchPath, Plain, Refusal, type Reply } from './routing.ts';
import { freshState, type CloudState } from './state.ts';

export interface SentRequest {
  method: string;
  /** Without the query. */
  path: string;
  query: Record<string, string>;
  /** The query as it was sent, without its "?". */
  search: string;
  headers: IncomingHttpHeaders;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- tests look into bodies of every kind
  body: any;
  at: number;
}

export interface Answer {
  code?: string;
  message?: string;
  data?: unknown;
  /** The whole reply, where it is not an envelope. */
  reply?: unknown;
  /** An HTTP status other than 200. */
  status?: number;
  /** Milliseconds to wait first. An answer with nothing else is the usual one, late. */
  delay?: number;
  /** Cut the connection: the request is lost. */
  drop?: boolean;
  /** How many requests are answered so; 1 unless given, `Infinity` until the next `answer` for the same route. */
  times?: number;
}

export interface Cloud {
  port: number;
  state: CloudState;
  /** The last thousand requests since the start or a reset, oldest first. */
  requests: SentRequest[];
  /** The last lines that it printed for whoever tries the app, such as SMS codes and invitations. */
  printed: string[];
  /** Those to one path, which may hold `:params` and `*` as below, and after a "?" values that the query must have. */
  sent(method: string, path: string | RegExp): SentRequest[];
  /** The bodies of those requests. */
  bodies(method: string, path: string | RegExp): SentRequest['body'][];
  /** Answers the next requests to a route, such as "GET /api/apphome/homes/:homeId" or "POST /api/appstatus/*". */
  answer(route: string, how: Answer): void;
  reset(): void;
  close(): Promise<void>;
}

/** Enough for any test, and a stand-in that runs for days does not grow. */
const KEPT_REQUESTS = 1_000;

export async function startCloud(
  options: { port?: number; log?: (line: string) => void } = {},
): Promise<Cloud> {
  const printed: string[] = [];
  const log = (line: string) => {
    if (printed.push(line) > KEPT_REQUESTS) printed.shift();
    (options.log ?? console.log)(line);
  };
  const state = freshState();
  const requests: SentRequest[] = [];
  let answers: { route: string; how: Answer; left: number }[] = [];

  const server = createServer((incoming, outgoing) => {
    serve(incoming, outgoing).catch((error) => {
      log(`${incoming.method} ${pathOf(incoming)} failed: ${error instanceof Error ? error.stack : error}`);
      send(outgoing, 500, { code: '500', message: '服务器内部错误', data: null });
    });
  });

  async function serve(incoming: IncomingMessage, outgoing: ServerResponse): Promise<void> {
    // A browser silently repeats a request that was cut off on a connection it had used before.
    outgoing.shouldKeepAlive = false;
    allowOrigin(incoming, outgoing);
    if (incoming.method === 'OPTIONS') {
      outgoing.writeHead(204).end();
      return;
    }
    const request = await read(incoming);
    requests.push(request);
    if (requests.length > KEPT_REQUESTS) requests.shift();

    const how = nextAnswer(request);
    if (how?.delay) await wait(how.delay, undefined, { ref: false });
    if (how?.drop) {
      incoming.socket.destroy();
    } else if (how && 'reply' in how) {
      send(outgoing, how.status ?? 200, new Plain(JSON.stringify(how.reply), 'application/json'));
    } else if (how && ['code', 'message', 'data', 'status'].some((field) => field in how)) {
      const code = how.code ?? String(how.status ?? 200);
      send(outgoing, how.status ?? 200, { code, message: how.message ?? '', data: how.data ?? null });
    } else {
      const { status, reply } = await usualAnswer(request);
      send(outgoing, status, reply);
    }
  }

  function nextAnswer(request: SentRequest): Answer | undefined {
    const found = answers.find(({ route }) => matchRoute(route, request));
    if (found && --found.left <= 0) answers = answers.filter((answer) => answer !== found);
    return found?.how;
  }

  async function usualAnswer(request: SentRequest): Promise<{ status: number; reply: Reply }> {
    const token = request.headers.authorization?.replace(/^Bearer ?/, '') ?? '';
    const account = state.accounts.find(({ user }) => user.userId === state.sessions[token]);
    const needsSession = request.path.startsWith('/api/') && request.path !== '/api/v';
    if (needsSession && !account) {
      return { status: 401, reply: { code: '401', message: '登录信息失效', data: null } };
    }

    for (const [route, handle] of Object.entries(handlers)) {
      const params = matchRoute(route, request);
      if (!params) continue;
      const answer = () => handle({ ...request, params, state, account, token, log });
      return { status: 200, reply: await inLanguageOf(request, answer) };
    }
    log(`${request.method} ${request.path} is not built yet`);
    return { status: 404, reply: { code: '404', message: '请求的地址不存在', data: null } };
  }

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(options.port ?? 0, '127.0.0.1', resolve);
  });

  const sent: Cloud['sent'] = (method, path) =>
    requests.filter(
      (request) =>
        request.method === method &&
        (typeof path === 'string' ? matchRoute(`${method} ${path}`, request) : path.test(request.path)),
    );

  return {
    port: (server.address() as AddressInfo).port,
    state,
    requests,
    sent,
    bodies: (method, path) => sent(method, path).map(({ body }) => body),
    printed,
    answer(route, how) {
      answers = answers.filter((answer) => answer.route !== route || answer.left !== Infinity);
      answers.push({ route, how, left: how.times ?? 1 });
    },
    reset() {
      Object.assign(state, freshState());
      requests.length = printed.length = 0;
      answers = [];
    },
    close() {
      server.closeAllConnections();
      return new Promise((resolve) => server.close(() => resolve()));
    },
  };
}

const pathOf = (incoming: IncomingMessage) => new URL(incoming.url ?? '/', 'http://cloud').pathname;

async function read(incoming: IncomingMessage): Promise<SentRequest> {
  const address = new URL(incoming.url ?? '/', 'http://cloud');
  const chunks: Buffer[] = [];
  for await (const chunk of incoming) chunks.push(chunk);
  const text = Buffer.concat(chunks).toString();
  return {
    method: incoming.method ?? 'GET',
    path: address.pathname,
    query: Object.fromEntries(address.searchParams),
    search: /\?(.*)/.exec(incoming.url ?? '')?.[1] ?? '',
    headers: incoming.headers,
    body: text ? JSON.parse(text) : undefined,
    at: Date.now(),
  };
}

function matchRoute(route: string, request: SentRequest): Record<string, string> | undefined {
  const [method, path, query] = route.split(/[ ?]/);
  const hasValues = [...new URLSearchParams(query)].every(([name, value]) => request.query[name] === value);
  return method === request.method && hasValues ? matchPath(path, request.path) : undefined;
}

/** Refusals and notices are written in Chinese and English; `message` is the one that the app's language asks for. */
async function inLanguageOf(request: SentRequest, handle: () => Reply | Promise<Reply>): Promise<Reply> {
  let reply: Reply;
  try {
    reply = await handle();
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    reply = error.envelope;
  }
  if (reply instanceof Plain || request.headers['x-crv-locale'] !== 'en_US') return reply;
  return { ...reply, message: reply.messageEn ?? reply.message };
}

/** The app is served from another port, and from the phone's own address inside its shell. */
function allowOrigin(incoming: IncomingMessage, outgoing: ServerResponse): void {
  const origin = incoming.headers.origin;
  if (!origin || !/^\w+:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/.test(origin)) return;
  outgoing.setHeader('Access-Control-Allow-Origin', origin);
  outgoing.setHeader('Access-Control-Allow-Credentials', 'true');
  outgoing.setHeader('Vary', 'Origin');
  if (incoming.method !== 'OPTIONS') return;
  outgoing.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
  outgoing.setHeader(
    'Access-Control-Allow-Headers',
    incoming.headers['access-control-request-headers'] ?? '',
  );
  outgoing.setHeader('Access-Control-Max-Age', '600');
}

function send(outgoing: ServerResponse, status: number, reply: Reply): void {
  if (outgoing.destroyed || outgoing.headersSent) return;
  const [type, text] =
    reply instanceof Plain ? [reply.type, reply.text] : ['application/json', JSON.stringify(reply)];
  outgoing.writeHead(status, { 'Content-Type': `${type}; charset=utf-8` }).end(text);
}
