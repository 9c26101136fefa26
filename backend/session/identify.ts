import { createMiddleware } from 'hono/factory';
import type { BackendEnv } from '../BackendEnv.ts';
import { refresh } from './signIns.ts';

/** Finds who asks. An outdated access token must be repeated with the refresh token. */
export const identify = createMiddleware<BackendEnv>(async (c, next) => {
  const { signIns } = c.var.state;
  const accessToken = c.req.header('at') ?? '';
  const refreshToken = c.req.header('rt');

  if (refreshToken !== undefined) {
    const signIn = signIns.find((one) => one.refreshToken === refreshToken);
    if (!signIn) {
      return c.body(null, 401);
    }
    refresh(c, signIn);
    return next();
  }
  if (signIns.some(({ outdated }) => outdated.has(accessToken))) {
    return new Response(null, { status: 206 });
  }
  c.set(
    'signIn',
    signIns.find((one) => one.accessToken === accessToken),
  );
  return next();
});
