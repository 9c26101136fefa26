import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { HonoRequest } from 'hono';
import { createMiddleware } from 'hono/factory';
import { setTimeout as wait } from 'node:timers/promises';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncRequest, DataSyncType } from '@/network/wire/dataSync';
import type { PageData, PageResponse } from '@/network/wire/page';
import { envelope } from '../answers/envelope.ts';
import type { BackendEnv } from '../BackendState.ts';

/** Makes some of the coming requests go another way. Of several that match, the oldest counts. */
export interface Rule {
  /** Only fetches of this page (its path, without a query). */
  page?: string;
  /** Only calls of this action type, or of one of these. An encrypted call doesn't show its own. */
  action?: string | readonly string[];
  /** Only requests to this path; without any of the three, every API call. */
  path?: string;
  /** Of those only the ones that bring such data for the phone's own copies. */
  asksFor?: DataSyncType;
  /** For that many requests; without it, until the next reset. */
  times?: number;
  /** Milliseconds before the answer. */
  delay?: number;
  /** Refuses the request with this status: nothing else happens. */
  status?: number;
  /** Does what was asked, then answers with this status all the same. */
  statusAfter?: number;
  /** Does what was asked, then breaks the connection in place of answering. */
  drop?: boolean;
  /**
   * More headers for the answer. After an `arpc` the app reports its wallet's balance by a call: if
   * that is answered with one too, it never ends.
   */
  headers?: Record<string, string>;
  /** Answers with these parts, in place of doing what was asked. */
  envelope?: ResponseEnvelope;
  /** Laid over what a page says of itself, such as the lifetimes of its copies. */
  pageData?: PageData;
  /** Version that every slot of a page gets. */
  dataId?: string;
}

/** A request as the backend got it. */
export interface ReceivedRequest {
  method: string;
  /** Without the query. */
  path: string;
  query: Record<string, string | undefined>;
  /** By lower-case name. */
  headers: Record<string, string | undefined>;
  /** Parsed when it is JSON, else as text. */
  body?: unknown;
}

const KEPT_REQUESTS = 1000;

/** Notes every request, and holds up, refuses or drops those that a rule is for. */
export const obeyRules = createMiddleware<BackendEnv>(async (c, next) => {
  const { requests, rules } = c.var.state;
  const request = await receive(c.req);
  requests.push(request);
  requests.splice(0, requests.length - KEPT_REQUESTS);
  c.set('request', request);

  const rule = takeRule(rules, request);
  c.set('rule', rule);
  const headersBefore = new Headers(c.res.headers);
  if (rule?.status === undefined) {
    await next();
  }
  if (rule?.delay !== undefined) {
    await wait(rule.delay);
  }
  if (rule?.drop) {
    c.env.incoming.socket.destroy();
    return RESPONSE_ALREADY_SENT;
  }
  if (rule?.statusAfter !== undefined) {
    // Nothing of the true answer may stay, headers included.
    c.res = undefined;
    c.res = new Response(null, { status: rule.statusAfter, headers: headersBefore });
  }
  return rule?.status === undefined ? undefined : new Response(null, { status: rule.status });
});

/** Puts the content and the headers that a rule names into the answer. */
export const answerAsTold = createMiddleware<BackendEnv>(async (c, next) => {
  const { rule } = c.var;
  if (rule?.envelope) {
    c.res = envelope(c, rule.envelope);
  } else {
    await next();
    if (rule?.pageData || rule?.dataId) {
      const answer = (await c.res.json()) as ResponseEnvelope<PageResponse>;
      c.res = Response.json({ ...answer, RESPONSE: altered(answer.RESPONSE, rule) }, c.res);
    }
  }
  for (const [name, value] of Object.entries(rule?.headers ?? {})) {
    c.header(name, value);
  }
});

function altered(page: PageResponse | undefined, { pageData, dataId }: Rule): PageResponse {
  return {
    ...page,
    pageData: { ...page?.pageData, ...pageData },
    slots: page?.slots?.map((slot) => (dataId === undefined ? slot : { ...slot, dataId })),
  };
}

/** Of two rules for the same calls that both stay, only the newer one can be meant. */
export function addRule(rules: Rule[], added: Rule): void {
  const lasting = ({ times, page, action, path, asksFor }: Rule) =>
    times === undefined && JSON.stringify([page, action, path, asksFor]);
  const index = rules.findIndex((rule) => lasting(rule) && lasting(rule) === lasting(added));
  rules.splice(index < 0 ? rules.length : index, 1, added);
}

/** The rule for a request, if any; one that has served its times leaves the list. */
function takeRule(rules: Rule[], request: ReceivedRequest): Rule | undefined {
  const index = rules.findIndex((rule) => isFor(rule, request));
  const rule = rules[index];
  if (rule?.times !== undefined) {
    rule.times -= 1;
    if (rule.times <= 0) {
      rules.splice(index, 1);
    }
  }
  return rule;
}

function isFor({ page, action, path, asksFor }: Rule, request: ReceivedRequest): boolean {
  if (asksFor !== undefined && !dataTypesIn(request.body).includes(asksFor)) {
    return false;
  }
  if (page !== undefined) {
    return pageOf(request.body) === page;
  }
  if (action !== undefined) {
    return [action].flat().includes(actionOf(request.body) ?? '');
  }
  return path === undefined ? /^\/(api|1)\//.test(request.path) : request.path === path;
}

function pageOf(body: unknown): string | undefined {
  return (body as { pageUri?: string } | undefined)?.pageUri?.split('?')[0];
}

function actionOf(body: unknown): string | undefined {
  return (body as { actionRequestContext?: { type?: string } } | undefined)?.actionRequestContext
    ?.type;
}

function dataTypesIn(body: unknown): DataSyncType[] {
  const { dataSyncRequests = [] } = (body ?? {}) as { dataSyncRequests?: DataSyncRequest[] };
  return dataSyncRequests.map(({ type }) => type);
}

async function receive(request: HonoRequest): Promise<ReceivedRequest> {
  return {
    method: request.method,
    path: request.path,
    query: request.query(),
    headers: request.header(),
    body: parsed(await request.text()),
  };
}

function parsed(text: string): unknown {
  if (text === '') {
    return undefined;
  }
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
