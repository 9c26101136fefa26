import { isClientPage } from '@/navigation/routeDescriptor';
import type { TransactionMode } from '@/navigation/Routes';
import { intentCloseData, pageAfterDecline } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
import type { ActionResponse, ActionResponseContext } from '@/network/wire/answer';
import type { ClLibraryAction } from '@/network/wire/npci';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { IntentCloseData } from '@/network/wire/payment';
import type { OverlayCard } from '@/network/wire/receipt';
import type { AnalyticsSink, GenericClientEvent } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { isRecord, textOrNone } from '@/platform/json';
import type { TransactionStep } from '../overlay/AnimatedTransactionWidget';
import { getPostCLOverlayWidgetData } from '../overlay/processingOverlay';
import type { WalletStepEnd } from './walletSteps';

type PaymentPhase =
  /** The server is asked what the payment needs. */
  | 'START'
  /** The wallet is brought in step, and the user types the PIN. */
  | 'PIN'
  /** The money may move at any moment. */
  | 'SENT'
  /** The page that tells how it went is on its way. */
  | 'RESULT'
  /** A page inside this one waits for the bank, or shows what a reward has brought. */
  | 'WAITING'
  /** Nobody knows whether the money has moved; the user may ask again. */
  | 'PENDING'
  /** The server knows how it went, but the page that tells can't be fetched. Nothing is sent again. */
  | 'UNSEEN'
  /** Nothing is left to do here. */
  | 'OVER';

/** What is known of a payment, but for the credential: no state may hold that. */
export interface Payment {
  phase: PaymentPhase;
  /** What it was started with. */
  action: Action;
  mode?: TransactionMode;
  isOpeFlow: boolean;
  /** The answer to its start. */
  request: CredentialRequest;
  /** The credential has gone to the server. */
  isSubmitted: boolean;
  /** Shown from then on. */
  overlay?: OverlayCard;
  result: ResultPage;
  /** A page inside this one. */
  step?: { transactionStep: TransactionStep; pageResponse: PageResponse };
}

/** An answer that asks for a credential, and names the action that takes it. */
type CredentialRequest = ActionResponseContext & {
  clLibraryAction?: ClLibraryAction;
  postExecuteAction?: Action;
  resendOtpAction?: Action;
};

/** The page that tells how the payment went. */
interface ResultPage {
  action: Action;
  /** For the app that has asked for the payment. */
  intentCloseData?: IntentCloseData;
  /** It comes after one that has waited for the bank. */
  isFinal?: boolean;
  /** It has failed before. */
  isRepeated?: boolean;
}

export type PaymentEvent =
  /** The page was opened, or returned to with other parameters. */
  | { type: 'VISITED'; visit: PageRouteParams }
  | {
      type: 'ANSWERED';
      response?: ActionResponse;
      /** The answer was dealt with before it came here. */
      isHeldBack?: boolean;
      /** It has opened another page over this one. */
      isCovered?: boolean;
    }
  /** What the wallet needed before the credential is done, or can't be. */
  | { type: 'WALLET_DONE'; end: WalletStepEnd }
  /** The library gives no credential before the wallet has taken this step. */
  | { type: 'WALLET_NEEDS'; need: string }
  | { type: 'CREDENTIAL_GIVEN' }
  | { type: 'CREDENTIAL_REFUSED'; reason: string; details?: object }
  /** The app that has asked for the payment has heard meanwhile that it failed. */
  | { type: 'TOO_LATE' }
  | { type: 'OTP_WANTED'; sender?: string }
  | { type: 'PAGE_CAME'; page: PageResponse }
  /** What was begun last has brought nothing. */
  | { type: 'FAILED' }
  | { type: 'REFRESH_PRESSED' }
  | { type: 'BACK_PRESSED' }
  /** The page is gone. */
  | { type: 'LEFT' };

