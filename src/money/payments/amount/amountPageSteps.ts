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
import type { Origin } from './useReturnToOrigin';

/** The `screenParams` of a payment that a scanned code or another app asks for. */
export interface NewPayment {
  /** Asks the server for the address of its amount page. */
  initialAction?: Action;
  /** The text of the code, or the link from the other app. */
  qrScannedData?: string;
  source?: QRScanSource;
  qrType?: QRStringType;
  /** Whether the full-screen scanner has read the code. */
  isFullScreen?: boolean;
  isIntentPay?: boolean;
  /** Whether a web page or the partner's cards inside this app have asked for the payment. */
  isInternalIntent?: boolean;
}

/** The new payment that the route asks for. Other routes only name the server's page. */
export function newPaymentIn({ screenParams }: PageRouteParams): NewPayment | undefined {
  return screenParams?.initialAction ? screenParams : undefined;
}

/** The server's amount page, as named by the route or by the answer to the first action. */
export function pageToShow(
  params: PageRouteParams,
  answer: ActionResponse | undefined,
): OpeningPage | undefined {
  return newPaymentIn(params)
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

/** The present state of the page. */
export interface Progress {
  isInFront: boolean;
  /** Whether an error sheet or another action has taken over from the page. */
  isPassedOn: boolean;
  pageError: ErrorScreenType | null;
  /** The result of the first action. Missing once the route names the server's page. */
  firstCall?: { error?: CallFailure | 'OFFLINE'; answer?: ActionResponse };
}

export type NextStep =
  | { type: 'SHOW_ERROR'; errorScreenType: string }
  | { type: 'RUN_ACTION'; action: Action }
  | { type: 'LEAVE' };

/** Decides what the page does after an answer or a failure, or when the user returns to it. */
export function nextStep(progress: Progress): NextStep | undefined {
  const { isInFront, isPassedOn, pageError, firstCall } = progress;
  if (isPassedOn) {
    return isInFront ? { type: 'LEAVE' } : undefined;
  }
  const step = pageError
    ? showError(pageErrors[pageError] ?? pageError)
    : firstCall?.error
      ? showError(typeOfFailure(firstCall.error))
      : firstCall?.answer && stepAfter(firstCall.answer);
  return isInFront ? step : undefined;
}

const showError = (errorScreenType: string): NextStep => ({ type: 'SHOW_ERROR', errorScreenType });

/** The same errors, with a button that leads back in place of one that tries again. */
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

/** If the answer names no amount page, the page runs its action, shows an error or closes. */
function stepAfter(answer: ActionResponse): NextStep | undefined {
  const { actionSuccess, actionResponseContext: context } = answer;
  if (context?.type === 'INTENT_ACTION_RESPONSE') {
    // `answerSteps` has already done what this answer asks for.
    return { type: 'LEAVE' };
  }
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

/** Where the payment began. Web pages and the partner's cards lie below the amount page. */
export function paymentOrigin({
  qrScannedData,
  isIntentPay,
  isInternalIntent,
}: NewPayment): Origin {
  if (isIntentPay) {
    return isInternalIntent ? 'PAGE' : 'OTHER_APP';
  }
  return qrScannedData ? 'SCAN' : 'PAGE';
}
