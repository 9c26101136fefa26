import { createAction } from '@reduxjs/toolkit';

export const RESPONSE_HEADERS_ACTION = 'RESPONSE_HEADERS';

/** Published for every response, before its body is read. */
export const responseHeadersAction = createAction<Headers>(RESPONSE_HEADERS_ACTION);
export const isResponseHeadersAction = responseHeadersAction.match;
