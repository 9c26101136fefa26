import { createAction, type Middleware } from '@reduxjs/toolkit';
import { limitWait } from '@/platform/async';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';

export const RESPONSE_HEADERS_ACTION = 'RESPONSE_HEADERS';

/** Dispatched with the headers of each successful response, unless its user has signed out. */
export const responseHeadersAction = createAction<Headers>(RESPONSE_HEADERS_ACTION);

/** Gives the UPI Lite wallet the update that any response may have for it in its headers. */
export const responseHeaderMiddleware: Middleware = () => (next) => (action) => {
  const arpc = responseHeadersAction.match(action) ? action.payload.get('arpc') : undefined;
  return arpc ? applyAndPassOn(arpc, () => next(action)) : next(action);
};

async function applyAndPassOn(arpc: string, passOn: () => unknown): Promise<unknown> {
  try {
    await limitWait(Promise.resolve(makeUpcall('updateCLAndSendBalanceFromHeader', arpc)));
  } catch (error) {
    console.error('errorType: ', error);
  }
  return passOn();
}
