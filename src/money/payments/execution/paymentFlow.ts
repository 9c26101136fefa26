import { isClientPage } from '@/navigation/routeDescriptor';
import type { TransactionMode } from '@/navigation/Routes';
import { intentCloseData, pageAfterDecline } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
import type { ActionResponse, ActionResponseContext } from '@/network/wire/answer';
import type { ClLibraryAction, CredDetails } from '@/network/wire/npci';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { IntentCloseData, SendMoneyInitParams } from '@/network/wire/payment';
import type { OverlayCard } from '@/network/wire/receipt';
import type { AnalyticsSink, GenericClientEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { isRecord, isSameData, textOf, textOrNone } from '@/platform/json';
import type { TransactionStep } from '../overlay/AnimatedTransactionWidget';
import { getPostCLOverlayWidgetData } from '../overlay/processingOverlay';
import type { WalletStepEnd } from './walletSteps';

type PaymentPhase =
  /** The app asks the server what the payment needs. */
  | 'START'
  /** The UPI Lite wallet is brought up to date if necessary, then the user types the UPI PIN. */
  | 'PIN'
  /** The server has the credential, so the money may move at any moment. */
  | 'SENT'
  /** The page that shows the result is being fetched. */
  | 'RESULT'
  /** A page inside the payment page waits for the bank, or shows what a reward has brought. */
  | 'INNER_PAGE'
  /** Nobody knows whether the money has moved. The user may send the same call again. */
  | 'PENDING'
  /**
   * The server knows the result, but its page can't be fetched. Only that page is asked for again.
   */
  | 'RESULT_MISSING'
  /** The payment page has nothing left to do. */
  | 'ENDED';

/** All that is known about a payment, except its credential, which no state may hold. */
export interface Payment {
  phase: PaymentPhase;
  /** The action that started the payment. */
  action: Action;
  mode?: TransactionMode;
  isOpeFlow: boolean;
  /** See `SendMoneyInitParams`. */
  shownPayee?: SendMoneyInitParams['shownPayee'];
  /** The server's answer to that action. */
  request: CredentialRequest;
  /** Whether the credential has been sent to the server. */
  isSubmitted: boolean;
  /** Shown as soon as the credential has been sent. */
  overlay?: OverlayCard;
  result: ResultPage;
  /** A page that is shown inside the payment page. */
  innerPage?: { transactionStep: TransactionStep; pageResponse: PageResponse };
}

/** An answer that asks for a credential. `postExecuteAction` then sends it to the server. */
type CredentialRequest = ActionResponseContext & {
  clLibraryAction?: ClLibraryAction;
  postExecuteAction?: Action;
  resendOtpAction?: Action;
};

/** The page that shows how the payment went. */
interface ResultPage {
  action: Action;
  /** The result for the app that asked for the payment. */
  intentCloseData?: IntentCloseData;
  /** Whether a page has already waited for the bank. */
  isFinal?: boolean;
  /** Whether the page is fetched for the second time, after a failure. */
  isRepeated?: boolean;
}

export type PaymentEvent =
  /** The payment page was opened, or was already open and got new parameters. */
  | { type: 'PAGE_OPENED'; visit: PageRouteParams }
  | {
      type: 'ANSWERED';
      response?: ActionResponse;
      /** Another part of the app has handled the answer, and the payment doesn't get it. */
      isHeldBack?: boolean;
    }
  /** The wallet is ready for the payment, or can't be made ready. */
  | { type: 'WALLET_STEP_ENDED'; end: WalletStepEnd }
  /** The NPCI library gives no credential until the wallet has taken this step. */
  | { type: 'WALLET_NEEDS_STEP'; need: string }
  | { type: 'CREDENTIAL_GIVEN' }
  | { type: 'CREDENTIAL_FAILED'; reason: string; details?: object }
  /** The app that asked for the payment has been told in the meantime that it failed. */
  | { type: 'ASKING_APP_GAVE_UP' }
  | { type: 'OTP_REQUESTED'; sender?: string }
  | { type: 'RESULT_FETCHED'; page: PageResponse }
  /** The task that was started last has failed. */
  | { type: 'FAILED' }
  | { type: 'REFRESH_PRESSED' }
  | { type: 'BACK_PRESSED' }
  /** The user has gone on to another page, and may come back. */
  | { type: 'PAGE_LEFT' }
  | { type: 'PAGE_CLOSED' };

/** Something that `createPayment` has to do after an event. */
export type PaymentEffect =
  | { type: 'REPORT'; event: GenericClientEvent; sinks: readonly AnalyticsSink[] }
  | { type: 'ADD_CHECKPOINT'; checkpoint: string }
  | {
      type: 'START';
      action: Action;
      options?: Record<string, unknown>;
      /** The payment alone follows the answer. The rest of the app ignores it. */
      isFollowedHere: boolean;
    }
  | { type: 'PREPARE_WALLET'; request: CredentialRequest }
  | { type: 'REPAIR_WALLET'; request: CredentialRequest; need: string }
  | { type: 'ASK_FOR_CREDENTIAL'; request: CredentialRequest; action: Action }
  | { type: 'RESEND_OTP'; action: Action }
  /** Stores who is paid and from which account, so that later payments suggest both first. */
  | { type: 'REMEMBER_PAYEE'; params: NonNullable<Action['params']>; payee?: string }
  /** Sends the action together with the credential. */
  | { type: 'SUBMIT'; action: Action }
  | { type: 'SAY_FAILED' }
  /**
   * Tells the user to check the payee, whose address they haven't seen. If they have seen another one
   * for the mobile number (`isNew`), the new address is also stored.
   */
  | { type: 'ASK_TO_CHECK_PAYEE'; number: string; vpa: string; isNew: boolean }
  /** Closes the page from which the payment was started. It would offer the same payment again. */
  | { type: 'CLOSE_ORIGIN' }
  /** Opens that page again, because the server has refused the payment. */
  | { type: 'REOPEN_ORIGIN' }
  /** Closes the pages below the payment page. They would offer the same payment again. */
  | { type: 'CLOSE_WAY_BACK' }
  | { type: 'FETCH_RESULT'; action: Action }
  /**
   * Replaces the payment page by the result's screen, which fetches the page if `page` is missing.
   */
  | ({ type: 'OPEN_RESULT'; page?: PageResponse } & ResultPage)
  /** Opens a sheet over the amount page, which the user had left to set a new UPI PIN. */
  | { type: 'OPEN_SHEET'; action: Action }
  /** Opens the amount page, which explains why the payment was declined or shows the payee. */
  | { type: 'RETURN_TO_AMOUNT'; page: PageRouteParams }
  | { type: 'END_INTENT'; outcome: IntentCloseData }
  | { type: 'CLOSE' }
  | { type: 'GO_HOME' };

/** The payment after an event, and the effects to run, in their order. */
type Transition = [Payment, ...PaymentEffect[]];

export const noPayment: Payment = {
  phase: 'ENDED',
  action: { type: '' },
  isOpeFlow: false,
  request: { type: 'DEFAULT_ACTION_RESPONSE' },
  isSubmitted: false,
  result: { action: { type: '' } },
};

/** Events that the payment's phase has no rule for are late or duplicates, and are ignored. */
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
    PAGE_LEFT: leaveUnsent,
    ANSWERED: startAnswered,
    FAILED: (payment) => [
      ended(payment),
      failureReport(payment, 'retActionState.isError'),
      ...reportAndClose(payment, 'RETACTION_ERRORED'),
    ],
  },
  PIN: {
    PAGE_LEFT: leaveUnsent,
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
    // The page that waited for the bank can be left. Without one, the press is ignored.
    BACK_PRESSED: (payment) => (payment.innerPage ? endAtHome(payment) : [payment]),
  },
  INNER_PAGE: {
    BACK_PRESSED: endAtHome,
  },
  PENDING: {
    // The answer to an earlier call may still come.
    ANSWERED: submitAnswered,
    REFRESH_PRESSED: submit,
    BACK_PRESSED: (payment) => [
      ended(payment),
      goingBackReport(payment, 'HARDWARE_BACK_PRESSED'),
      movesMoney(payment) ? GO_HOME : CLOSE,
    ],
  },
  RESULT_MISSING: {
    REFRESH_PRESSED: (payment) => fetchResult(payment, payment.result),
    BACK_PRESSED: endAtHome,
  },
  ENDED: {},
};