export type PaymentDeed =
  | { does: 'REPORT'; event: GenericClientEvent; sinks: readonly AnalyticsSink[] }
  | { does: 'NOTE_TIME'; checkpoint: string }
  | {
      does: 'START';
      action: Action;
      options?: Record<string, unknown>;
      /** The answer leads nowhere but here. */
      isFollowedHere: boolean;
    }
  | { does: 'PREPARE_WALLET'; request: CredentialRequest }
  | { does: 'REPAIR_WALLET'; request: CredentialRequest; need: string }
  | { does: 'ASK_FOR_CREDENTIAL'; request: CredentialRequest; action: Action }
  | { does: 'RESEND_OTP'; action: Action }
  /** Who was paid, and from which account: the next payment goes by it. */
  | { does: 'REMEMBER'; params: NonNullable<Action['params']>; payee?: string }
  /** Sends the action with the credential. */
  | { does: 'SUBMIT'; action: Action }
  | { does: 'SAY_FAILED' }
  | { does: 'FETCH_RESULT'; action: Action }
  /** Leaves this page for the result's own; without the page at hand that one fetches it. */
  | ({ does: 'OPEN_RESULT'; page?: PageResponse } & ResultPage)
  /** Leads back to a sheet of the app's own, over the amount page that the user has left for a new PIN. */
  | { does: 'OPEN_SHEET'; action: Action }
  /** Where the user hears why the payment was declined. */
  | { does: 'RETURN_TO_AMOUNT'; page: PageRouteParams }
  | { does: 'END_INTENT'; outcome: IntentCloseData }
  | { does: 'CLOSE' }
  | { does: 'GO_HOME' };

/** The payment as it is from now on, and what is to be done, in this order. */
type Step = [Payment, ...PaymentDeed[]];

export const noPayment: Payment = {
  phase: 'OVER',
  action: { type: '' },
  isOpeFlow: false,
  request: { type: 'DEFAULT_ACTION_RESPONSE' },
  isSubmitted: false,
  result: { action: { type: '' } },
};

/** What follows from an event. Events that the phase has no rule for are ignored. */
export function next(payment: Payment, event: PaymentEvent): Step {
  const rule = always[event.type] ?? rules[payment.phase][event.type];
  return (rule as Rule | undefined)?.(payment, event) ?? [payment];
}

type Rule<Type extends PaymentEvent['type'] = PaymentEvent['type']> = (
  payment: Payment,
  event: Extract<PaymentEvent, { type: Type }>,
) => Step;

type Rules = { readonly [Type in PaymentEvent['type']]?: Rule<Type> };

const over = (payment: Payment): Payment => ({ ...payment, phase: 'OVER' });

const always: Rules = { VISITED: visited, LEFT: (payment) => [over(payment)] };

const rules: Readonly<Record<PaymentPhase, Rules>> = {
  START: {
    ANSWERED: startAnswered,
    FAILED: (payment) => [
      over(payment),
      failureOf(payment, 'retActionState.isError'),
      ...goBack(payment, 'RETACTION_ERRORED'),
    ],
  },
  PIN: {
    WALLET_DONE: (payment, { end }) => afterWallet[end](payment),
    WALLET_NEEDS: (payment, { need }) => [
      payment,
      { does: 'REPAIR_WALLET', request: payment.request, need },
    ],
    CREDENTIAL_GIVEN: credentialGiven,
    CREDENTIAL_REFUSED: (payment, { reason, details }) => [
      over(payment),
      ...goBack(payment, reason, details),
    ],
    TOO_LATE: (payment) => [over(payment), { does: 'SAY_FAILED' }, GO_HOME],
    OTP_WANTED: otpWanted,
    FAILED: brokenOff,
  },
  SENT: {
    ANSWERED: submitAnswered,
    FAILED: becomePending,
  },
  RESULT: {
    PAGE_CAME: resultCame,
    FAILED: resultFailed,
    // Under a page that has waited for the bank; else the payment has the screen for itself.
    BACK_PRESSED: (payment) => (payment.step ? leaveForHome(payment) : [payment]),
  },
  WAITING: {
    BACK_PRESSED: leaveForHome,
  },
  PENDING: {
    REFRESH_PRESSED: submit,
    BACK_PRESSED: (payment) => [over(payment), ...goBack(payment, 'HARDWARE_BACK_PRESSED')],
  },
  UNSEEN: {
    REFRESH_PRESSED: (payment) => fetchResult(payment, payment.result),
    // The amount page below would have the user pay again.
    BACK_PRESSED: leaveForHome,
  },
  OVER: {},
};

