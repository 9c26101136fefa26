import { once } from 'node:events';
import { createServer, type IncomingHttpHeaders, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { runInThisContext } from 'node:vm';
import { setAapiBaseUrl } from '@/network/client/apiAddress';
import { createControl } from '../../backend/control/createControl';
import { spawnBackend } from '../../backend/spawnBackend';

/** How the server answers one request. */
export interface ScriptedAnswer {
  status?: number;
  headers?: Record<string, string>;
  /** A text is sent as it is, anything else as JSON. */
  body?: unknown;
  /** Breaks the connection: before the answer, or in the middle of its body. */
  drop?: 'answer' | 'body';
  /** Never answers. */
  hang?: boolean;
  /** The server answers after this promise has resolved. */
  after?: Promise<unknown>;
}

interface SentRequest {
  method: string | undefined;
  url: string | undefined;
  headers: IncomingHttpHeaders;
  body: string;
}

/**
 * Starts a server on this machine that gives each request the next of the scripted answers. The
 * last answer is repeated.
 */
export async function startScriptedServer() {
  overRealNetwork();
  let answers: ScriptedAnswer[] = [];
  const requests: SentRequest[] = [];
  const server = createServer((request, response) => {
    let body = '';
    request.on('data', (chunk) => {
      body += String(chunk);
    });
    request.on('end', () => {
      const { method, url, headers } = request;
      requests.push({ method, url, headers, body });
      const answer = answers.length > 1 ? answers.shift() : answers[0];
      void Promise.resolve(answer?.after).then(() => send(response, answer ?? {}));
    });
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    requests,
    script(next: ScriptedAnswer[]): void {
      answers = [...next];
      requests.length = 0;
    },
    close(): void {
      server.closeAllConnections();
      server.close();
    },
  };
}

/** Starts one scripted server for all tests of a file. The app uses it as its backend. */
export function serveScripts() {
  const server = {} as Awaited<ReturnType<typeof startScriptedServer>>;
  beforeAll(async () => {
    Object.assign(server, await startScriptedServer());
    setAapiBaseUrl(server.origin);
  });
  afterAll(() => server.close());
  return server;
}

function send(response: ServerResponse, answer: ScriptedAnswer): void {
  const { status = 200, headers, body = {}, drop, hang } = answer;
  if (hang) {
    return;
  }
  if (drop === 'answer') {
    response.socket?.destroy();
    return;
  }
  response.writeHead(status, { 'content-type': 'application/json', ...headers });
  const text = typeof body === 'string' ? body : JSON.stringify(body);
  if (drop === 'body') {
    response.write(text.slice(0, 1), () => response.socket?.destroy());
  } else {
    response.end(text);
  }
}

/** Starts the development backend for a test. */
export async function startDevelopmentBackend() {
  overRealNetwork();
  const { origin, stop } = await spawnBackend();
  return { origin: `${origin}/`, control: createControl(origin), stop };
}

/** Makes `fetch` send real requests from now on. The preset's own `fetch` calls a native module. */
function overRealNetwork(): void {
  globalThis.fetch = runInThisContext('fetch') as typeof fetch;
}
