import { AnimationType, Routes } from '@/navigation/Routes';
import { intentCloseData, pageAfterDecline } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ActionResponseContext, ResponsePageType } from '@/network/wire/answer';
import type { UPILiteStep } from '@/network/wire/npci';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { IntentCloseData } from '@/network/wire/payment';
import type { PollingContext } from '@/network/wire/polling';
import { ownEntry, textOf } from '@/platform/json';

/** The polling types that the app treats in a special way. The server also sends others. */
export type PollingType =
  | 'DEVICE_BINDING'
  | 'TRANSACTION'
  | 'REDEMPTION'
  | 'BILLS_ORDER'
  | 'CBC_APPLICATION_STATUS'
  | 'CBC_KYC_STATUS'
  | 'CBC_LEAD_END_STATUS';

/** The next step of the app after the server has reported that the wait is over. */
export type PollingEffect =
  | {
      type: 'RUN';
      action: Action;
      options: ActionRequestParams;
      /** Replaces the titles on the waiting screen while the action runs. */
      title?: string;
    }
  /** Fetches the page that the action names, and opens it only then. */
  | { type: 'PREFETCH'; action: Action; options: ActionRequestParams }
  | { type: 'UPDATE_WALLET'; step: UPILiteStep }
  | { type: 'RETURN_TO_AMOUNT'; page: PageRouteParams };

/**
 * Returns `undefined` if the answer's type has no rule or its fields are missing. The waiting
 * screen then stays open.
 */
export function effectOfAnswer(
  context: ActionResponseContext | undefined,
  pollingType: string | undefined,
): PollingEffect | undefined {
  const rules = effectsByType as Record<string, EffectRule<object>>;
  return context && ownEntry(rules, context.type)?.(context, pollingType);
}

type EffectRule<Context> = (
  context: Context,
  pollingType: string | undefined,
) => PollingEffect | undefined;

const effectsByType: {
  readonly [Type in ResponsePageType]?: EffectRule<ActionResponseContext<Type>>;
} = {
  DEFAULT_ACTION_RESPONSE: ({ action }, pollingType) => {
    if (!action) {
      return undefined;
    }
    if (pollingType === 'CBC_LEAD_END_STATUS') {
      const options = {
        route: Routes.Home,
        navigationAnimation: AnimationType.ANIMATE_FADE_IN,
      };
      return { type: 'PREFETCH', action, options };
    }
    return isPayment(pollingType) || pollingType === 'BILLS_ORDER'
      ? openStatusPage(action)
      : { type: 'RUN', action, options: { mode: 'clear' }, title: titleOf(action) };
  },

  INTENT_ACTION_RESPONSE: endIntent,
  IN_APP_INTENT_ACTION_RESPONSE: endIntent,

  CLIENT_UPDATE_CL_GET_BALANCE_ACTION: (step) => ({ type: 'UPDATE_WALLET', step }),

  FAILED_TXN_RESPONSE: (context) => ({
    type: 'RETURN_TO_AMOUNT',
    page: pageAfterDecline(context),
  }),
};

function endIntent(
  context: ActionResponseContext<'INTENT_ACTION_RESPONSE' | 'IN_APP_INTENT_ACTION_RESPONSE'>,
  pollingType: string | undefined,
): PollingEffect | undefined {
  const { type, action, closeIntentData } = context;
  if (!action || !closeIntentData) {
    return undefined;
  }
  const outcome = intentCloseData(type, context);
  return isPayment(pollingType)
    ? openStatusPage(action, outcome)
    : { type: 'RUN', action, options: { intentCloseData: outcome } };
}

const isPayment = (pollingType: string | undefined) =>
  pollingType === 'TRANSACTION' || pollingType === 'REDEMPTION';

/**
 * Returns to the payment page, which opens the result. If another app has requested the payment,
 * that app gets the `outcome`.
 */
function openStatusPage(retAction: Action, outcome?: IntentCloseData): PollingEffect {
  return {
    type: 'RUN',
    action: {
      url: '/txn/paymode/status',
      type: 'NAVIGATION',
      params: { refreshPage: true },
      loginType: 'LOGIN_NOT_REQUIRED',
      tracking: {},
    },
    options: {
      route: Routes.UPIRoute,
      refreshPage: 'HARD_REFRESH',
      retAction,
      intentCloseData: outcome,
    },
  };
}

function titleOf({ type, params }: Action): string | undefined {
  return type === 'KVUPI__AUTO_FETCH_AND_AUTO_LINK'
    ? textOf(params?.updatedLoadingWidgetTitleText) || undefined
    : undefined;
}

/** Whether the screen waits until this phone is bound to its SIM card. */
export function isDeviceBinding({ action }: PollingContext): boolean {
  return action?.type === 'KVUPI__DEVICE_BINDING';
}

/** The reasons for a failed device binding that the server knows. */
export type DeviceBindingErrorType =
  | 'CLIENT_APP_BACKGROUNDED'
  | 'CLIENT_SIM_STATE_TOGGLED'
  | 'THRESHOLD_REACHED';

export type FallbackReason = 'POLLING_ERROR' | 'THRESHOLD_REACHED';

/**
 * The action that runs when the polling fails or takes too long. If the server names no type for
 * it, the empty type makes the app send it to the server.
 */
export function fallbackAction(context: PollingContext, reason: FallbackReason): Action {
  const { fallBackAction } = context;
  const cause = isDeviceBinding(context)
    ? { deviceBindingErrorType: 'THRESHOLD_REACHED' satisfies DeviceBindingErrorType }
    : { reason };
  return {
    type: '',
    ...fallBackAction,
    params: {
      ...fallBackAction?.params,
      params: { ...(fallBackAction?.params?.params as object | undefined), ...cause },
    },
    tracking: {},
    loginType: 'LOGIN_NOT_REQUIRED',
  };
}
