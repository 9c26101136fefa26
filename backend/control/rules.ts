import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { HonoRequest } from 'hono';
import { createMiddleware } from 'hono/factory';
import { setTimeout as wait } from 'node:timers/promises';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncRequest, DataSyncType } from '@/network/wire/dataSync';
import type { PageData, PageResponse } from '@/network/wire/page';
import { envelope } from '../answers/envelope.ts';
import type { BackendEnv } from '../BackendState.ts';

/**
 * Changes how some of the coming requests are answered. If several rules match, the oldest one
 * counts.
 */
export interface Rule {
  /** Only fetches of the page with this path, whatever its query. */
  page?: string;
  /**
   * Only calls with this action type, or one of these. The type of an encrypted call isn't visible
   * here.
   */
  action?: string | readonly string[];
  /**
   * Only requests to this path. Without `page`, `action` and `path`, the rule matches every API
   * call.
   */
  path?: string;
  /** Only requests that also ask for this type of data, to update the phone's own copies. */
  asksFor?: DataSyncType;
  /** How many requests the rule is for. Without this, it stays until the next reset. */
  times?: number;
  /** How long the answer is held back, in milliseconds. */
  delay?: number;
  /** Refuses the request with this status, and does nothing else. */
  status?: number;
  /** Does what was asked, but then answers with this status. */
  statusAfter?: number;
  /** Does what was asked, but then breaks the connection without an answer. */
  drop?: boolean;
  /**
   * Additional headers of the answer. An `arpc` makes the app report its wallet's balance in
   * another call. If the answer to that call also had an `arpc`, the calls would never end.
   */
  headers?: Record<string, string>;
  /** Answers with this content, and does nothing else. */
  envelope?: ResponseEnvelope;
  /** Replaces fields of the page's own `pageData`, such as the lifetimes of its copies. */
  pageData?: PageData;
  /** The `dataId` (version) that all slots of a page get. */
  dataId?: string;
}

/** A request as the backend has received it. */
export interface ReceivedRequest {
  method: string;
  /** The path without its query. */
  path: string;
  query: Record<string, string | undefined>;
  /** The headers by their names in lower case. */
  headers: Record<string, string | undefined>;
  /** The parsed JSON, or the text if it is no JSON. */
  body?: unknown;
}

const KEPT_REQUESTS = 1000;

/** Records every request, and delays, refuses or drops those that a rule matches. */
export const applyRules = createMiddleware<BackendEnv>(async (c, next) => {
  const { requests, rules } = c.var.state;
  const request = await recordOf(c.req);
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
    // Setting a new answer would copy the headers of the old one, so the old one is removed first.
    c.res = undefined;
    c.res = new Response(null, { status: rule.statusAfter, headers: headersBefore });
  }
  return rule?.status === undefined ? undefined : new Response(null, { status: rule.status });
});

/** Puts the content and headers of the request's rule into the answer. */
export const alterAnswer = createMiddleware<BackendEnv>(async (c, next) => {
  const { rule } = c.var;
  if (rule?.envelope) {
    c.res = envelope(c, rule.envelope);
  } else {
    await next();
    if (rule?.pageData || rule?.dataId) {
      const answer = (await c.res.json()) as ResponseEnvelope<PageResponse>;
      c.res = Response.json({ ...answer, RESPONSE: alterPage(answer.RESPONSE, rule) }, c.res);
    }
  }
  for (const [name, value] of Object.entries(rule?.headers ?? {})) {
    c.header(name, value);
  }
});

function alterPage(page: PageResponse | undefined, { pageData, dataId }: Rule): PageResponse {
  return {
    ...page,
    pageData: { ...page?.pageData, ...pageData },
    slots: page?.slots?.map((slot) => (dataId === undefined ? slot : { ...slot, dataId })),
  };
}

/**
 * Adds a rule. If it has no `times`, it replaces such a rule for the same requests, which would
 * otherwise always count because it is older.
 */
export function addRule(rules: Rule[], added: Rule): void {
  const lasting = ({ times, page, action, path, asksFor }: Rule) =>
    times === undefined && JSON.stringify([page, action, path, asksFor]);
  const index = rules.findIndex((rule) => lasting(rule) && lasting(rule) === lasting(added));
  rules.splice(index < 0 ? rules.length : index, 1, added);
}

/**
 * Returns the first rule that matches the request. A rule that has been used `times` times is
 * removed.
 */
function takeRule(rules: Rule[], request: ReceivedRequest): Rule | undefined {
  const index = rules.findIndex((rule) => matches(rule, request));
  const rule = rules[index];
  if (rule?.times !== undefined) {
    rule.times -= 1;
    if (rule.times <= 0) {
      rules.splice(index, 1);
    }
  }
  return rule;
}

function matches({ page, action, path, asksFor }: Rule, request: ReceivedRequest): boolean {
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

async function recordOf(request: HonoRequest): Promise<ReceivedRequest> {
  return {
    method: request.method,
    path: request.path,
    query: request.query(),
    headers: request.header(),
    body: parseBody(await request.text()),
  };
}

function parseBody(text: string): unknown {
  if (text === '') {
    return undefined;
  }
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
