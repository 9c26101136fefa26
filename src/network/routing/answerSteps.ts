import { nativeModule } from '@/native/nativeModule';
import { MPINPageTypes } from '@/navigation/MPINPageTypes';
import { push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { ResponsePageType } from '@/network/vocabulary/ResponsePageType';
import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';
import { unawaited } from '@/platform/async/unawaited';
import { callService } from '@/platform/services/callService';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { HELD_BACK, type Answer, type StepOutcome } from './Answer';
import { appPinStep } from './appPinStep';
import { coolDownStep } from './coolDownStep';
import { defaultStep } from './defaultStep';
import { deviceBindingSms } from './deviceBindingSms';
import { intentCloseData } from './intentCloseData';
import { loginStep } from './loginStep';
import { recordBankOutcome } from './recordBankOutcome';

type AnswerSteps = {
  readonly [Type in ResponsePageType]?: (
    context: ActionResponseContext<Type>,
    answer: Answer,
  ) => StepOutcome | Promise<StepOutcome>;
};

/** What the app does with the answer to an action call, by its type; other types lead nowhere. */
export const answerSteps: AnswerSteps = {
  DEFAULT_ACTION_RESPONSE: defaultStep,

  INTENT_ACTION_RESPONSE: ({ action, closeIntentData, pageTimeout }, { call }) => {
    recordBankOutcome(action);
    const leadsOn = !call.ignoreMiddlewareRouting || action?.params?.forceNavigate;
    if (leadsOn && action?.url) {
      push(Routes.Home, {
        url: action.url,
        intentCloseData: intentCloseData(closeIntentData, pageTimeout),
      });
    }
  },

  FAILED_TXN_RESPONSE: (failedTxnResponseContext) => {
    const { mode, paymentAddress } = failedTxnResponseContext.dataMap ?? {};
    push(Routes.AmountInputV2, {
      url: '/txn/amt/v3',
      requestContext: { mode, paymentAddress, type: 'KVUPI__SEND_MONEY' },
      requestParams: { failedTxnResponseContext },
    });
  },

  LOGIN_V2: loginStep,
  LOGIN_ID_VERIFY_V2: ({ landingPageAction }) => {
    if (landingPageAction?.originalUrl) {
      push(Routes.Home, { url: landingPageAction.originalUrl });
    }
  },
  KVLOGIN__LOGOUT_ACTION_RESPONSE: async (_, { envelope }) => {
    if (envelope.RESPONSE?.actionSuccess) {
      // Whatever becomes of them, the user's data must go.
      unawaited(() => nativeModule('LocalNotifications').cancelAll());
      await callService('logoutRoutineCleanup');
    }
  },

  KVUPI__CLIENT_MPIN_ACTION_RESPONSE: appPinStep,
  CLIENT_SET_APP_PIN: (_, { call }) =>
    resetNavigationStack(Routes.MPIN, {
      url: '/setMPIN',
      MPINPageType: MPINPageTypes.SetMPINPage,
      retAction: call.forgotAppPinRetAction,
    }),
  CLIENT_SEND_MESSAGE: deviceBindingSms,
  TIMER_KEY_VALUE_ACTION_RESPONSE: coolDownStep,

  PAGE_REFRESH_ACTION_RESPONSE: ({ action }) => {
    if (action?.url) {
      push(Routes.Home, { url: action.url, refreshPage: 'SOFT_REFRESH' });
    }
  },
  TOAST_MESSAGE: ({ toastMessage, toastImage, toastType }) => {
    dispatch(
      triggerSnack({
        message: toastMessage,
        image: toastImage,
        snackbarType: toastType,
        duration: 2000,
      }),
    );
  },

  KVCBC__UPSWING_INVOKE_SDK: ({ ici, gst }) => startService('answerPartnerCardHandshake', ici, gst),

  CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK: (step) => startService('getCredBlockForRegister', step),
  CLIENT_UPDATE_CL_GET_BALANCE_ACTION: (step) => startService('updateStateAndSendBalance', step),
  // Later readers of these three would take them for a payment that asks for a PIN.
  CLIENT_REGISTER_CL_SYNC_ARPC_GET_BALANCE_ACTION: (step) => {
    startService('handleRegisterClAndPostExecutionAction', step);
    return HELD_BACK;
  },
  KVUPI__UPI_LITE_REGISTER_ARPC: (step) => {
    startService('handleClSyncAndPostExecutionAction', step);
    return HELD_BACK;
  },
  CLIENT_DEREGISTER_LITE_CL_ACTION: (step) => {
    startService('handleUPILiteDeregisterAndPostExecution', step);
    return HELD_BACK;
  },
};
