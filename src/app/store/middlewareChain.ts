import type { Middleware } from '@reduxjs/toolkit';
import { Aapi } from '@/network/client/Aapi';
import { middleware } from '@/network/middlewares/commonMiddleware';
import { dexcMiddleware } from '@/network/middlewares/dexcMiddleware';
import { korvelMiddleware } from '@/network/middlewares/korvelMiddleware';
import { responseHeaderMiddleware } from '@/network/middlewares/responseHeaderMiddleware';
import { upiMiddleware } from '@/network/middlewares/upiMiddleware';
import { loginMiddleware } from '@/network/routing/loginMiddleware';

/**
 * Every action passes these in this order, after the thunk runner. Each works on what the ones
 * before it made of an API answer: it must be deciphered before its session is read, and the
 * session known before the answer leads anywhere.
 */
export const middlewareChain: readonly Middleware[] = [
  Aapi.middleware,
  dexcMiddleware,
  responseHeaderMiddleware,
  korvelMiddleware,
  upiMiddleware,
  loginMiddleware,
  middleware,
];
