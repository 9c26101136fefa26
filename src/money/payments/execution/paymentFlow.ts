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
  | 'INNER_PAGE'
  /** Nobody knows whether the money has moved; the user may ask again. */
  | 'PENDING'
  /** The server knows how it went, but the page that tells can't be fetched. Nothing is sent again. */
  | 'RESULT_MISSING'
  /** Nothing is left to do here. */
  | 'ENDED';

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
  innerPage?: { transactionStep: TransactionStep; pageResponse: PageResponse };
}

/** An answer that asks for a credential, and names the action that takes it. */
export type CredentialRequest = ActionResponseContext & {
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
  | { type: 'PAGE_OPENED'; visit: PageRouteParams }
  | {
      type: 'ANSWERED';
      response?: ActionResponse;
      /** The answer was dealt with before it came here. */
      isHeldBack?: boolean;
      /** It has opened another page over this one. */
      isCovered?: boolean;
    }
  /** What the wallet needed before the credential is done, or can't be. */
  | { type: 'WALLET_STEP_ENDED'; end: WalletStepEnd }
  /** The library gives no credential before the wallet has taken this step. */
  | { type: 'WALLET_NEEDS_STEP'; need: string }
  | { type: 'CREDENTIAL_GIVEN' }
  | { type: 'CREDENTIAL_FAILED'; reason: string; details?: object }
  /** The app that has asked for the payment has heard meanwhile that it failed. */
  | { type: 'ASKING_APP_GAVE_UP' }
  | { type: 'OTP_REQUESTED'; sender?: string }
  | { type: 'RESULT_FETCHED'; page: PageResponse }
  /** What was begun last has brought nothing. */
  | { type: 'FAILED' }
  | { type: 'REFRESH_PRESSED' }
  | { type: 'BACK_PRESSED' }
  /** The page is gone. */
  | { type: 'PAGE_CLOSED' };

export type PaymentEffect =
  | { type: 'REPORT'; event: GenericClientEvent; sinks: readonly AnalyticsSink[] }
  | { type: 'ADD_CHECKPOINT'; checkpoint: string }
  | {
      type: 'START';
      action: Action;
      options?: Record<string, unknown>;
      /** The answer leads nowhere but here. */
      isFollowedHere: boolean;
    }
  | { type: 'PREPARE_WALLET'; request: CredentialRequest }
  | { type: 'REPAIR_WALLET'; request: CredentialRequest; need: string }
  | { type: 'ASK_FOR_CREDENTIAL'; request: CredentialRequest; action: Action }
  | { type: 'RESEND_OTP'; action: Action }
  /** Who was paid, and from which account: the next payment goes by it. */
  | { type: 'REMEMBER_PAYEE'; params: NonNullable<Action['params']>; payee?: string }
  /** Sends the action with the credential. */
  | { type: 'SUBMIT'; action: Action }
  | { type: 'SAY_FAILED' }
  | { type: 'FETCH_RESULT'; action: Action }
  /** Leaves this page for the result's own; without the page at hand that one fetches it. */
  | ({ type: 'OPEN_RESULT'; page?: PageResponse } & ResultPage)
  /** Leads back to a sheet of the app's own, over the amount page that the user has left for a new PIN. */
  | { type: 'OPEN_SHEET'; action: Action }
  /** Where the user hears why the payment was declined. */
  | { type: 'RETURN_TO_AMOUNT'; page: PageRouteParams }
  | { type: 'END_INTENT'; outcome: IntentCloseData }
  | { type: 'CLOSE' }
  | { type: 'GO_HOME' };

/** The payment as it is from now on, and what is to be done, in this order. */
type Transition = [Payment, ...PaymentEffect[]];

export const noPayment: Payment = {
  phase: 'ENDED',
  action: { type: '' },
  isOpeFlow: false,
  request: { type: 'DEFAULT_ACTION_RESPONSE' },
  isSubmitted: false,
  result: { action: { type: '' } },
};

/** What follows from an event. Events that the phase has no rule for are ignored. */
export function paymentReducer(payment: Payment, event: PaymentEvent): Transition {
  const rule = rulesOfEveryPhase[event.type] ?? rulesByPhase[payment.phase][event.type];
  return (rule as Rule | undefined)?.(payment, event) ?? [payment];
}

type Rule<Type extends PaymentEvent['type'] = PaymentEvent['type']> = (
  payment: Payment,
  event: Extract<PaymentEvent, { type: Type }>,
) => Transition;

type Rules = { readonly [Type in PaymentEvent['type']]?: Rule<Type> };

const ended = (payment: Payment): Payment => ({ ...payment, phase: 'ENDED' });

const rulesOfEveryPhase: Rules = {
  PAGE_OPENED: pageOpened,
  PAGE_CLOSED: (payment) => [ended(payment)],
};

const rulesByPhase: Readonly<Record<PaymentPhase, Rules>> = {
  START: {
    ANSWERED: startAnswered,
    FAILED: (payment) => [
      ended(payment),
      failureReport(payment, 'retActionState.isError'),
      ...reportAndClose(payment, 'RETACTION_ERRORED'),
    ],
  },
  PIN: {
    WALLET_STEP_ENDED: (payment, { end }) => afterWalletStep[end](payment),
    WALLET_NEEDS_STEP: (payment, { need }) => [
      payment,
      { type: 'REPAIR_WALLET', request: payment.request, need },
    ],
    CREDENTIAL_GIVEN: credentialGiven,
    CREDENTIAL_FAILED: (payment, { reason, details }) => [
      ended(payment),
      ...reportAndClose(payment, reason, details),
    ],
    ASKING_APP_GAVE_UP: (payment) => [ended(payment), { type: 'SAY_FAILED' }, GO_HOME],
    OTP_REQUESTED: resendOtp,
    FAILED: stopUnsent,
  },
  SENT: {
    ANSWERED: submitAnswered,
    FAILED: markAsPending,
  },
  RESULT: {
    RESULT_FETCHED: resultFetched,
    FAILED: resultNotFetched,
    // Under a page that has waited for the bank; else the payment has the screen for itself.
    BACK_PRESSED: (payment) => (payment.innerPage ? endAtHome(payment) : [payment]),
  },
  INNER_PAGE: {
    BACK_PRESSED: endAtHome,
  },
  PENDING: {
    REFRESH_PRESSED: submit,
    BACK_PRESSED: (payment) => [
      ended(payment),
      ...reportAndClose(payment, 'HARDWARE_BACK_PRESSED'),
    ],
  },
  RESULT_MISSING: {
    REFRESH_PRESSED: (payment) => fetchResult(payment, payment.result),
    // The amount page below would have the user pay again.
    BACK_PRESSED: endAtHome,
  },
  ENDED: {},
};

/** Whether the back key is the payment's own; otherwise it closes the page as any other. */
export function handlesBackKey(
  { phase, isSubmitted, innerPage }: Payment,
  canGoBack: boolean,
): boolean {
  return {
    START: false,
    PIN: false,
    SENT: true,
    RESULT: isSubmitted || innerPage !== undefined,
    INNER_PAGE: true,
    PENDING: canGoBack,
    RESULT_MISSING: true,
    ENDED: false,
  }[phase];
}

/** Whether the credential may still be sent, for the first time or again. */
export const needsCredential = ({ phase }: Payment): boolean =>
  phase === 'PIN' || phase === 'SENT' || phase === 'PENDING';

type PaymentView = 'PENDING' | 'INNER_PAGE' | 'OVERLAY' | 'LOADER';

/** What the page shows. */
export function viewOf({ phase, innerPage, mode, isSubmitted, overlay }: Payment): PaymentView {
  if (phase === 'PENDING' || phase === 'RESULT_MISSING') {
    return 'PENDING';
  }
  if (innerPage) {
    return 'INNER_PAGE';
  }
  return mode === 'UPI' && isSubmitted && overlay ? 'OVERLAY' : 'LOADER';
}

/** Until it is known what became of the money, whoever comes again has tapped twice. */
function pageOpened(payment: Payment, { visit }: { visit: PageRouteParams }): Transition {
  const { retAction: action, refreshPage } = visit;
  if (['START', 'PIN', 'SENT'].includes(payment.phase)) {
    return [payment];
  }
  if (refreshPage && action?.url) {
    return payment.phase === 'PENDING' ? [payment] : fetchFinalResult(payment, action, visit);
  }
  return action && action.type !== 'NAVIGATION'
    ? startPayment(action, visit)
    : [ended(payment), CLOSE];
}

function startPayment(action: Action, visit: PageRouteParams): Transition {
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
    ...addCheckpoint(payment, 'cl_init-act_init'),
    { type: 'START', action, options, isFollowedHere: mode === 'REWARDS' },
    ...addCheckpoint(payment, 'cl-pg_ld'),
  ];
}

