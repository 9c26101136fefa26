import { createMiddleware } from 'hono/factory';
import type { BackendEnv } from '../BackendEnv.ts';
import { sealSymmetric, SYMMETRIC } from './symmetricForm.ts';

/** A request in the symmetric form is answered in the same, under the same key. */
export const answerInKind = createMiddleware<BackendEnv>(async (c, next) => {
  await next();
  const { symmetricKey } = c.var;
  if (symmetricKey && c.res.ok) {
    c.res = new Response(sealSymmetric(await c.res.text(), symmetricKey), {
      headers: {
        // Exactly so: with a blank in it, the app would take the text for JSON.
        'content-type': 'text/plain;charset=utf-8',
        'x-decx-type': SYMMETRIC,
        'x-decx-offset': String(symmetricKey.offset),
      },
    });
  }
});
