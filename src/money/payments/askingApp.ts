import type { ActionParams } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { IntentCloseData } from '@/network/wire/payment';

/** What another app that has asked for a payment still has to hear. It may hear only one result. */
export interface AskingApp {
  /** What it hears unless something else happens; none while no app waits. */
  end?: IntentCloseData;
  /** `end` is how the payment has ended. Otherwise it says that the user never paid. */
  isResult: boolean;
  /** When `end` reaches the other app, in epoch milliseconds. */
  dueAt: number;
  /** The address with which the payment was asked for. */
  uri?: string;
  /** Everything that was sent with a credential since, for whatever purpose, and isn't answered. */
  underWay: readonly object[];
  /** The payments that may have taken money, also those for apps that have asked before. */
  doubtful: readonly DoubtfulPayment[];
}

interface DoubtfulPayment {
  payment: object;
  /** The address with which it was asked for. */
  uri?: string;
  /** Nobody waits for it any longer than this, in epoch milliseconds. */
  until: number;
}

export const noAskingApp: AskingApp = { isResult: false, dueAt: 0, underWay: [], doubtful: [] };

/** A payment, or another operation that needs a credential. */
export interface StartedOperation {
  params?: ActionParams;
  /** A web page or the partner's cards, inside this app, have asked for it. */
  isAskedForInside?: boolean;
}

export type AskingAppEvent =
  /** An app asks, the user gives the payment up, or the server knows how it has ended. */
  | { type: 'END_GIVEN'; end: IntentCloseData; isResult: boolean }
  | { type: 'SENT'; payment: object; started: StartedOperation }
  | { type: 'ANSWERED'; payment: object; response?: ActionResponse }
  /** The bank has taken its time, and has then declined the payment to this address. */
  | { type: 'DECLINED_LATER'; paymentAddress: unknown };

export type AskingAppEffect =
  /** The other app gets this end once its time has passed. It takes the place of an earlier one. */
  | { type: 'END'; end: IntentCloseData }
  /** The other app hears nothing for now. */
  | { type: 'HOLD' };

type Transition = [AskingApp, AskingAppEffect?];

/** Long enough for everything that can happen to a payment. */
export const HOLD_MS = 24 * 60 * 60 * 1000;

/** What follows from an event at this time, in epoch milliseconds. */
export function askingAppReducer(app: AskingApp, event: AskingAppEvent, time: number): Transition {
  const doubtful = app.doubtful.filter(({ until }) => time < until);
  const current = { ...(app.dueAt <= time ? noAskingApp : app), doubtful };
  switch (event.type) {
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

/** Nobody can say that the payment has failed while it may have taken money. */
export const mayBeCancelled = (app: AskingApp): boolean =>
  !app.doubtful.some(({ uri }) => uri === app.uri);

/** Whether the app that asked last has heard by this time that the user doesn't pay. */
export const hasGivenUp = ({ end, isResult, dueAt }: AskingApp, time: number): boolean =>
  end !== undefined && !isResult && dueAt <= time;

/**
 * Whether this payment is for an app that has given up. The page that asks for the UPI PIN can stay
 * open for longer than that app waits.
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
    return endLater({ ...noAskingApp, uri, doubtful, end, isResult }, time);
  }
  if (end.isClientIntentTimeout) {
    const uri = end.intentPayData.intentUpiUri;
    // The same app may ask once more for an order that is perhaps paid already.
    const before = uri === app.uri ? app : { ...noAskingApp, doubtful: app.doubtful };
    const asked = { ...before, end, uri };
    return before.isResult ? [before] : isHeld(asked) ? hold(asked, time) : endLater(asked, time);
  }
  if (app.isResult) {
    return [app];
  }
  const truth = mayBeCancelled(app) ? end : { ...end, intentPayData: {} };
  return endLater({ ...app, end: truth }, time);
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
      underWay: [...without(app.underWay, payment), payment],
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
  const underWay = without(app.underWay, payment);
  const answeredApp = { ...app, underWay, doubtful };
  // The payment may have been for an app that has asked before this one.
  return app.underWay.includes(payment) ? goOn(answeredApp, time) : [answeredApp];
}

/** Whether the server says that the app that waits gets no money from this payment. */
function tookNothing({ actionSuccess, actionResponseContext }: ActionResponse = {}): boolean {
  return actionSuccess === false || actionResponseContext?.type === 'FAILED_TXN_RESPONSE';
}

function declinedLater(
  app: AskingApp,
  { paymentAddress }: EventOf<'DECLINED_LATER'>,
  time: number,
): Transition {
  const declined = app.doubtful.findLast(
    ({ payment, uri }) => uri === paymentAddress && !app.underWay.includes(payment),
  );
  if (!declined) {
    return [app];
  }
  const following = { ...app, doubtful: withoutDoubt(app.doubtful, declined.payment) };
  return paymentAddress === app.uri ? goOn(following, time) : [following];
}

/** The user can pay again, and has the whole time for that. */
const goOn = (app: AskingApp, time: number): Transition =>
  isHeld(app) ? [app] : endLater(app, time);

const isHeld = (app: AskingApp) => app.underWay.length > 0 || !mayBeCancelled(app);

function endLater(app: AskingApp, time: number): Transition {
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