/** Whether the payment handles the back key. Otherwise the key closes the page as usual. */
export function handlesBackKey({ phase, isSubmitted, innerPage }: Payment): boolean {
  return {
    START: false,
    PIN: false,
    SENT: true,
    RESULT: isSubmitted || innerPage !== undefined,
    INNER_PAGE: true,
    PENDING: true,
    RESULT_MISSING: true,
    ENDED: false,
  }[phase];
}

/** The effects that show the user how the payment went. */
export const showsOutcome: ReadonlySet<PaymentEffect['type']> = new Set([
  'OPEN_RESULT',
  'OPEN_SHEET',
  'RETURN_TO_AMOUNT',
  'REOPEN_ORIGIN',
]);

/** Whether the credential may still have to be sent, for the first time or once more. */
export const needsCredential = ({ phase }: Payment): boolean =>
  phase === 'PIN' || phase === 'SENT' || phase === 'PENDING';

/**
 * Whether the page leads to the result of a payment that was sent. A payment that has ended only
 * keeps its page open until the user is back there to see the result.
 */
export const leadsToResult = ({ phase }: Payment): boolean =>
  phase === 'SENT' || phase === 'RESULT' || phase === 'INNER_PAGE' || phase === 'ENDED';

type PaymentView = 'PENDING' | 'INNER_PAGE' | 'OVERLAY' | 'LOADER';

