import type { Context } from 'hono';
import type { BackendEnv } from '../BackendEnv.ts';
import { envelope } from './envelope.ts';
import type { Source } from './Source.ts';

/** The answer of a source, or a refusal where there is none or its user has to sign in. */
export function answerFrom<Question, Answer>(
  c: Context<BackendEnv>,
  source: Source<Question, Answer> | undefined,
  question: Question,
): Response {
  const user = c.var.signIn?.user;
  if (!source) {
    return c.body(null, 404);
  }
  if (source.open) {
    return envelope(c, { RESPONSE: source.answer({ ...question, user }) });
  }
  return user ? envelope(c, { RESPONSE: source.answer({ ...question, user }) }) : c.body(null, 401);
}
