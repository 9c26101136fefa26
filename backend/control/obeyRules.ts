import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { HonoRequest } from 'hono';
import { createMiddleware } from 'hono/factory';
import { setTimeout as wait } from 'node:timers/promises';
import type { BackendEnv } from '../BackendEnv.ts';
import type { ReceivedRequest } from './ReceivedRequest.ts';
import { takeRule } from './takeRule.ts';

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
  return rule?.status === undefined ? undefined : new Response(null, { status: rule.status });
});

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