export function viewOf({ phase, innerPage, mode, isSubmitted, overlay }: Payment): PaymentView {
  if (phase === 'PENDING' || phase === 'RESULT_MISSING') {
    return 'PENDING';
  }
  if (innerPage) {
    return 'INNER_PAGE';
  }
  return mode === 'UPI' && isSubmitted && overlay ? 'OVERLAY' : 'LOADER';
}

function pageOpened(payment: Payment, { visit }: { visit: PageRouteParams }): Transition {
  const { retAction: action, refreshPage } = visit;
  const isAnother = !refreshPage && !isSameData(action, payment.action);
  if (['START', 'PIN', 'SENT'].includes(payment.phase) && !isAnother) {
    // The user has tapped twice. The same payment must not begin again while it is under way.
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
    shownPayee: screenParams?.shownPayee as Payment['shownPayee'],
  };
  return [
    payment,
    ...addCheckpoint(payment, 'cl_init-act_init'),
    { type: 'START', action, options, isFollowedHere: mode === 'REWARDS' },
    ...addCheckpoint(payment, 'cl-pg_ld'),
  ];
}

/** The page that has waited for the bank names the page with the result. */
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
    // The rest of the app has already followed an answer that asks for no credential.
    return [ended(payment), started, CLOSE];
  }
  const { credDetails, purposeCode } = request.clLibraryAction.params ?? {};
  const vpa = credDetails?.payeeAddr;
  if (vpa && !isPayeeSeen(payment, credDetails)) {
    return showPayee(payment, vpa);
  }
  const overlay = isBill(payment)
    ? undefined
    : getPostCLOverlayWidgetData(credDetails ?? {}, purposeCode);
  return [
    { ...payment, phase: 'PIN', request, overlay },
    started,
    { type: 'PREPARE_WALLET', request },
  ];
}

/**
 * Whether the user knows who gets the money. A mobile number may have a new owner since the phone has
 * stored its address. If the page has shown no address, the PIN page still does, but the wallet pays
 * without one.
 */
function isPayeeSeen({ shownPayee }: Payment, { payeeAddr, payerLiteAccNumber }: CredDetails) {
  if (!shownPayee) {
    return true;
  }
  const { vpa } = shownPayee;
  return vpa ? vpa.toLowerCase() === payeeAddr?.toLowerCase() : payerLiteAccNumber === undefined;
}

