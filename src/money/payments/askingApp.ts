import type { ActionParams } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { IntentCloseData } from '@/network/wire/payment';

/** Another app that has asked for a payment. It gets one result at most. */
export interface AskingApp {
  /** The result that the app gets unless something else happens. Missing while no app waits. */
  end?: IntentCloseData;
  /** Whether `end` says how the payment went. Otherwise it says that the user didn't pay. */
  isResult: boolean;
  /** When the app gets `end`, in epoch milliseconds. */
  dueAt: number;
  /** The `upi:` link with which the app asked for the payment. */
  uri?: string;
  /**
   * The operations that were sent with a credential since the app asked, and have no answer yet.
   */
  unanswered: readonly object[];
  /** Payments that may have taken money, including those for apps that asked earlier. */
  doubtful: readonly DoubtfulPayment[];
}

interface DoubtfulPayment {
  payment: object;
  /** The link with which the payment was asked for. */
  uri?: string;
  /** When this payment stops holding back the news of a failure, in epoch milliseconds. */
  until: number;
}

export const noAskingApp: AskingApp = { isResult: false, dueAt: 0, unanswered: [], doubtful: [] };

/** A payment, or another operation that needs a credential. */
export interface StartedOperation {
  params?: ActionParams;
  /** Whether a web page or the partner's cards inside this app have asked for it. */
  isAskedForInside?: boolean;
}

export type AskingAppEvent =
  /**
   * Another app asks for something. The phone would give it what is scheduled for the app before it.
   */
  | { type: 'ASKED' }
  /** An app asks for a payment, the user cancels it, or the server says how it has ended. */
  | { type: 'END_GIVEN'; end: IntentCloseData; isResult: boolean }
  | { type: 'SENT'; payment: object; started: StartedOperation }
  | { type: 'ANSWERED'; payment: object; response?: ActionResponse }
  /** The bank has declined the payment to this address, but only after some time. */
  | { type: 'DECLINED_LATER'; paymentAddress: unknown };

type AskingAppEffect =
  /**
   * Give the other app this result after its `intentClosePageTimeout`, in place of any earlier one.
   */
  | { type: 'END'; end: IntentCloseData }
  /** Tell the other app nothing for now. */
  | { type: 'HOLD' };

type Transition = [AskingApp, AskingAppEffect?];

/** How long results are kept back at most. Every payment has been settled by then. */
export const HOLD_MS = 24 * 60 * 60 * 1000;

/** Handles an event that happens at `time`, in epoch milliseconds. */
export function askingAppReducer(app: AskingApp, event: AskingAppEvent, time: number): Transition {
  const doubtful = app.doubtful.filter(({ until }) => time < until);
  const current = { ...(app.dueAt <= time ? noAskingApp : app), doubtful };
  switch (event.type) {
    case 'ASKED':
      return current.end ? hold({ ...noAskingApp, doubtful }, time) : [current];
    case 'END_GIVEN':
      return endGiven(current, event, time);
    case 'SENT':
      return sent(current, event, time);
    case 'ANSWERED':
      return answered(current, event, time);
    case 'DECLINED_LATER':
      return declinedLater(current, event, time);
  }
}

/** Returns false while the payment may have taken money: no app may be told then that it failed. */
export const mayBeCancelled = (app: AskingApp): boolean =>
  !app.doubtful.some(({ uri }) => uri === app.uri);

/** Whether the app that asked last has been told by `time` that the user didn't pay. */
export const hasGivenUp = ({ end, isResult, dueAt }: AskingApp, time: number): boolean =>
  end !== undefined && !isResult && dueAt <= time;

/**
 * Whether this payment is for an app that has already been told that it failed. The page for the
 * UPI PIN can stay open for longer than that app waits.
 */
export const isTooLate = (app: AskingApp, started: StartedOperation, time: number): boolean =>
  hasGivenUp(app, time) &&
  started.params?.mode === 'INTENT' &&
  started.params.paymentAddress === app.uri &&
  !started.isAskedForInside;

type EventOf<Type extends AskingAppEvent['type']> = Extract<AskingAppEvent, { type: Type }>;

