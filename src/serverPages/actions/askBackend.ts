import { Aapi, whenSettled, type Outcome } from '@/network/client/Aapi';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { dispatch } from '@/platform/storeRef';
import type { ActionInvocation } from './ActionInvocation';
import { runAction } from './runAction';

type AnswerToAction = Outcome<ResponseEnvelope<ActionResponse>>;

/**
 * Sends an action to the backend and returns the answer, for callers that handle it themselves. The
 * action goes through the same steps as after a tap. If one of them stops it, for example because
 * there is no connection, the result is `undefined`.
 */
export const askBackend = (
  action: Action,
  options?: ActionRequestParams,
  dataSyncRequests?: readonly DataSyncRequest[],
) => ask({ action, options, dataSyncRequests });

/** Does the same for the action that loads the next part of a list, which the user hasn't tapped. */
export const askForNextPart = (action: Action) => ask({ action, isAutomatic: true });

async function ask(
  run: Omit<ActionInvocation, 'view' | 'onShare'>,
): Promise<AnswerToAction | undefined> {
  const { options, dataSyncRequests } = run;
  let outcome: Promise<AnswerToAction> | undefined;
  // `callServer` ignores these two options if it encrypts the call, so they are added here.
  const calling = {
    noTimeout: options?.noTimeout,
    ignoreMiddlewareRouting: options?.ignoreMiddlewareRouting,
  };
  await runAction({
    ...run,
    view: {
      startCall: (args) => {
        // The call may contain the user's encrypted PIN, which must not be kept in the state. That
        // is why the call isn't stored for a retry, and the caller has to repeat it if necessary.
        outcome = callBackend({
          ...calling,
          ...args,
          canStoreActionForRetrigger: false,
          // Requests for the app's own stores run in the background. The user doesn't have to know
          // that one is late.
          suppressTimeoutError: args.suppressTimeoutError || dataSyncRequests !== undefined,
        });
        return outcome;
      },
      setClientActionLoading: () => undefined,
      setDidCLActionFail: () => undefined,
      capture: {},
      handlesAnswer: true,
    },
  });
  return outcome;
}

/** Makes one action call. The result is taken from the state, so it has been decrypted. */
export function callBackend(args: ApiCallArgs): Promise<AnswerToAction> {
  const { initiate, select } = Aapi.endpoints.apiCall;
  return whenSettled(dispatch(initiate({ dataSyncRequests: [], ...args })), select);
}
