import type { Context } from 'hono';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { ActionResponse } from '@/network/wire/answer';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import type { PageResponse } from '@/network/wire/page';
import type { BackendEnv, BackendState } from '../BackendState.ts';
import { answerDataSync } from '../dataSync/answerDataSync.ts';
import type { UserRecords } from '../dataSync/userRecords.ts';
import type { User } from '../session/users.ts';
import { envelope } from './envelope.ts';

/** Answers one kind of call. Only an `open` source also answers users who aren't signed in. */
type Source<Question, Answer> =
  | { open: true; answer: (question: Question & { user?: User }) => Answer }
  | { open?: false; answer: (question: Question & { user: User }) => Answer };

interface Caller {
  state: BackendState;
  /** The origin at which the phone reaches this server. */
  origin: string;
  isIOS: boolean;
  /** Reads a header of the call. */
  header: (name: string) => string | undefined;
}

export interface PageVisit extends Caller {
  path: string;
  query: URLSearchParams;
  requestContext: Record<string, unknown>;
}

/** A page fetch by a signed-in user. */
export type UserVisit = PageVisit & { user: User };

export type PageSource = Source<PageVisit, PageResponse> & {
  /** Milliseconds until the page is answered. */
  delay?: number;
  /** Makes every fetch of the page fail with this status. */
  status?: 500;
};

export interface ActionCall extends Caller {
  /** The action's parameters, merged with the options that the app adds. */
  params: ActionRequestContext['actionRequestContext'];
  /** Signs the user in. The answer then carries the new session. */
  signIn: (user: User) => void;
  signOut: () => void;
  /** Sets a header of the answer. */
  setHeader: (name: string, value: string) => void;
}

export type ActionSource = Source<ActionCall, ActionResponse> & {
  /** Milliseconds until the action runs. */
  delay?: number;
  /** The answer to a signed-in user waits until this promise has resolved. */
  hold?: (records: UserRecords) => Promise<void>;
};

export function callerOf(c: Context<BackendEnv>): Caller {
  return {
    state: c.var.state,
    origin: new URL(c.req.url).origin,
    isIOS: /\biOS\b/.test(c.req.header('x-user-agent') ?? ''),
    header: (name) => c.req.header(name),
  };
}

/**
 * Sends the answer of the source. The status is 404 if there is no source, and 401 if the user has
 * to sign in first.
 */
export function answerFrom<Question, Answer>(
  c: Context<BackendEnv>,
  source: Source<Question, Answer> | undefined,
  question: Question,
): Response {
  const user = c.var.signIn?.user;
  if (!source) {
    return c.body(null, 404);
  }
  if (source.open) {
    return envelopeWithData(c, source.answer({ ...question, user }));
  }
  return user ? envelopeWithData(c, source.answer({ ...question, user })) : c.body(null, 401);
}

/** With any page fetch or action, the app can also ask for data that it stores on the phone. */
function envelopeWithData(c: Context<BackendEnv>, answer: unknown): Response {
  const { dataSyncRequests = [] } = c.var.body as { dataSyncRequests?: DataSyncRequest[] };
  // The action may have signed a user in or out, so the user is read only now.
  const records = c.var.signIn?.user.records;
  const dataSyncResponses = records ? answerDataSync(dataSyncRequests, records, c.var.state) : [];
  const data = dataSyncResponses.length > 0 ? { dataSyncResponses } : {};
  return envelope(c, { RESPONSE: { ...(answer as object), ...data } });
}
