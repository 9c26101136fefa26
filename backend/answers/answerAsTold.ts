/*
 * The rule in c.var decides how much of the real answer survives. An envelope in the rule replaces
 * it and next() is not called; otherwise the later handlers run first and their page is patched.
 * Headers come last, so they reach both kinds of answer.
 */
import { createMiddleware } from 'hono/factory';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import type { BackendEnv } from '../BackendEnv.ts';
import type { Rule } from '../control/Rule.ts';
import { envelope } from './envelope.ts';

/** Puts the content and the headers that a rule names into the answer. */
export const answerAsTold = createMiddleware<BackendEnv>(async (c, next) => {
  const { rule } = c.var;
  if (rule?.envelope) {
    c.res = envelope(c, rule.envelope);
  } else {
    await next();
    if (rule?.pageData || rule?.dataId) {
      const answer = (await c.res.json()) as ResponseEnvelope<PageResponse>;
      // The body was used up by json(), so a new response is built; passing c.res as init carries
      // over its status and headers.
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
