import { isUserAt } from '@/navigation/place';
import type { Action } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import { updateErrorInCurrentSession } from '@/npci/CLContextSlice';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { currentState, dispatch } from '@/platform/storeRef';
import { getQrType } from '@/platform/text/paymentTexts';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { startUpcall } from '@/platform/upcalls/makeUpcall';
import { authenticateUser, setMockedUser } from '@/session/AuthSlice';
import { storeMockedUserState } from '@/session/sessionStorage';
import {
  HELD_BACK,
  reportFunctionalEvent,
  type AnsweredCall,
  type StepOutcome,
} from './answeredCall';
import { navigationStep } from './navigateToScreen';
import { share } from './share';
import { openOwnWebPage } from './webPage';

/** Handles most answers: the app carries out the action that they contain. */
export async function defaultStep(
  { action, tracking }: ActionResponseContext<'DEFAULT_ACTION_RESPONSE'>,
  answer: AnsweredCall,
): Promise<StepOutcome> {
  dispatch(dismissLottieLoader());
  recordBankOutcome(action);
  if (answer.call.ignoreMiddlewareRouting) {
    return;
  }
  const mockedUser = action?.params?.mockedUser;
  if (mockedUser !== undefined && mockedUser !== null) {
    unawaited(() => storeMockedUserState(mockedUser));
    dispatch(setMockedUser(mockedUser));
    dispatch(authenticateUser());
  }
  reportFunctionalEvent(tracking);
  if (!action || !isUserAt(answer.place)) {
    return;
  }
  const partnerCardStep = ownEntry(partnerCardSteps, action.type);
  if (partnerCardStep) {
    return partnerCardStep(action, answer);
  }
  const { type = '', qrScannedData = '' } = answer.request;
  if (!callsOfAmountPage.has(type) || getQrType(qrScannedData) === 'MANDATE') {
    return ownEntry(actionSteps, action.type)?.(action, answer);
  }
}

/** The amount page follows the answers to these calls itself, once no sheet covers it any more. */
const callsOfAmountPage: ReadonlySet<string> = new Set([
  'KVUPI__QR_SCAN_AND_PAY',
  'KVUPI__INTENT_PAY',
]);

type ActionStep = (action: Action, answer: AnsweredCall) => StepOutcome;

const partnerCardSteps: Readonly<Record<string, ActionStep>> = {
  KVCBC__UPSWING_TO_INVOKE_SDK: () => startUpcall('openPartnerCards'),
  CLIENT_UPSWING_INVOKE_DEEPLINKS: (action) => startUpcall('openPartnerCardLink', action),
};

const actionSteps: Readonly<Record<string, ActionStep>> = {
  CLIENT_SHARE: shareStep,
  NAVIGATION: navigationStep,
  CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS: openOwnWebPage,
};

/** Without anything to share, the answer is held back. */
function shareStep({ params }: Action): StepOutcome {
  const context = params?.dataAction?.shareContext;
  if (!context) {
    return HELD_BACK;
  }
  // Nothing waits for the picture to be fetched.
  void share(context);
}

/**
 * Remembers whether the payment from this account has succeeded. The ranking of accounts prefers
 * the one that paid last, and puts those that have failed further back.
 */
export function recordBankOutcome(action: Action | undefined): void {
  const paying = currentState()?.CLStore.txnContextInfo;
  if (!paying?.bankUniqueId) {
    return;
  }
  const { bankUniqueId } = paying;
  switch (action?.params?.transactionstatus) {
    case 'SUCCESS':
      startUpcall('updateLastUsedBankDetails', paying);
      break;
    case 'ERROR':
    case 'FAILED':
      dispatch(updateErrorInCurrentSession({ [bankUniqueId]: bankUniqueId }));
      break;
  }
}
