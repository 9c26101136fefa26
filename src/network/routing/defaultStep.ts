import type { Action } from '@/network/wire/Action';
import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';
import { ownEntry } from '@/platform/json/ownEntry';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { getQrType } from '@/platform/text/getQrType';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { authenticateUser, setMockedUser } from '@/session/AuthSlice';
import type { Answer, StepOutcome } from './Answer';
import { storeMockedUserState } from './mockedUser';
import { navigationStep } from './navigationStep';
import { recordBankOutcome } from './recordBankOutcome';
import { reportFunctionalEvent } from './reportAnswer';
import { shareStep } from './shareStep';
import { webViewStep } from './webViewStep';

type ActionStep = (action: Action, answer: Answer) => StepOutcome;

const partnerCardSteps: Readonly<Record<string, ActionStep>> = {
  KVCBC__UPSWING_TO_INVOKE_SDK: () => startService('openPartnerCards'),
  CLIENT_UPSWING_INVOKE_DEEPLINKS: (action) => startService('openPartnerCardLink', action),
};

const actionSteps: Readonly<Record<string, ActionStep>> = {
  CLIENT_SHARE: shareStep,
  NAVIGATION: navigationStep,
  CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS: webViewStep,
};

/** Most answers: the app carries out the action that comes with them. */
export async function defaultStep(
  { action, tracking }: ActionResponseContext<'DEFAULT_ACTION_RESPONSE'>,
  answer: Answer,
): Promise<StepOutcome> {
  dispatch(dismissLottieLoader());
  recordBankOutcome(action);
  if (answer.call.ignoreMiddlewareRouting) {
    return;
  }
  const mockedUser = action?.params?.mockedUser;
  if (mockedUser !== undefined && mockedUser !== null) {
    await storeMockedUserState(mockedUser);
    dispatch(setMockedUser(mockedUser));
    dispatch(authenticateUser());
  }
  reportFunctionalEvent(tracking);
  if (!action) {
    return;
  }
  const partnerCardStep = ownEntry(partnerCardSteps, action.type);
  if (partnerCardStep) {
    return partnerCardStep(action, answer);
  }
  if (!isForScanner(answer)) {
    return ownEntry(actionSteps, action.type)?.(action, answer);
  }
}

/** The scanner acts on the answer to its payment itself, mandates excepted. */
function isForScanner({ request: { type, qrScannedData = '' } }: Answer): boolean {
  return type === 'KVUPI__QR_SCAN_AND_PAY' && getQrType(qrScannedData) !== 'MANDATE';
}
