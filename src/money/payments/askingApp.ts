import { isMandate } from '@/money/scan/upiUri';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { IntentCloseData } from '@/network/wire/payment';

/** Another app that has asked for a payment or a mandate. */
export interface AskingApp {
  /** The `upi:` link with which the app has asked. It stays known after the app has its result. */
  link?: string;
  /**
   * The result that the app gets unless something else happens. Missing if no app waits, or if it
   * waits for a mandate, which has no time limit.
   */
  end?: IntentCloseData;
  /** Whether `end` says how the payment went. Otherwise it says that the user didn't pay. */
  isResult: boolean;
  /** When the app gets `end`, in epoch milliseconds. */
  dueAt: number;
  /** The operations that may still succeed, or whose success hasn't been told to their app yet. */
  open: readonly OpenOperation[];
}

/** An operation that was sent with a credential, such as a payment. */
interface OpenOperation {
  operation: object;
  /** The link of the app that waited when the operation was sent. */
  link?: string;
  /** Whether the operation may do what that app asks for. Otherwise, it is open until any answer. */
  isForApp: boolean;
  isAnswered: boolean;
}

export const noAskingApp: AskingApp = { isResult: false, dueAt: Infinity, open: [] };

export type AskingAppEvent =
  | { type: 'ASKED'; link: string }
  /** The amount page has opened. `end` is what the app hears if the user doesn't pay in time. */
  | { type: 'WAIT_BEGUN'; end: IntentCloseData }
  | { type: 'CANCELLED'; end: IntentCloseData }
  | { type: 'RESULT_KNOWN'; end: IntentCloseData }
  /**
   * `started` is the action with which the operation began. `isForOthers` is true if that was before
   * the app asked, or for somebody inside this app.
   */
  | { type: 'SENT'; operation: object; started: Action; isForOthers: boolean }
  | { type: 'ANSWERED'; operation: object; response?: ActionResponse }
  /** The bank has declined the payment for this link, but only after some time. */
  | { type: 'DECLINED_LATER'; link: unknown };

/** What the other app hears after `delay` milliseconds, in place of anything scheduled before. */
interface ScheduledEnd {
  /** Missing if nobody can say yet how the payment will end. */
  end?: IntentCloseData;
  delay: number;
}

type Transition = [AskingApp, ScheduledEnd?];

/** How long an app hears nothing at most if nobody can say how its payment will end. */
export const HOLD_MS = 24 * 60 * 60 * 1000;

/** Handles an event that happens at `time`, in epoch milliseconds. */
export function askingAppReducer(app: AskingApp, event: AskingAppEvent, time: number): Transition {
  return (rules[event.type] as Rule)(time < app.dueAt ? app : afterEnd(app), event, time);
}

/** Once an app has got its result, its operations no longer hold back the news of a failure. */
const afterEnd = ({ link, isResult, open }: AskingApp): AskingApp => ({
  ...noAskingApp,
  link,
  open: isResult ? open.filter((one) => one.link !== link) : open,
});

type Rule<Type extends AskingAppEvent['type'] = AskingAppEvent['type']> = (
  app: AskingApp,
  event: Extract<AskingAppEvent, { type: Type }>,
  time: number,
) => Transition;

