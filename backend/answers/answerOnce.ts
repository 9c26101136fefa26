import { createMiddleware } from 'hono/factory';
import type { BackendEnv } from '../BackendState.ts';

const KEPT_ANSWERS = 300;

/** A repeated request takes effect only once. The repeat gets the first answer again. */
export const answerOnce = createMiddleware<BackendEnv>(async (c, next) => {
  const id = c.req.header('x-request-id');
  if (id === undefined) {
    return next();
  }
  const { answers } = c.var.state;
  const known = await answers.get(id);
  if (known) {
    return known.clone();
  }

  const { promise, resolve } = Promise.withResolvers<Response | undefined>();
  answers.set(id, promise);
  await next();
  if (c.res.status === 200) {
    resolve(c.res.clone());
    forgetOldest(answers);
  } else {
    // A request that failed has changed nothing, so a repeat may be carried out.
    answers.delete(id);
    resolve(undefined);
  }
  return undefined;
});

function forgetOldest(answers: Map<string, unknown>): void {
  for (const id of answers.keys()) {
    if (answers.size <= KEPT_ANSWERS) {
      return;
    }
    answers.delete(id);
  }
}