/** Whether the back key is the payment's own; otherwise it closes the page as any other. */
export function takesBackKey({ phase, isSubmitted, step }: Payment, canGoBack: boolean): boolean {
  return {
    START: false,
    PIN: false,
    SENT: true,
    RESULT: isSubmitted || step !== undefined,
    WAITING: true,
    PENDING: canGoBack,
    UNSEEN: true,
    OVER: false,
  }[phase];
}

/** Whether the credential may still be sent, for the first time or again. */
export const needsCredential = ({ phase }: Payment): boolean =>
  phase === 'PIN' || phase === 'SENT' || phase === 'PENDING';

type Picture = 'PENDING' | 'STEP' | 'OVERLAY' | 'LOADER';

/** What the page shows. */
export function pictureOf({ phase, step, mode, isSubmitted, overlay }: Payment): Picture {
  if (phase === 'PENDING' || phase === 'UNSEEN') {
    return 'PENDING';
  }
  if (step) {
    return 'STEP';
  }
  return mode === 'UPI' && isSubmitted && overlay ? 'OVERLAY' : 'LOADER';
}

/** Until it is known what became of the money, whoever comes again has tapped twice. */
function visited(payment: Payment, { visit }: { visit: PageRouteParams }): Step {
  const { retAction: action, refreshPage } = visit;
  if (['START', 'PIN', 'SENT'].includes(payment.phase)) {
    return [payment];
  }
  if (refreshPage && action?.url) {
    return payment.phase === 'PENDING' ? [payment] : resultNamed(payment, action, visit);
  }
  return action && action.type !== 'NAVIGATION' ? begin(action, visit) : [over(payment), CLOSE];
}

function begin(action: Action, visit: PageRouteParams): Step {
  const { transactionMode: mode, requestParams: options, screenParams } = visit;
  const payment: Payment = {
    ...noPayment,
    phase: 'START',
    action,
    mode,
    isOpeFlow: screenParams?.isOpeFlow === true,
  };
  return [
    payment,
    ...noteTime(payment, 'cl_init-act_init'),
    { does: 'START', action, options, isFollowedHere: mode === 'REWARDS' },
    ...noteTime(payment, 'cl-pg_ld'),
  ];
}

/** The page that has waited for the bank knows how it went. */
function resultNamed(payment: Payment, action: Action, visit: PageRouteParams): Step {
  const { requestContext = action.params?.requestContext, transactionMode } = visit;
  const named = { ...action, params: { ...action.params, requestContext } };
  return [
    {
      ...payment,
      phase: 'RESULT',
      mode: transactionMode ?? payment.mode,
      result: { action: named, intentCloseData: visit.intentCloseData, isFinal: true },
    },
    { does: 'FETCH_RESULT', action: named },
  ];
}

type Answered = Extract<PaymentEvent, { type: 'ANSWERED' }>;

function startAnswered(payment: Payment, { response, isHeldBack }: Answered): Step {
  if (isHeldBack) {
    return [over(payment), CLOSE];
  }
  if (!response?.actionSuccess) {
    return [over(payment), ...goBack(payment, 'RET_ACTION_FAILURE')];
  }
  const request = response.actionResponseContext as CredentialRequest | undefined;
  if (payment.mode === 'REWARDS') {
    return request?.action?.url
      ? fetchResult(payment, { action: request.action })
      : [over(payment), CLOSE];
  }
  const started: PaymentDeed = { does: 'NOTE_TIME', checkpoint: 'cl_init-act_success' };
  if (!request?.clLibraryAction) {
    // Such an answer has led on by itself, if anywhere.
    return [over(payment), started, CLOSE];
  }
  const { credDetails, purposeCode } = request.clLibraryAction.params ?? {};
  const overlay = isBill(payment)
    ? undefined
    : getPostCLOverlayWidgetData(credDetails ?? {}, purposeCode);
  return [
    { ...payment, phase: 'PIN', request, overlay },
    started,
    { does: 'PREPARE_WALLET', request },
  ];
}

