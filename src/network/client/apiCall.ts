import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { errorText } from '@/platform/json';
import type { NetworkTimeoutConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import { fetchNetworkTimeoutConfig } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import {
  removeActionTimeoutOrErrorState,
  setActionTimeoutOrErrorState,
  triggerSnack,
} from '@/platform/ui/UiContextSlice';
import { ACTION_PATH } from './apiPaths';
import { hasCallerLeft } from './caller';
import type { CallFailure } from './dynamicBaseQuery';
import type { Endpoint } from './endpoint';
import { isFetchNetworkError } from './shouldTriggerRetry';

/** Runs a server action. */
export const apiCall: Endpoint<ApiCallArgs, ResponseEnvelope<ActionResponse>> = {
  request: (args) => ({
    url: ACTION_PATH,
    method: 'POST',
    body: args.payload,
    headers: {
      'x-nr-action-type': actionTypeOf(args),
      'x-request-id': newId(),
      ...args.customHeaders,
    },
    timeout: apiCallTimeout(args, fetchNetworkTimeoutConfig()),
    isLogin: args.isLogin || actionTypeOf(args) === 'KVLOGIN__LOGIN',
    place: args.place,
  }),
  onSuccess: ({ clientRetriggeredAction }) => {
    if (clientRetriggeredAction) {
      dispatch(removeActionTimeoutOrErrorState());
    }
  },
  onFailure: (args, failure, { caller }) => {
    if (hasCallerLeft(caller)) {
      return;
    }
    if (isFetchNetworkError(failure) && args.canStoreActionForRetrigger) {
      keepForRetrigger(args, failure);
    }
    if (failure.status === 'TIMEOUT_ERROR' && !args.suppressTimeoutError) {
      dispatch(
        triggerSnack({
          message: 'Low Connectivity, Try Again !',
          duration: 2000,
          snackbarType: 'INFO',
          showDismiss: true,
        }),
      );
    }
  },
  report: {
    subType: 'ACTION',
    when: 'failed',
    params: (args) => ({ actionType: actionTypeOf(args) }),
  },
};

export function apiCallTimeout(
  { payload, noTimeout }: ApiCallArgs,
  config: NetworkTimeoutConfig,
): number | undefined {
  const isExcluded =
    typeof payload !== 'string' &&
    config.EXCLUDE_TIMEOUT_ACTIONS.includes(payload.actionRequestContext.type);
  return config.enableTimeouts && !noTimeout && !isExcluded
    ? config.API_TIMEOUT_BASE_CONFIGS.API_CALL_TIMEOUT
    : undefined;
}

/** The type of an encrypted action is unknown here. */
function actionTypeOf({ payload }: ApiCallArgs): string | undefined {
  return typeof payload === 'string' ? undefined : payload.actionRequestContext.type;
}

/** Stores the call, so that the user can send it again once the network is back. */
function keepForRetrigger(args: ApiCallArgs, failure: CallFailure): void {
  const { clientRetriggeredAction, canStoreActionForRetrigger } = args;
  reportEvent('NETWORK_PERF', EVENT_TYPE.API_CALL_CAN_RETRIGGER, ['Relic'], {
    actionType: actionTypeOf(args),
    clientRetriggeredAction,
    canStoreActionForRetrigger,
    error: errorText(failure),
  });
  dispatch(setActionTimeoutOrErrorState({ action: args }));
}
