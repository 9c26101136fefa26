import type { Context } from 'hono';
import { createMiddleware } from 'hono/factory';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PageResponse } from '@/network/wire/page';
import type { BackendEnv } from '../BackendState.ts';
import type { Rule } from '../control/rules.ts';
import { sessionOf } from '../session/signIns.ts';

/** The answer to an API call: what was asked for, beside the session as it is now. */
export function envelope(c: Context<BackendEnv>, parts: ResponseEnvelope): Response {
  const { signIn, isSessionNew } = c.var;
  const id = c.req.header('x-request-id') ?? '';
  c.header('x-request-id', id);
  if (isSessionNew) {
    c.header('X-K-Action', 'ACK');
  }
  const body: ResponseEnvelope = {
    SESSION: sessionOf(signIn),
    'REQUEST-ID': id,
    ...parts,
  };
  return c.json(body);
}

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
