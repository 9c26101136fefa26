import { Aapi, whenSettled, type Outcome } from '@/network/client/Aapi';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { dispatch } from '@/platform/storeRef';
import { runAction } from './runAction';

type AnswerToAction = Outcome<ResponseEnvelope<ActionResponse>>;

/**
 * Runs an action of the backend for who goes on with its answer. It passes the same steps as a tap,
 * which may keep it from being sent, as without a network: then nothing comes back.
 */
export async function askBackend(
  action: Action,
  options?: ActionRequestParams,
  dataSyncRequests?: readonly DataSyncRequest[],
): Promise<AnswerToAction | undefined> {
  let outcome: Promise<AnswerToAction> | undefined;
  // An encrypted call takes nothing over from the options.
  const calling = {
    noTimeout: options?.noTimeout,
    ignoreMiddlewareRouting: options?.ignoreMiddlewareRouting,
  };
  await runAction({
    action,
    options,
    dataSyncRequests,
    view: {
      startCall: (args) => {
        // Who waits for the answer repeats the call itself: it may hold the user's encrypted PIN,
        // which is not to lie in the state.
        outcome = callBackend({
          ...calling,
          ...args,
          canStoreActionForRetrigger: false,
          // What the app's own stores ask for comes by itself, and the user needn't hear that it's late.
          suppressTimeoutError: args.suppressTimeoutError || dataSyncRequests !== undefined,
        });
        return outcome;
      },
      setClientActionLoading: () => undefined,
      setDidCLActionFail: () => undefined,
      capture: {},
      takesSteps: true,
    },
  });
  return outcome;
}

/**
 * Makes one action call, and brings its answer as the state has it. After `signal` has fired, an
 * answer leads the app nowhere.
 */
export function callBackend(args: ApiCallArgs, signal?: AbortSignal): Promise<AnswerToAction> {
  const { initiate, select } = Aapi.endpoints.apiCall;
  const call = dispatch(initiate({ dataSyncRequests: [], ...args }));
  signal?.addEventListener('abort', () => call.abort());
  return whenSettled(call, select);
}
