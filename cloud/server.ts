/**
 * A stand-in of the cloud service for development and tests. Its homes live in memory and change as the
 * requests say. `node cloud/main.ts` runs it by itself; a test starts its own and talks to the object:
 *
 *   const cloud = await startCloud();                                     // on any free port
 *   cloud.state.offlineGateways = ['861500041001002'];                    // this gateway is out of reach
 *   unitReports(cloud.state, iuId, { iu28Onoff: 0 });                     // a unit was switched off by hand
 *   cloud.answer('POST /api/appcontrol/cmds/ctrlResult', { code: '205', times: 3 });
 *   cloud.answer('GET /api/apphome/homes/:homeId', { delay: 5_000 });     // asked late, and answered with what is so then
 *   cloud.answer('GET /api/apphome/homes/:homeId', { answerDelay: 5_000 });  // answered at once, overtaken by newer answers
 *   cloud.answer('POST /api/appstatus/*', { drop: true, times: Infinity });  // lost on the way there: nothing is done
 *   cloud.answer('POST /api/apphome/homes', { dropAnswer: true });        // lost on the way back: all is done
 *   cloud.answer(`GET ${servicePath('getRegion')}`, { reply: { flag: 0 } });  // one method of a path, any shape
 *   expect(cloud.sent('POST', '/api/appcontrol/cmds/multiIuOuCtrl')).toHaveLength(1);
 *   cloud.reset();                                                        // everything as at the start
 *
 * It is quick unless told otherwise, each of these by itself:
 *
 *   cloud.state.reactionTime = [3_000, 20_000];                           // devices and gateways like those in a house
 *   cloud.state.hasPhoneNetwork = true;                                   // 0.2 to 3 s for everything, and some of it lost
 *   cloud.state.seed = 7;                                                 // other chances, the same in every run
 *
 * All its waiting goes by its own clock, which runs like the machine's. A journey never waits itself: `letTimePass`
 * of `e2e/time.ts` moves this clock together with those of its browsers; `cloud.letTimePass(20_000)` moves it alone.
 *
 * `state.ts` says what there is to read and change, `sample/` holds the accounts and homes, `paths/` the requests.
 */
import { createServer, type IncomingHttpHeaders, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { currentTime, letTimePass, pause, resetClock } from './clock.ts';
import { handlers } from './paths/all.ts';
import { type Crossing, crossPhoneNetwork } from './phone-network.ts';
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
  /** Milliseconds until the request is handled. An answer with nothing else is the usual one, late. */
  delay?: number;
  /** Milliseconds for which the answer, made at once, is on its way. */
  answerDelay?: number;
  /** Cut the connection at once: the request is lost, and nothing is done. */
  drop?: boolean;
  /** Do what is asked, then cut the connection: only the answer is lost. */
  dropAnswer?: boolean;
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
  /** Lets time pass at once: what becomes due in it happens, at its own moment. */
  letTimePass(ms: number): Promise<void>;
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
  /** By route, how many requests have crossed the phone's network. */
  let crossings: Record<string, number> = {};
  let answers: { route: string; how: Answer; left: number }[] = [];

  const server = createServer((incoming, outgoing) => {
    serve(incoming, outgoing).catch((error) => {
      log(`${incoming.method} ${pathOf(incoming)} failed: ${error instanceof Error ? error.stack : error}`);
      send(outgoing, 500, asPlain({ code: '500', message: '服务器内部错误', data: null }));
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
    const crossing = cross(request);
    await pauseFor(crossing.there + (how?.delay ?? 0));
    if (how?.drop || crossing.isRequestLost) {
      incoming.socket.destroy();
      return;
    }
    const { status, reply } = chosenAnswer(how) ?? (await usualAnswer(request));
    // It holds what was so when it was made, however long it is on its way.
    const made = asPlain(reply);
    await pauseFor(crossing.back + (how?.answerDelay ?? 0));
    if (how?.dropAnswer || crossing.isAnswerLost) incoming.socket.destroy();
    else send(outgoing, status, made);
  }

  function cross({ method, path }: SentRequest): Crossing {
    if (!state.hasPhoneNetwork) return { there: 0, back: 0, isRequestLost: false, isAnswerLost: false };
    const route = `${method} ${path}`;
    crossings[route] = (crossings[route] ?? 0) + 1;
    return crossPhoneNetwork(state.seed, route, crossings[route]);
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
    letTimePass,
    reset() {
      // Whoever still waits for an answer belongs to what is over.
      server.closeAllConnections();
      resetClock();
      Object.assign(state, freshState());
      requests.length = printed.length = 0;
      answers = [];
      crossings = {};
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
    at: currentTime(),
  };
}

/** Without a pause of nothing, which would still let others go first. */
const pauseFor = async (ms: number) => void (ms && (await pause(ms)));

/** What a test wants to be answered, if it does not want the usual. */
function chosenAnswer(how: Answer = {}): { status: number; reply: Reply } | undefined {
  const { status = 200, code = String(status), message = '', data = null } = how;
  if ('reply' in how) return { status, reply: new Plain(JSON.stringify(how.reply), 'application/json') };
  const isChosen = ['code', 'message', 'data', 'status'].some((field) => field in how);
  return isChosen ? { status, reply: { code, message, data } } : undefined;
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

const asPlain = (reply: Reply) =>
  reply instanceof Plain ? reply : new Plain(JSON.stringify(reply), 'application/json');

function send(outgoing: ServerResponse, status: number, { type, text }: Plain): void {
  if (outgoing.destroyed || outgoing.headersSent) return;
  outgoing.writeHead(status, { 'Content-Type': `${type}; charset=utf-8` }).end(text);
}