/** Pays nothing, and opens an amount page that shows the payee's address. */
function showPayee(payment: Payment, vpa: string): Transition {
  const requestContext = { type: 'KVUPI__SEND_MONEY', mode: 'VPA', paymentAddress: vpa } as const;
  const number = textOf(payment.action.params?.paymentAddress);
  return [
    ended(payment),
    { type: 'ASK_TO_CHECK_PAYEE', number, vpa, isNew: Boolean(payment.shownPayee?.vpa) },
    { type: 'RETURN_TO_AMOUNT', page: { url: '/txn/amt/v3', requestContext } },
    CLOSE,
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

/** Makes the same call each time, so that the server counts the transaction only once. */
function submit(payment: Payment): Transition {
  const action = payment.request.postExecuteAction;
  return action
    ? [
        { ...payment, phase: 'SENT', isSubmitted: true },
        ...(offersAgain(payment) ? [{ type: 'CLOSE_ORIGIN' } as const] : []),
        { type: 'SUBMIT', action },
      ]
    : stopUnsent(payment);
}

/**
 * Ends a payment that the user leaves before its credential has been sent. A reward goes on: it
 * needs no credential, so the server is already at work.
 */
function leaveUnsent(payment: Payment): Transition {
  return payment.mode === 'REWARDS' ? [payment] : [ended(payment), CLOSE];
}

/** Whether the page with the typed amount is still open below a payment that is being sent. */
const offersAgain = ({ action, isSubmitted }: Payment) =>
  !isSubmitted && Number(action.params?.amount) > 0;

/** Ends a payment whose credential was never sent. The user can try again. */
function stopUnsent(payment: Payment): Transition {
  return [ended(payment), { type: 'SAY_FAILED' }, ...reportAndClose(payment)];
}

function submitAnswered(payment: Payment, { response, isHeldBack }: Answered): Transition {
  if (!isRecord(response) && !isHeldBack) {
    // The answer says nothing about the money.
    return markAsPending(payment);
  }
  const context = response?.actionResponseContext as ActionResponseContext | undefined;
  const checkpoint = addCheckpoint(payment, 'cl_submit-act_success');
  if (context?.type === 'FAILED_TXN_RESPONSE') {
    const page = pageAfterDecline(context);
    return [ended(payment), ...checkpoint, { type: 'RETURN_TO_AMOUNT', page }, CLOSE];
  }
  const result = resultPageIn(context);
  if (response && !response.actionSuccess && !result) {
    const report = goingBackReport(payment, 'POST_EXEC_ACTION_FAILURE');
    return [ended(payment), report, { type: 'REOPEN_ORIGIN' }, CLOSE];
  }
  const [followed, ...effects]: Transition = result
    ? fetchResult(payment, result)
    : [ended(payment), GO_HOME];
  return [followed, ...checkpoint, ...closeWayBack(payment), ...effects];
}

function markAsPending(payment: Payment): Transition {
  return [
    { ...payment, phase: 'PENDING' },
    failureReport(payment, 'postExecutionActionState.isError'),
    ...closeWayBack(payment),
  ];
}

const closeWayBack = (payment: Payment): PaymentEffect[] =>
  movesMoney(payment) ? [{ type: 'CLOSE_WAY_BACK' }] : [];

/** The result page that the server's answer to the payment names. */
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
    // The result's screen fetches the page once more, and shows an error if that fails too.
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
    // The app that asked for the payment gets its result without waiting for the page.
    ...(outcome ? [{ type: 'END_INTENT', outcome } as const] : []),
  ];
}

const movesMoney = ({ mode, request }: Payment) =>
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
        eventType: 'UPI_ACTION_EVENT',
        eventName: EVENT_TYPE.RESET_PIN_TRIGGER_RESEND_OTP,
        params: { resendOtpType, isOpeFlow },
      },
      sinks: ['ALL'],
    },
  ];
}

const CLOSE: PaymentEffect = { type: 'CLOSE' };
const GO_HOME: PaymentEffect = { type: 'GO_HOME' };

/** Returns to the page from which the user started the payment. */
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
  const eventType = 'TRANSACTION';
  return { type: 'REPORT', event: { eventType, eventName, params }, sinks };
}

/**
 * Adds to the times that are measured from the amount page on. Mandates and rewards aren't timed.
 */
const addCheckpoint = ({ mode }: Payment, checkpoint: string): PaymentEffect[] =>
  mode === 'UPI' ? [{ type: 'ADD_CHECKPOINT', checkpoint }] : [];

const isBill = ({ action }: Payment) => action.params?.mode === 'BILLS';
