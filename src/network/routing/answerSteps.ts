import type { Middleware } from '@reduxjs/toolkit';
import { push, resetNavigationStack } from '@/navigation/navigationService';
import { isUserAt, pageInFront, whenUserIsAt } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import { endWithoutAnswer } from '@/network/client/Aapi';
import { apiResult, isOutdated, type ApiResult } from '@/network/middlewares/apiResult';
import type { ActionResponseContext, ResponsePageType } from '@/network/wire/answer';
import type { UPILiteStep } from '@/network/wire/npci';
import { ownEntry } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { makeUpcall, startUpcall } from '@/platform/upcalls/makeUpcall';
import type { Upcalls } from '@/platform/upcalls/upcalls';
import { getSession } from '@/session/session';
import {
  dataSyncResponsesIn,
  HELD_BACK,
  readAnsweredCall,
  reportAnswer,
  type AnsweredCall,
  type StepOutcome,
} from './answeredCall';
import { defaultStep, recordBankOutcome } from './defaultStep';
import { coolDownStep, deviceBindingSms } from './deviceBindingSteps';
import { intentCloseData, pageAfterDecline } from './endOfPayment';
import { appPinStep, loginStep, setPinPage } from './loginSteps';

/** Carries out what the backend's answer to an action call says, such as opening a page. */
export const loginMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  return result?.endpointName === 'apiCall' && result.status === 'fulfilled'
    ? routeAndPassOn(result, () => next(action))
    : next(action);
};

async function routeAndPassOn(result: ApiResult, passOn: () => unknown): Promise<unknown> {
  const answer = readAnsweredCall(result);
  // The answer would open pages of the previous user.
  if (isOutdated(result) && !mustForgetUser(answer)) {
    return passOn();
  }
  try {
    storeDataSyncResponses(answer);
    if ((await route(answer)) === HELD_BACK) {
      dispatch(endWithoutAnswer(result));
      return undefined;
    }
  } catch (error) {
    console.error('errorType: ', error);
  }
  return passOn();
}

/**
 * Whether this is the answer to a logout that has already ended the session: the server may have
 * refused another call of the user before it sent this answer.
 */
const mustForgetUser = ({ context }: AnsweredCall): boolean =>
  context?.type === 'KVLOGIN__LOGOUT_ACTION_RESPONSE' && !getSession()?.isLoggedIn;

function route(answer: AnsweredCall): StepOutcome | Promise<StepOutcome> {
  reportAnswer(answer);
  // Each step accepts only the context of its own answer type, which the compiler can't check here.
  const { context } = answer;
  const steps = answerSteps as Record<string, Step<object>>;
  return context?.type ? ownEntry(steps, context.type)?.(context, answer) : undefined;
}

/** Called before the step of the answer, because a logout must delete what is stored here too. */
function storeDataSyncResponses({ call, envelope: { RESPONSE } }: AnsweredCall): void {
  const responses = RESPONSE?.actionSuccess ? dataSyncResponsesIn(RESPONSE) : undefined;
  if (call.dataSyncRequests && responses) {
    startUpcall('storeActionDataSyncResponses', responses, call.dataSyncRequests);
  }
}

type Step<Context> = (context: Context, answer: AnsweredCall) => StepOutcome | Promise<StepOutcome>;

/**
 * The app's reactions to the answers of action calls, by the answer's type. Other types do
 * nothing.
 */
