import { createMiddleware } from 'hono/factory';
import { randomUUID } from 'node:crypto';
import type { TOKEN_GENERATION_ERROR_CODES } from '@/network/wire/npci';
import type { BackendEnv } from './BackendState.ts';

/** Gives signed-in phones the NPCI tokens and keys that they ask for in the headers of any call. */
export const answerNpci = createMiddleware<BackendEnv>((c, next) => {
  const { lifetime, tokenError, keyError } = c.var.state.npci;
  const user = c.var.signIn?.user;
  const challenge = c.req.header('x-npci-token-challenge');
  const expiry = String(Date.now() + lifetime);

  if (user && challenge && tokenError) {
    c.header('x-npci-token-generation-errored', tokenError);
  } else if (user && challenge) {
    // The NPCI library accepts a token only for the last challenge that it has given out.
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
export interface NpciSettings {
  /** How long a new token or key is valid, in milliseconds. */
  lifetime: number;
  /** If this is set, tokens are refused with this code. */
  tokenError?: TOKEN_GENERATION_ERROR_CODES;
  /** If this is set, keys are refused with this code. */
  keyError?: string;
}

const DAY = 24 * 60 * 60_000;

export function defaultNpciSettings(): NpciSettings {
  return { lifetime: DAY };
}