const afterWallet: Readonly<Record<WalletStepEnd, (payment: Payment) => Step>> = {
  READY: askForCredential,
  FAILED: brokenOff,
  CANCELLED: (payment) => [over(payment), ...goBack(payment)],
  NOT_MADE: (payment) => [over(payment), CLOSE],
};

function askForCredential(payment: Payment): Step {
  const { request, action, isOpeFlow } = payment;
  const tracking = request.postExecuteAction?.tracking ?? {};
  const isTracked = Object.keys(tracking).length > 0;
  return [
    payment,
    ...(isTracked ? [report(`${tracking.ck}_wd_it`, { ...tracking, isOpeFlow }, ['ALL'])] : []),
    { does: 'ASK_FOR_CREDENTIAL', request, action },
  ];
}

function credentialGiven(payment: Payment): Step {
  const { action, mode, request } = payment;
  const [submitted, ...deeds] = submit(payment);
  const payee = request.clLibraryAction?.params?.credDetails?.payeeAddr;
  return [
    submitted,
    ...noteTime(payment, 'cl_submit-act_init'),
    ...(mode === 'UPI' && action.params
      ? [{ does: 'REMEMBER', params: action.params, payee } as const]
      : []),
    ...deeds,
  ];
}

/** Each time the same call: the server counts its transaction once. */
function submit(payment: Payment): Step {
  const action = payment.request.postExecuteAction;
  return action
    ? [
        { ...payment, phase: 'SENT', isSubmitted: true },
        { does: 'SUBMIT', action },
      ]
    : brokenOff(payment);
}

/** Nothing was sent: the user can try again. */
function brokenOff(payment: Payment): Step {
  return [over(payment), { does: 'SAY_FAILED' }, ...goBack(payment)];
}

function submitAnswered(payment: Payment, { response, isHeldBack, isCovered }: Answered): Step {
  if (!isRecord(response) && !isHeldBack) {
    // It says nothing about the money.
    return becomePending(payment);
  }
  if (response && !response.actionSuccess) {
    return [over(payment), ...goBack(payment, 'POST_EXEC_ACTION_FAILURE')];
  }
  const context = response?.actionResponseContext as ActionResponseContext | undefined;
  const result = resultIn(context);
  const wayOut: PaymentDeed[] =
    context?.type === 'FAILED_TXN_RESPONSE'
      ? [{ does: 'RETURN_TO_AMOUNT', page: pageAfterDecline(context) }, CLOSE]
      : [isCovered ? CLOSE : GO_HOME];
  const [followed, ...deeds] = result ? fetchResult(payment, result) : [over(payment), ...wayOut];
  return [followed, ...noteTime(payment, 'cl_submit-act_success'), ...deeds];
}

function becomePending(payment: Payment): Step {
  return [{ ...payment, phase: 'PENDING' }, failureOf(payment, 'postExecutionActionState.isError')];
}

/** The page that an answer to the payment leads to. */
function resultIn(context: ActionResponseContext | undefined): ResultPage | undefined {
  const action = context?.action;
  if (!action || !textOrNone(action.url)) {
    return undefined;
  }
  switch (context?.type) {
    case 'DEFAULT_ACTION_RESPONSE':
      return { action };
    case 'INTENT_ACTION_RESPONSE':
    case 'IN_APP_INTENT_ACTION_RESPONSE':
      return { action, intentCloseData: intentCloseData(context.type, context) };
    default:
      return undefined;
  }
}

function fetchResult(payment: Payment, result: ResultPage): Step {
  if (isClientPage(result.action.url ?? '')) {
    return [over(payment), { does: 'OPEN_SHEET', action: result.action }];
  }
  return [
    { ...payment, phase: 'RESULT', result },
    { does: 'FETCH_RESULT', action: result.action },
  ];
}