const rules: { readonly [Type in AskingAppEvent['type']]: Rule<Type> } = {
  ASKED({ end, open }, { link }, time) {
    const app = { ...noAskingApp, link, open };
    // The phone would give the new app what is scheduled for the one before it.
    return end ? hold(app, time) : [app];
  },

  WAIT_BEGUN(app, { end }, time) {
    const link = end.intentPayData.intentUpiUri;
    const asking = link === app.link ? app : { ...noAskingApp, link, open: app.open };
    return wait(asking.isResult ? asking : { ...asking, end }, time);
  },

  CANCELLED(app, { end }, time) {
    const isOnItsWay = openFor(app).some((one) => one.isForApp && !one.isAnswered);
    if (app.isResult || isOnItsWay) {
      return [app];
    }
    return give(app, mayCancel(app) ? end : { ...end, intentPayData: {} }, time);
  },

  RESULT_KNOWN: (app, { end }, time) => give({ ...app, isResult: true }, end, time),

  SENT(app, { operation, started, isForOthers }, time) {
    const isForApp = !isForOthers && isAskedFor(app.link, started);
    // A call that is sent once more is still for the app that had asked for it.
    const before = app.open.find((one) => one.operation === operation);
    const { link } = app;
    const sent = { operation, link, isForApp, ...before, isAnswered: false };
    return wait({ ...app, open: [...app.open.filter((one) => one !== before), sent] }, time);
  },

  ANSWERED(app, { operation, response }, time) {
    const sent = app.open.find((one) => one.operation === operation);
    if (!sent?.isForApp || tookNothing(response)) {
      return drop(app, sent, time);
    }
    const answered = { ...sent, isAnswered: true };
    return [{ ...app, open: app.open.map((one) => (one === sent ? answered : one)) }];
  },

  DECLINED_LATER: (app, { link }, time) =>
    drop(
      app,
      app.open.findLast((one) => one.isForApp && one.link === link),
      time,
    ),
};

const openFor = ({ link, open }: AskingApp) => open.filter((one) => one.link === link);

/** Returns false if the payment may have taken money: no app may be told then that it failed. */
export const mayCancel = (app: AskingApp): boolean =>
  !openFor(app).some(({ isForApp }) => isForApp);

/** Whether the result is known, but not given yet. */
export const isCountingDown = ({ isResult, dueAt }: AskingApp, time: number): boolean =>
  isResult && time < dueAt;

/** Whether the app that asked last has been told by `time` that the user didn't pay. */
export const hasGivenUp = ({ end, isResult, dueAt }: AskingApp, time: number): boolean =>
  end !== undefined && !isResult && dueAt <= time;

/**
 * Whether this payment is for an app that has already been told that it failed. The page for the
 * UPI PIN can stay open for longer than that app waits.
 */
export const isTooLate = (app: AskingApp, started: Action, time: number): boolean =>
  hasGivenUp(app, time) && isPaymentFor(app.link, started);

/** Whether this action starts the payment that the link asks for. */
export const isPaymentFor = (link: string | undefined, { params }: Action): boolean =>
  params?.mode === 'INTENT' && params.paymentAddress === link;

/** Whether this may do what another app asks for by the link. */
const isAskedFor = (link = '', { type, params }: Action) =>
  isMandate(link)
    ? type.startsWith('KVUPI__AUTOPAY_')
    : link !== '' && (params?.mode === 'INTENT' || params?.paymentAddress === link);

/** Whether the server says that this payment took no money. */
export function tookNothing({
  actionSuccess,
  actionResponseContext,
}: ActionResponse = {}): boolean {
  return actionSuccess === false || actionResponseContext?.type === 'FAILED_TXN_RESPONSE';
}

/** Forgets an operation that hasn't done what its app asks for. The user can try again. */
function drop(app: AskingApp, dropped: OpenOperation | undefined, time: number): Transition {
  const next = { ...app, open: app.open.filter((one) => one !== dropped) };
  return dropped && dropped.link === app.link ? wait(next, time) : [next];
}

/** Lets the app wait for the whole time once more, or longer while an operation is open. */
function wait(app: AskingApp, time: number): Transition {
  if (!app.end || app.isResult) {
    return [app];
  }
  return openFor(app).length > 0 ? hold(app, time) : give(app, app.end, time);
}

const give = (app: AskingApp, end: IntentCloseData, time: number): Transition =>
  schedule({ ...app, end }, { end, delay: end.intentClosePageTimeout ?? 0 }, time);

const hold = (app: AskingApp, time: number): Transition => schedule(app, { delay: HOLD_MS }, time);

const schedule = (app: AskingApp, scheduled: ScheduledEnd, time: number): Transition => [
  { ...app, dueAt: time + scheduled.delay },
  scheduled,
];