const answerSteps: {
  readonly [Type in ResponsePageType]?: Step<ActionResponseContext<Type>>;
} = {
  DEFAULT_ACTION_RESPONSE: defaultStep,

  INTENT_ACTION_RESPONSE: (context, { call, place, outsideRequest }) => {
    const { type, action } = context;
    recordBankOutcome(action);
    if (call.ignoreMiddlewareRouting && !action?.params?.forceNavigate) {
      return;
    }
    startUpcall('hearLateAnswer', context, place, outsideRequest);
    if (action?.url && isUserAt(place)) {
      push(Routes.Home, { url: action.url, intentCloseData: intentCloseData(type, context) });
    }
  },

  FAILED_TXN_RESPONSE: (context, { call, place }) => {
    // The payment page sends its payments with `ignoreMiddlewareRouting`, and opens the amount page
    // by itself.
    if (!call.ignoreMiddlewareRouting && isUserAt(place)) {
      const screenParams = pageInFront()?.params?.screenParams;
      push(Routes.AmountInputV2, { ...pageAfterDecline(context), screenParams });
    }
  },

  LOGIN_V2: loginStep,
  LOGIN_ID_VERIFY_V2: ({ landingPageAction }, { place }) => {
    if (landingPageAction?.originalUrl && isUserAt(place)) {
      push(Routes.Home, { url: landingPageAction.originalUrl });
    }
  },
  KVLOGIN__LOGOUT_ACTION_RESPONSE: async (_, { envelope }) => {
    if (envelope.RESPONSE?.actionSuccess) {
      await makeUpcall('logoutRoutineCleanup');
    }
  },

  KVUPI__CLIENT_MPIN_ACTION_RESPONSE: appPinStep,
  CLIENT_SET_APP_PIN: (_, { call }) =>
    resetNavigationStack(Routes.MPIN, setPinPage(call.forgotAppPinRetAction)),
  CLIENT_SEND_MESSAGE: deviceBindingSms,
  TIMER_KEY_VALUE_ACTION_RESPONSE: (step, { place }) =>
    coolDownStep(isUserAt(place) ? step : { ...step, action: undefined }),

  PAGE_REFRESH_ACTION_RESPONSE: ({ action }, { place }) => {
    if (action?.url && isUserAt(place)) {
      push(Routes.Home, { url: action.url, refreshPage: 'SOFT_REFRESH' });
    }
  },
  TOAST_MESSAGE: ({ toastMessage, toastImage, toastType }, { call, place, isOutdated }) => {
    const message = {
      message: toastMessage,
      image: toastImage,
      snackbarType: toastType,
      duration: 2000,
    };
    const show = () => void dispatch(triggerSnack(message));
    if (call.ignoreMiddlewareRouting) {
      // The message says how a payment went, so it waits for the user, unless the page has closed.
      void whenUserIsAt(place).then(() => isOutdated() || show());
    } else {
      show();
    }
  },

  KVCBC__UPSWING_INVOKE_SDK: ({ ici, gst }, { call }) => {
    if (!call.ignoreMiddlewareRouting) {
      startUpcall('answerPartnerCardHandshake', ici, gst);
    }
  },

  CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK: (step, { place }) => {
    if (isUserAt(place)) {
      startUpcall('getCredBlockForRegister', step);
    }
  },
  CLIENT_UPDATE_CL_GET_BALANCE_ACTION: walletStep('updateStateAndSendBalance'),
  // The next three answers are held back, because views would take them for a payment that asks for
  // a PIN.
  CLIENT_REGISTER_CL_SYNC_ARPC_GET_BALANCE_ACTION: walletStep(
    'handleRegisterClAndPostExecutionAction',
    HELD_BACK,
  ),
  KVUPI__UPI_LITE_REGISTER_ARPC: walletStep('handleClSyncAndPostExecutionAction', HELD_BACK),
  CLIENT_DEREGISTER_LITE_CL_ACTION: walletStep(
    'handleUPILiteDeregisterAndPostExecution',
    HELD_BACK,
  ),
};

/**
 * The call ends only after the step, which opens the next page by itself. Until then, the page that
 * has made the call goes on loading.
 */
function walletStep(
  name: 'updateStateAndSendBalance' | (`handle${string}` & keyof Upcalls),
  outcome?: StepOutcome,
): Step<UPILiteStep> {
  return async (step, { place }) => {
    await makeUpcall(name, step, place)?.catch(() => undefined);
    return outcome;
  };
}
