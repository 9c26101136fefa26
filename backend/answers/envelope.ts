import type { Context } from 'hono';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { BackendEnv } from '../BackendState.ts';
import { sessionOf } from '../session/signIns.ts';

/** The answer to an API call. Beside the requested parts it always holds the current session. */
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
