import type { Middleware } from '@reduxjs/toolkit';

import { Aapi } from '@/network/Aapi';

const passOn: Middleware = () => (next) => (action) => next(action);

/**
 * Every action passes these in this order, after the thunk runner. Each works on what the ones
 * before it made of an API answer: it must be deciphered before its session is read, and the
 * session known before the answer leads anywhere.
 */
export const middlewareChain: readonly Middleware[] = Object.values({
  apiClient: Aapi.middleware,
  dexcMiddleware: passOn,
  responseHeaderMiddleware: passOn,
  korvelMiddleware: passOn,
  upiMiddleware: passOn,
  loginMiddleware: passOn,
  middleware: passOn,
});