/** The page that has waited for the bank knows how it went. */
function fetchFinalResult(payment: Payment, action: Action, visit: PageRouteParams): Transition {
  const { requestContext = action.params?.requestContext, transactionMode } = visit;
  const named = { ...action, params: { ...action.params, requestContext } };
  return [
    {
      ...payment,
      phase: 'RESULT',
      mode: transactionMode ?? payment.mode,
      result: { action: named, intentCloseData: visit.intentCloseData, isFinal: true },
    },
    { type: 'FETCH_RESULT', action: named },
  ];
}

type Answered = Extract<PaymentEvent, { type: 'ANSWERED' }>;

function startAnswered(payment: Payment, { response, isHeldBack }: Answered): Transition {
  if (isHeldBack) {
    return [ended(payment), CLOSE];
  }
  if (!response?.actionSuccess) {
    return [ended(payment), ...reportAndClose(payment, 'RET_ACTION_FAILURE')];
  }
  const request = response.actionResponseContext as CredentialRequest | undefined;
  if (payment.mode === 'REWARDS') {
    return request?.action?.url
      ? fetchResult(payment, { action: request.action })
      : [ended(payment), CLOSE];
  }
  const started: PaymentEffect = { type: 'ADD_CHECKPOINT', checkpoint: 'cl_init-act_success' };
  if (!request?.clLibraryAction) {
    // Such an answer has led on by itself, if anywhere.
    return [ended(payment), started, CLOSE];
  }
  const { credDetails, purposeCode } = request.clLibraryAction.params ?? {};
  const overlay = isBill(payment)
    ? undefined
    : getPostCLOverlayWidgetData(credDetails ?? {}, purposeCode);
  return [
    { ...payment, phase: 'PIN', request, overlay },
    started,
    { type: 'PREPARE_WALLET', request },
  ];
}

