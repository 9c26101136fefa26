import { pathOf } from '@/navigation/routeDescriptor';
import type { CallFailure } from '@/network/client/dynamicBaseQuery';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { textOf } from '@/platform/json';
import type { QRScanSource, QRStringType } from '@/platform/text/paymentTexts';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import type { OpeningPage } from '@/serverPages/pages/fetch/createPageFetch';
import { fetchOptions } from '@/serverPages/pages/root/useFocusFetch';
import type { Origin } from './useLeaving';

/** The `screenParams` of a payment that a code or an intent asks for. */
export interface BegunPayment {
  /** Has the server name its amount page. */
  initialAction?: Action;
  /** The text of the code or intent. */
  qrScannedData?: string;
  source?: QRScanSource;
  qrType?: QRStringType;
  /** The full-screen scanner has read the code. */
  isFullScreen?: boolean;
  isIntentPay?: boolean;
  /** A web page or the partner's cards, inside this app, have sent the intent. */
  isInternalIntent?: boolean;
}

/** The payment that a visit of the page begins; other visits only name the server's page. */
export function paymentBegunBy({ screenParams }: PageRouteParams): BegunPayment | undefined {
  return screenParams?.initialAction ? screenParams : undefined;
}

/** The server's amount page, named by the route or by the answer to the first action. */
export function pageToShow(
  params: PageRouteParams,
  answer: ActionResponse | undefined,
): OpeningPage | undefined {
  return paymentBegunBy(params)
    ? answer && pageNamedBy(answer)
    : { url: params.url, ...fetchOptions(params, { isBackInFront: false }) };
}

function pageNamedBy({
  actionSuccess,
  actionResponseContext: context,
}: ActionResponse): OpeningPage | undefined {
  const url = textOf(context?.action?.url);
  return actionSuccess !== false && pathOf(url) === '/txn/amt'
    ? { url, requestContext: context?.action?.params?.requestContext }
    : undefined;
}

/** What has become of the page by now. */
export interface Progress {
  isInFront: boolean;
  /** The payment has been handed elsewhere: to an error sheet, or to another action. */
  isHandedOn: boolean;
  payment: BegunPayment;
  pageError: ErrorScreenType | null;
  /** The first action, until the route names the server's page. */
  firstCall?: { error?: CallFailure | 'OFFLINE'; answer?: ActionResponse };
}

export type NextStep =
  | { type: 'SHOW_ERROR'; errorScreenType: string }
  | { type: 'RUN_ACTION'; action: Action }
  /** Somebody else has led on already. */
  | { type: 'HAND_ON' }
  | { type: 'LEAVE' };

/** What follows an answer, a failure, or the return to a payment that was handed elsewhere. */
export function nextStep(progress: Progress): NextStep | undefined {
  const { isInFront, isHandedOn, payment, pageError, firstCall } = progress;
  if (isHandedOn) {
    return isInFront ? { type: 'LEAVE' } : undefined;
  }
  const step = pageError
    ? showError(pageErrors[pageError] ?? pageError)
    : firstCall?.error
      ? showError(typeOfFailure(firstCall.error))
      : firstCall?.answer && stepAfter(firstCall.answer);
  if (isInFront || !step) {
    return step;
  }
  // Where an answer to an intent leads, the app has followed it before the page hears of it.
  return step.type === 'RUN_ACTION' && payment.isIntentPay ? { type: 'HAND_ON' } : undefined;
}

const showError = (errorScreenType: string): NextStep => ({ type: 'SHOW_ERROR', errorScreenType });

/** The sheets that lead back where others would try again. */
const pageErrors: Partial<Record<ErrorScreenType, ErrorScreenType>> = {
  LOW_CONNECTIVITY: 'LOW_CONNECTIVITY_GO_BACK',
  SOMETHING_WENT_WRONG: 'SOMETHING_WENT_WRONG_GO_BACK',
  NO_INTERNET: 'NO_INTERNET_GO_BACK',
};

function typeOfFailure(error: CallFailure | 'OFFLINE'): ErrorScreenType {
  if (error === 'OFFLINE') {
    return 'NO_INTERNET_GO_BACK';
  }
  return error.name === 'AbortError' ? 'LOW_CONNECTIVITY_GO_BACK' : 'SOMETHING_WENT_WRONG_GO_BACK';
}

/** Where an answer names no amount page, its action or a message of its own says what follows. */
function stepAfter(answer: ActionResponse): NextStep | undefined {
  const { actionSuccess, actionResponseContext: context } = answer;
  if (context?.action) {
    return pageNamedBy(answer) ? undefined : { type: 'RUN_ACTION', action: context.action };
  }
  if (actionSuccess) {
    return undefined;
  }
  return context?.type === 'TOAST_MESSAGE'
    ? { type: 'LEAVE' }
    : showError('SOMETHING_WENT_WRONG_GO_BACK');
}

/** The partner's cards and web pages lie below the page. */
export function paymentOrigin({
  qrScannedData,
  isIntentPay,
  isInternalIntent,
}: BegunPayment): Origin {
  if (isIntentPay) {
    return isInternalIntent ? 'PAGE' : 'OTHER_APP';
  }
  return qrScannedData ? 'SCAN' : 'PAGE';
}
