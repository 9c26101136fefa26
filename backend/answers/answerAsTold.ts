import { createMiddleware } from 'hono/factory';

import type { BackendEnv } from '../BackendEnv.ts';
import { envelope } from './envelope.ts';

/** Puts the content and the headers that a rule names into the answer. */
export const answerAsTold = createMiddleware<BackendEnv>(async (c, next) => {
  const { rule } = c.var;
  if (rule?.envelope) {
    c.res = envelope(c, rule.envelope);
  } else {
    await next();
  }
  for (const [name, value] of Object.entries(rule?.headers ?? {})) {
    c.header(name, value);
  }
});
