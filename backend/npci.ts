import { createMiddleware } from 'hono/factory';
import { randomUUID } from 'node:crypto';
import type { TOKEN_GENERATION_ERROR_CODES } from '@/network/wire/npci';
import type { BackendEnv } from './BackendState.ts';

/** Hands NPCI tokens and keys to a signed-in phone: any call may ask for them in its headers. */
export const answerNpci = createMiddleware<BackendEnv>((c, next) => {
  const { lifetime, tokenError, keyError } = c.var.state.npci;
  const user = c.var.signIn?.user;
  const challenge = c.req.header('x-npci-token-challenge');
  const expiry = String(Date.now() + lifetime);

  if (user && challenge && tokenError) {
    c.header('x-npci-token-generation-errored', tokenError);
  } else if (user && challenge) {
    // The phone's library takes a token only for the challenge that it gave out last.
    c.header('x-npci-token', `token-${challenge}`);
    c.header('x-npci-token-expiry', expiry);
    c.header('x-npci-mobile-number', user.mobileNumber);
  }
  if (user && c.req.header('x-npci-generate-key') === 'true') {
    if (keyError) {
      c.header('x-npci-key-generation-errored', keyError);
    } else {
      c.header('x-npci-key', `key-${randomUUID()}`);
      c.header('x-npci-key-expiry', expiry);
    }
  }
  return next();
});

/** How the backend answers the app's requests for NPCI secrets. */
export interface NpciDesk {
  /** Milliseconds for which a new token or key holds. */
  lifetime: number;
  /** Refuses tokens, or keys, with this code. */
  tokenError?: TOKEN_GENERATION_ERROR_CODES;
  keyError?: string;
}

const DAY = 24 * 60 * 60_000;

export function createNpciDesk(): NpciDesk {
  return { lifetime: DAY };
}