const afterWalletStep: Readonly<Record<WalletStepEnd, (payment: Payment) => Transition>> = {
  READY: askForCredential,
  FAILED: stopUnsent,
  CANCELLED: (payment) => [ended(payment), ...reportAndClose(payment)],
  NOT_MADE: (payment) => [ended(payment), CLOSE],
};

function askForCredential(payment: Payment): Transition {
  const { request, action, isOpeFlow } = payment;
  const tracking = request.postExecuteAction?.tracking ?? {};
  const isTracked = Object.keys(tracking).length > 0;
  return [
    payment,
    ...(isTracked ? [report(`${tracking.ck}_wd_it`, { ...tracking, isOpeFlow }, ['ALL'])] : []),
    { type: 'ASK_FOR_CREDENTIAL', request, action },
  ];
}

function credentialGiven(payment: Payment): Transition {
  const { action, mode, request } = payment;
  const [submitted, ...effects] = submit(payment);
  const payee = request.clLibraryAction?.params?.credDetails?.payeeAddr;
  return [
    submitted,
    ...addCheckpoint(payment, 'cl_submit-act_init'),
    ...(mode === 'UPI' && action.params
      ? [{ type: 'REMEMBER_PAYEE', params: action.params, payee } as const]
      : []),
    ...effects,
  ];
}

/** Each time the same call: the server counts its transaction once. */
function submit(payment: Payment): Transition {
  const action = payment.request.postExecuteAction;
  return action
    ? [
        { ...payment, phase: 'SENT', isSubmitted: true },
        { type: 'SUBMIT', action },
      ]
    : stopUnsent(payment);
}

/** Nothing was sent: the user can try again. */
function stopUnsent(payment: Payment): Transition {
  return [ended(payment), { type: 'SAY_FAILED' }, ...reportAndClose(payment)];
}

function submitAnswered(
  payment: Payment,
  { response, isHeldBack, isCovered }: Answered,
): Transition {
  if (!isRecord(response) && !isHeldBack) {
    // It says nothing about the money.
    return markAsPending(payment);
  }
  if (response && !response.actionSuccess) {
    return [ended(payment), ...reportAndClose(payment, 'POST_EXEC_ACTION_FAILURE')];
  }
  const context = response?.actionResponseContext as ActionResponseContext | undefined;
  const result = resultPageIn(context);
  const wayOut: PaymentEffect[] =
    context?.type === 'FAILED_TXN_RESPONSE'
      ? [{ type: 'RETURN_TO_AMOUNT', page: pageAfterDecline(context) }, CLOSE]
      : [isCovered ? CLOSE : GO_HOME];
  const [followed, ...effects] = result
    ? fetchResult(payment, result)
    : [ended(payment), ...wayOut];
  return [followed, ...addCheckpoint(payment, 'cl_submit-act_success'), ...effects];
}

function markAsPending(payment: Payment): Transition {
  return [
    { ...payment, phase: 'PENDING' },
    failureReport(payment, 'postExecutionActionState.isError'),
  ];
}

