/*
 * Turns the app's HTTP calls into questions for the page and action sources. Both main routes look
 * up a source by path or type, wait for its delay, and leave the answer to answerFrom, which also
 * refuses unknown sources and missing sign-ins. The start route and the SMS routes build their
 * envelopes directly and don't need a signed-in user.
 */
import { Hono } from 'hono';
import { setTimeout as wait } from 'node:timers/promises';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { PageFetchRequest } from '@/network/wire/page';
import type { UserStateRequest } from '@/network/wire/session';
import type { SmsMetadataResponse } from '@/network/wire/sms';
import { actionSources } from '../actions/index.ts';
import type { BackendEnv } from '../BackendState.ts';
import { pageSources } from '../pages/index.ts';
import { signIn, signOut } from '../session/signIns.ts';
import { envelope } from './envelope.ts';
import { landingOf } from './landingOf.ts';
import { answerFrom, callerOf } from './sources.ts';

/** The main calls of the app: page fetches, actions, its start and the reading of SMS. */
export const apiRoutes = new Hono<BackendEnv>()
  .post('/api/qzt/1/page/fetch', async (c) => {
    const { pageUri, requestContext = {} } = c.var.body as PageFetchRequest;
    // '/a?x=1' gives the path '/a' and the query 'x=1'; without a '?' the query is undefined and
    // becomes empty search parameters.
    const [path = '', query] = pageUri.split('?');
    const source = pageSources.get(path);
    if (source?.delay) {
      await wait(source.delay);
    }
    // A fixed status ends the call with an empty body, before answerFrom checks the sign-in.
    if (source?.status) {
      return c.body(null, source.status);
    }
    return answerFrom(c, source, {
      ...callerOf(c),
      path,
      query: new URLSearchParams(query),
      requestContext,
    });
  })
  .post('/api/qzt/1/action/view', async (c) => {
    const { actionRequestContext } = c.var.body as ActionRequestContext;
    const source = actionSources.get(actionRequestContext.type);
    if (source?.delay) {
      await wait(source.delay);
    }
    // hold needs the user's records, so it is skipped without a sign-in, and answerFrom then
    // settles whether the call is refused.
    if (source?.hold && c.var.signIn) {
      await source.hold(c.var.signIn.user.records);
    }
    return answerFrom(c, source, {
      ...callerOf(c),
      params: actionRequestContext,
      signIn: (user) => signIn(c, user),
      signOut: () => signOut(c),
      setHeader: (name, value) => c.header(name, value),
    });
  })
  .post('/1/user/state', (c) => {
    const { appEntryRequestContext } = c.var.body as UserStateRequest;
    // This has to be set before envelope runs, because envelope reads the flag to add the
    // X-K-Action header.
    c.set('isSessionNew', true);
    return envelope(c, { RESPONSE: landingOf(c.var.signIn?.user, appEntryRequestContext) });
  })
  .get('/api/kv/1/upi/sms/v2/collect/metadata', (c) => envelope(c, { RESPONSE: smsPlan }))
  .all('/api/kv/1/upi/sms/v2/insights/*', (c) => envelope(c, { RESPONSE: {} }));

/**
 * Two periods from which the app reads SMS. They are listed in the wrong order, so the app has to
 * sort them by their ranks.
 */
const smsPlan: SmsMetadataResponse = {
  smsMetadata: {
    requestId: 'r1',
    slots: [
      { id: 's2', rank: 1, from: 1, to: 2 },
      { id: 's1', rank: 0, from: 0, to: 1 },
    ],
    template: {},
    maxChunkSize: 0,
    encryptionContext: {},
  },
};
