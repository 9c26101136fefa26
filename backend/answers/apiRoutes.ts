import { Hono } from 'hono';

import { actionSources } from '../actions/index.ts';
import type { BackendEnv } from '../BackendEnv.ts';
import { pageSources } from '../pages/index.ts';
import { createSignIn } from '../session/signIns.ts';
import { envelope } from './envelope.ts';
import { landingOf } from './landingOf.ts';
import { smsPlan } from './smsPlan.ts';
import { ask } from './Source.ts';
import type { ActionRequestContext } from '@/network/wire/ActionRequestContext';
import type { PageFetchRequest } from '@/network/wire/PageFetchRequest';
import type { UserStateRequest } from '@/network/wire/UserStateRequest';

/** The wire of the app. */
export const apiRoutes = new Hono<BackendEnv>()
  .post('/api/qzt/1/page/fetch', (c) => {
    const { pageUri, requestContext = {} } = c.var.request.body as PageFetchRequest;
    const [path = '', query] = pageUri.split('?');
    const visit = { path, query: new URLSearchParams(query), requestContext };
    const result = ask(pageSources.get(path), visit, c.var.signIn?.user);
    return 'answer' in result
      ? envelope(c, { RESPONSE: result.answer })
      : c.body(null, result.refusal);
  })
  .post('/api/qzt/1/action/view', (c) => {
    const { state, signIn, request } = c.var;
    if (typeof request.body !== 'object') {
      // The encrypted forms of a call are not understood yet.
      return c.body(null, 501);
    }
    const { actionRequestContext, dataSyncRequests = [] } = request.body as ActionRequestContext;
    const call = {
      params: actionRequestContext,
      dataSyncRequests,
      users: state.users,
      signIn: (user: (typeof state.users)[number]) => {
        const added = createSignIn(user);
        state.signIns.push(added);
        c.set('signIn', added);
        c.set('isSessionNew', true);
      },
      signOut: () => {
        state.signIns = state.signIns.filter((one) => one !== signIn);
        c.set('signIn', undefined);
      },
    };
    const result = ask(actionSources.get(actionRequestContext.type), call, signIn?.user);
    return 'answer' in result
      ? envelope(c, { RESPONSE: result.answer })
      : c.body(null, result.refusal);
  })
  .post('/1/user/state', (c) => {
    const { appEntryRequestContext } = c.var.request.body as UserStateRequest;
    c.set('isSessionNew', true);
    return envelope(c, { RESPONSE: landingOf(c.var.signIn?.user, appEntryRequestContext) });
  })
  .get('/api/kv/1/upi/sms/v2/collect/metadata', (c) => envelope(c, { RESPONSE: smsPlan }))
  .all('/api/kv/1/upi/sms/v2/insights/*', (c) => envelope(c, { RESPONSE: {} }));
