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

/** Answers one kind of question; unless it is open, only to a signed-in user. */
type Source<Question, Answer> =
  | { open: true; answer: (question: Question & { user?: User }) => Answer }
  | { open?: false; answer: (question: Question & { user: User }) => Answer };

interface Caller {
  state: BackendState;
  /** This server's, as the phone knows it. */
  origin: string;
  isIOS: boolean;
  /** What the phone told of itself in the call's headers, by lower-case name. */
  header: (name: string) => string | undefined;
}

export interface PageVisit extends Caller {
  path: string;
  query: URLSearchParams;
  requestContext: Record<string, unknown>;
}

/** A page opened by somebody who is signed in. */
export type UserVisit = PageVisit & { user: User };

export type PageSource = Source<PageVisit, PageResponse> & {
  /** Milliseconds that every visitor waits. */
  delay?: number;
  /** Refuses every visitor. */
  status?: 500;
};

export interface ActionCall extends Caller {
  /** The action's parameters and the app's options, in one record. */
  params: ActionRequestContext['actionRequestContext'];
  /** The answer carries the new session. */
  signIn: (user: User) => void;
  signOut: () => void;
  /** A header for the answer. */
  setHeader: (name: string, value: string) => void;
}

export type ActionSource = Source<ActionCall, ActionResponse> & {
  /** Milliseconds that every caller waits. */
  delay?: number;
  /** What the answer to a user waits for. */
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

/** The answer of a source, or a refusal where there is none or its user has to sign in. */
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

/** Any page or action may bring data for the phone's own copies, if the phone asked for it. */
function envelopeWithData(c: Context<BackendEnv>, answer: unknown): Response {
  const { dataSyncRequests = [] } = c.var.body as { dataSyncRequests?: DataSyncRequest[] };
  // Of who is signed in now: the answer may have changed that.
  const records = c.var.signIn?.user.records;
  const dataSyncResponses = records ? answerDataSync(dataSyncRequests, records) : [];
  const data = dataSyncResponses.length > 0 ? { dataSyncResponses } : {};
  return envelope(c, { RESPONSE: { ...(answer as object), ...data } });
}