function endGiven(
  app: AskingApp,
  { end, isResult }: EventOf<'END_GIVEN'>,
  time: number,
): Transition {
  if (isResult) {
    const { uri } = app;
    const doubtful = app.doubtful.filter((other) => other.uri !== uri);
    return scheduleEnd({ ...noAskingApp, uri, doubtful, end, isResult }, time);
  }
  if (end.isClientIntentTimeout) {
    const uri = end.intentPayData.intentUpiUri;
    // An app may ask twice with the same link, although the first payment may have taken money. So
    // what is known about that payment must not be forgotten.
    const before = uri === app.uri ? app : { ...noAskingApp, doubtful: app.doubtful };
    const asked = { ...before, end, uri };
    return before.isResult
      ? [before]
      : mustHold(asked)
        ? hold(asked, time)
        : scheduleEnd(asked, time);
  }
  if (app.isResult) {
    return [app];
  }
  const truth = mayBeCancelled(app) ? end : { ...end, intentPayData: {} };
  return scheduleEnd({ ...app, end: truth }, time);
}

function sent(app: AskingApp, { payment, started }: EventOf<'SENT'>, time: number): Transition {
  if (!app.end || app.isResult) {
    return [app];
  }
  const { uri } = app;
  const { params, isAskedForInside } = started;
  const isForApp =
    !isAskedForInside && (params?.mode === 'INTENT' || (uri && params?.paymentAddress === uri));
  return hold(
    {
      ...app,
      unanswered: [...without(app.unanswered, payment), payment],
      doubtful: isForApp
        ? [...withoutDoubt(app.doubtful, payment), { payment, uri, until: time + HOLD_MS }]
        : app.doubtful,
    },
    time,
  );
}

function answered(
  app: AskingApp,
  { payment, response }: EventOf<'ANSWERED'>,
  time: number,
): Transition {
  const doubtful = tookNothing(response) ? withoutDoubt(app.doubtful, payment) : app.doubtful;
  const unanswered = without(app.unanswered, payment);
  const answeredApp = { ...app, unanswered, doubtful };
  // If the payment isn't in the list, it was sent before the present app asked. That app doesn't
  // wait longer because of it.
  return app.unanswered.includes(payment) ? restartWait(answeredApp, time) : [answeredApp];
}

/** Whether the server says that this payment took no money. */
export function tookNothing({
  actionSuccess,
  actionResponseContext,
}: ActionResponse = {}): boolean {
  return actionSuccess === false || actionResponseContext?.type === 'FAILED_TXN_RESPONSE';
}

function declinedLater(
  app: AskingApp,
  { paymentAddress }: EventOf<'DECLINED_LATER'>,
  time: number,
): Transition {
  const declined = app.doubtful.findLast(
    ({ payment, uri }) => uri === paymentAddress && !app.unanswered.includes(payment),
  );
  if (!declined) {
    return [app];
  }
  const nextApp = { ...app, doubtful: withoutDoubt(app.doubtful, declined.payment) };
  return paymentAddress === app.uri ? restartWait(nextApp, time) : [nextApp];
}

/**
 * The user can pay again, so the other app waits for the whole time once more. Nothing changes
 * while an answer is missing or money may have been taken.
 */
const restartWait = (app: AskingApp, time: number): Transition =>
  mustHold(app) ? [app] : scheduleEnd(app, time);

const mustHold = (app: AskingApp) => app.unanswered.length > 0 || !mayBeCancelled(app);

function scheduleEnd(app: AskingApp, time: number): Transition {
  const { end } = app;
  return end
    ? [
        { ...app, dueAt: time + (end.intentClosePageTimeout ?? 0) },
        { type: 'END', end },
      ]
    : [app];
}

const hold = (app: AskingApp, time: number): Transition => [
  { ...app, dueAt: time + HOLD_MS },
  { type: 'HOLD' },
];

const without = (payments: readonly object[], payment: object) =>
  payments.filter((other) => other !== payment);

const withoutDoubt = (doubtful: readonly DoubtfulPayment[], payment: object) =>
  doubtful.filter((other) => other.payment !== payment);
