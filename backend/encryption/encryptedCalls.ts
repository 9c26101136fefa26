import type { Context } from 'hono';
import { createMiddleware } from 'hono/factory';
import type { BackendEnv } from '../BackendState.ts';
import { openHybrid } from './hybridForm.ts';
import { openSymmetric, sealSymmetric, SYMMETRIC } from './symmetricForm.ts';

/**
 * Reads the body of the request, and decrypts it in the way that its headers name. Refuses a body
 * that can't be read like that.
 */
export const readBody = createMiddleware<BackendEnv>(async (c, next) => {
  try {
    c.set('body', opened(c));
  } catch {
    return c.body(null, 400);
  }
  return next();
});

function opened(c: Context<BackendEnv>): unknown {
  const { request, signIn } = c.var;
  const header = (name: string) => c.req.header(name) ?? '';
  if (header('x-request-encrypted') === 'true') {
    const [password, keyId] = [header('x-encrypted-password'), header('x-encryption-key-id')];
    return JSON.parse(openHybrid(String(request.body), password, keyId));
  }
  if (header('x-decx-type') === SYMMETRIC) {
    const key = {
      accountId: signIn?.user.accountId ?? '',
      offset: Number(header('x-decx-offset')),
    };
    c.set('symmetricKey', key);
    return JSON.parse(openSymmetric(String(request.body), key));
  }
  return request.body;
}

/** Encrypts the answer to a request that came in the symmetric form, with the same key. */
export const encryptAnswer = createMiddleware<BackendEnv>(async (c, next) => {
  await next();
  const { symmetricKey } = c.var;
  if (symmetricKey && c.res.ok) {
    c.res = new Response(sealSymmetric(await c.res.text(), symmetricKey), {
      headers: {
        // This must be written without a space. Otherwise the app would take the text for JSON.
        'content-type': 'text/plain;charset=utf-8',
        'x-decx-type': SYMMETRIC,
        'x-decx-offset': String(symmetricKey.offset),
      },
    });
  }
});