/** The page that an answer to the payment leads to. */
function resultPageIn(context: ActionResponseContext | undefined): ResultPage | undefined {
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

function fetchResult(payment: Payment, result: ResultPage): Transition {
  if (isClientPage(result.action.url ?? '')) {
    return [ended(payment), { type: 'OPEN_SHEET', action: result.action }];
  }
  return [
    { ...payment, phase: 'RESULT', result },
    { type: 'FETCH_RESULT', action: result.action },
  ];
}

function resultFetched(payment: Payment, { page }: { page: PageResponse }): Transition {
  const { result, mode } = payment;
  const { action, intentCloseData: outcome, isFinal } = result;
  const isPolled = !isFinal && Boolean(action.params?.requestContext?.pollingContext);
  if (!isPolled && mode !== 'REWARDS') {
    return [ended(payment), { type: 'OPEN_RESULT', ...result, page }];
  }
  const transactionStep = isPolled ? 'POLLING' : 'ANIMATED_OVERLAY';
  return [
    { ...payment, phase: 'INNER_PAGE', innerPage: { transactionStep, pageResponse: page } },
    ...(outcome ? [{ type: 'END_INTENT', outcome } as const] : []),
  ];
}

function resultNotFetched(payment: Payment): Transition {
  const { intentCloseData: outcome, ...result } = payment.result;
  const call = result.isFinal ? 'usePageFetchError' : 'isLoadingPageFetchError';
  const failure = failureReport(payment, call);
  if (!movesMoney(payment)) {
    // Its own page fetches it once more, and says what is wrong.
    const opening: PaymentEffect = { type: 'OPEN_RESULT', ...payment.result };
    return [ended(payment), failure, goingBackReport(payment), opening];
  }
  if (!result.isRepeated) {
    const [repeated, ...effects] = fetchResult(payment, { ...payment.result, isRepeated: true });
    return [repeated, failure, ...effects];
  }
  return [
    { ...payment, phase: 'RESULT_MISSING', innerPage: undefined, result },
    failure,
    // The app that has asked for the payment needn't wait for a page.
    ...(outcome ? [{ type: 'END_INTENT', outcome } as const] : []),
  ];
}

export const movesMoney = ({ mode, request }: Payment) =>
  mode !== 'REWARDS' && request.type !== 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT';

function endAtHome(payment: Payment): Transition {
  return [ended(payment), GO_HOME];
}

const OTP_SENDERS: Readonly<Record<string, object>> = {
  2: { bankOtpResend: true },
  4: { uidaiOtpResend: true },
};

function resendOtp(payment: Payment, { sender = '' }: { sender?: string }): Transition {
  const { request, isOpeFlow } = payment;
  const action = request.resendOtpAction;
  const resendOtpType = sender === '2' ? 'ResendBankOTP' : 'AadharResendOTP';
  const again = action && { ...action, params: { ...action.params, ...OTP_SENDERS[sender] } };
  return [
    payment,
    ...(again ? [{ type: 'RESEND_OTP', action: again } as const] : []),
    {
      type: 'REPORT',
      event: {
        eventType: CLIENT_EVENT_TYPE.UPI_ACTION_EVENT,
        eventName: EVENT_TYPE.RESET_PIN_TRIGGER_RESEND_OTP,
        params: { resendOtpType, isOpeFlow },
      },
      sinks: ['ALL'],
    },
  ];
}

const CLOSE: PaymentEffect = { type: 'CLOSE' };
const GO_HOME: PaymentEffect = { type: 'GO_HOME' };

/** Back to what the user came from. */
function reportAndClose(payment: Payment, errorType?: string, details?: object): PaymentEffect[] {
  return [goingBackReport(payment, errorType, details), CLOSE];
}

const goingBackReport = ({ isOpeFlow }: Payment, errorType = '', details: object = {}) =>
  report(EVENT_TYPE.UPI_ACTION_PAGE_GO_BACK, { errorType, isOpeFlow, ...details });

const failureReport = ({ isOpeFlow }: Payment, call: string) =>
  report(EVENT_TYPE.UPI_ACTION_FAILURE, { msg: `Txn Flow Errored, due to ${call}`, isOpeFlow });

function report(
  eventName: string,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[] = ['Vurorov', 'Relic'],
): PaymentEffect {
  const eventType = CLIENT_EVENT_TYPE.TRANSACTION_EVENT;
  return { type: 'REPORT', event: { eventType, eventName, params }, sinks };
}

/** Payments are timed from the amount on. */
const addCheckpoint = ({ mode }: Payment, checkpoint: string): PaymentEffect[] =>
  mode === 'UPI' ? [{ type: 'ADD_CHECKPOINT', checkpoint }] : [];

const isBill = ({ action }: Payment) => action.params?.mode === 'BILLS';
