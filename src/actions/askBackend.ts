import { Aapi, whenSettled, type Outcome } from '@/network/client/Aapi';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import { dispatch } from '@/platform/storeRef';
import { runAction } from './runAction';

/**
 * Runs an action of the backend for who goes on with its answer. It passes the same steps as a tap,
 * which may keep it from being sent, as without a network: then nothing comes back.
 */
export async function askBackend(
  action: Action,
  options?: ActionRequestParams,
): Promise<Outcome<ResponseEnvelope<ActionResponse>> | undefined> {
  const { initiate, select } = Aapi.endpoints.apiCall;
  let outcome: Promise<Outcome<ResponseEnvelope<ActionResponse>>> | undefined;
  await runAction({
    action,
    options,
    view: {
      startCall: (args) => {
        const call = dispatch(initiate({ dataSyncRequests: [], ...args }));
        outcome = whenSettled(call, select);
        return outcome;
      },
      setClientActionLoading: () => undefined,
      setDidCLActionFail: () => undefined,
      capture: {},
    },
  });
  return outcome;
}