function resultCame(payment: Payment, { page }: { page: PageResponse }): Step {
  const { result, mode } = payment;
  const { action, intentCloseData: outcome, isFinal } = result;
  const isPolled = !isFinal && Boolean(action.params?.requestContext?.pollingContext);
  if (!isPolled && mode !== 'REWARDS') {
    return [over(payment), { does: 'OPEN_RESULT', ...result, page }];
  }
  const transactionStep = isPolled ? 'POLLING' : 'ANIMATED_OVERLAY';
  return [
    { ...payment, phase: 'WAITING', step: { transactionStep, pageResponse: page } },
    ...(outcome ? [{ does: 'END_INTENT', outcome } as const] : []),
  ];
}

function resultFailed(payment: Payment): Step {
  const { intentCloseData: outcome, ...result } = payment.result;
  const call = result.isFinal ? 'usePageFetchError' : 'isLoadingPageFetchError';
  const failure = failureOf(payment, call);
  if (!movesMoney(payment)) {
    // Its own page fetches it once more, and says what is wrong.
    const opening: PaymentDeed = { does: 'OPEN_RESULT', ...payment.result };
    return [over(payment), failure, reportGoingBack(payment), opening];
  }
  if (!result.isRepeated) {
    const [repeated, ...deeds] = fetchResult(payment, { ...payment.result, isRepeated: true });
    return [repeated, failure, ...deeds];
  }
  return [
    { ...payment, phase: 'UNSEEN', step: undefined, result },
    failure,
    // The app that has asked for the payment needn't wait for a page.
    ...(outcome ? [{ does: 'END_INTENT', outcome } as const] : []),
  ];
}

export const movesMoney = ({ mode, request }: Payment) =>
  mode !== 'REWARDS' && request.type !== 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT';

function leaveForHome(payment: Payment): Step {
  return [over(payment), GO_HOME];
}

const OTP_SENDERS: Readonly<Record<string, object>> = {
  2: { bankOtpResend: true },
  4: { uidaiOtpResend: true },
};

function otpWanted(payment: Payment, { sender = '' }: { sender?: string }): Step {
  const { request, isOpeFlow } = payment;
  const action = request.resendOtpAction;
  const resendOtpType = sender === '2' ? 'ResendBankOTP' : 'AadharResendOTP';
  const again = action && { ...action, params: { ...action.params, ...OTP_SENDERS[sender] } };
  return [
    payment,
    ...(again ? [{ does: 'RESEND_OTP', action: again } as const] : []),
    {
      does: 'REPORT',
      event: {
        eventType: CLIENT_EVENT_TYPE.UPI_ACTION_EVENT,
        eventName: EVENT_TYPE.RESET_PIN_TRIGGER_RESEND_OTP,
        params: { resendOtpType, isOpeFlow },
      },
      sinks: ['ALL'],
    },
  ];
}

const CLOSE: PaymentDeed = { does: 'CLOSE' };
const GO_HOME: PaymentDeed = { does: 'GO_HOME' };

/** Back to what the user came from. */
function goBack(payment: Payment, errorType?: string, details?: object): PaymentDeed[] {
  return [reportGoingBack(payment, errorType, details), CLOSE];
}

const reportGoingBack = ({ isOpeFlow }: Payment, errorType = '', details: object = {}) =>
  report(EVENT_TYPE.UPI_ACTION_PAGE_GO_BACK, { errorType, isOpeFlow, ...details });

const failureOf = ({ isOpeFlow }: Payment, call: string) =>
  report(EVENT_TYPE.UPI_ACTION_FAILURE, { msg: `Txn Flow Errored, due to ${call}`, isOpeFlow });

function report(
  eventName: string,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[] = ['Vurorov', 'Relic'],
): PaymentDeed {
  const eventType = CLIENT_EVENT_TYPE.TRANSACTION_EVENT;
  return { does: 'REPORT', event: { eventType, eventName, params }, sinks };
}

/** Payments are timed from the amount on. */
const noteTime = ({ mode }: Payment, checkpoint: string): PaymentDeed[] =>
  mode === 'UPI' ? [{ does: 'NOTE_TIME', checkpoint }] : [];

const isBill = ({ action }: Payment) => action.params?.mode === 'BILLS';
