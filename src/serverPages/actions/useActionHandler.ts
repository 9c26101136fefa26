import { NavigationContext } from '@react-navigation/native';
import { use, useContext, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { prepareDataSyncResponseMap } from '@/db/dataSyncWriters';
import type { Place } from '@/navigation/place';
import { Aapi } from '@/network/client/Aapi';
import type { CallFailure } from '@/network/client/dynamicBaseQuery';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { Action, ShareContext } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncType, DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { reportEvent } from '@/platform/analytics/EventManager';
import { now } from '@/platform/chance';
import { errorText } from '@/platform/json';
import { currentState, dispatch, whenInState, whenStateChanges } from '@/platform/storeRef';
import { sayFailed } from '@/platform/ui/sayFailed';
import { useIsMounted } from '@/platform/ui/useIsMounted';
import {
  PageWorkContext,
  type EndWork,
  type ServerChange,
} from '@/serverPages/pages/fetch/pageWork';
import { watchForReset } from '@/session/session';
import type { ActionView, CaptureRef } from './ActionInvocation';
import { runAction } from './runAction';

/**
 * Runs one action. The promise resolves before the answer to a server call has come. The answer is
 * in `actionState`.
 */
export type HandleAction = (
  action: Action,
  params?: ActionRequestParams,
  dataSyncRequests?: readonly DataSyncRequest[],
  onShare?: (context: ShareContext) => void,
) => Promise<string | undefined>;

export interface ActionHandler {
  handler: HandleAction;
  actionState: ActionState;
  /**
   * Whether the last call is still running. `actionState` only knows that after the next rendering.
   */
  isCalling: () => boolean;
  /** Cancels the last call. If its answer still comes, it has no effect on the app. */
  giveUp: () => void;
  /** The user is being asked for a PIN, or the call that needs the PIN is running. */
  clientActionLoading: boolean;
  didCLActionFail: boolean;
  setDidCLActionFail: (didFail: boolean) => void;
  /** The data for the app's own stores in the last successful answer that had any, by type. */
  dataSyncResponses?: ReadonlyMap<DataSyncType, DataSyncResponse>;
}

/**
 * Runs the actions of one view. All taps on pages from the server come here, directly or through
 * `useTapAction`. Without a `place`, the answers count for the place where the user is at the call.
 */
export function useActionHandler(place?: Place): ActionHandler {
  const navigation = useContext(NavigationContext);
  const isMounted = useIsMounted();
  const { beginRun, beginCall, setWaitingForUser } = useWorkOnPage(isMounted);
  const { actionState, isCalling, giveUp, startCall } = useActionCall(isMounted, beginCall, place);
  const [clientActionLoading, setLoading] = useState(false);
  const setClientActionLoading = (isLoading: boolean) => {
    setLoading(isLoading);
    setWaitingForUser(isLoading);
  };
  const [didCLActionFail, setDidCLActionFail] = useState(false);
  const dataSyncResponses = useDataSyncResponses(actionState.data?.RESPONSE);
  const capture = useCaptureRef();
  const view = { navigation, startCall, setClientActionLoading, setDidCLActionFail, capture };

  return {
    handler: (action, options, dataSyncRequests, onShare) => {
      const endRun = beginRun?.();
      const hasUserLeft = watchForReset();
      const run = runAction({ action, options, dataSyncRequests, onShare, view });
      // Most callers don't wait for the action, so its failure is handled here. Callers that do
      // wait also get the error.
      void run
        .catch((error: unknown) => {
          reportFailure(action, error);
          if (!hasUserLeft()) {
            sayFailed();
          }
        })
        .then(() => endRun?.());
      return run;
    },
    actionState,
    isCalling,
    giveUp,
    clientActionLoading,
    didCLActionFail,
    setDidCLActionFail,
    dataSyncResponses,
  };
}

/**
 * Reports the view's actions, calls and waits for a PIN to its page. Until they have ended, the
 * page isn't replaced by a fresh one.
 */
function useWorkOnPage(isMounted: () => boolean) {
  const begin = use(PageWorkContext);
  const endWait = useRef<EndWork>(undefined);
  useEffect(() => () => endWait.current?.(), []);

  function setWaitingForUser(isWaiting: boolean): void {
    endWait.current?.();
    // A view that has been removed gets no PIN, so the page doesn't have to wait for it.
    endWait.current = isWaiting && isMounted() ? begin?.({ waitsForUser: true }) : undefined;
  }
  return {
    beginRun: begin,
    beginCall: (): EndWork | undefined => {
      const endCall = begin?.();
      // The PIN has been typed. From now on, the time limit of the call applies.
      setWaitingForUser(false);
      return endCall;
    },
    setWaitingForUser,
  };
}

/** Creates the `CaptureRef` of a view, and ends its PIN capture when the view is removed. */
export function useCaptureRef(): CaptureRef {
  const capture = useRef<CaptureRef['current']>(undefined);
  useEffect(() => {
    capture.current = undefined;
    return () => {
      capture.current?.();
      capture.current = null;
    };
  }, []);
  return capture;
}

/** Finds the data for the app's own stores in the last successful answer that had any. */
function useDataSyncResponses(answer?: ActionResponse): ActionHandler['dataSyncResponses'] {
  const [last, setLast] = useState<{
    answer: ActionResponse;
    byType: ActionHandler['dataSyncResponses'];
  }>();
  const responses =
    answer?.actionSuccess && answer !== last?.answer ? dataSyncResponsesIn(answer) : undefined;
  if (answer && responses) {
    setLast({ answer, byType: prepareDataSyncResponseMap(responses) });
  }
  return last?.byType;
}

/**
 * Reports an action that has failed on the phone. Failures of calls are in `actionState` instead.
 */
function reportFailure({ type }: Action, error: unknown): void {
  console.warn(`The action ${type} has failed:`, error);
  reportEvent('APP_ERROR', 'ACTION_FAILED', ['Relic'], { action: type, msg: errorText(error) });
}

/** The state of the last call that the handler has made to the backend. */
interface ActionState {
  status: 'uninitialized' | 'pending' | 'fulfilled' | 'rejected';
  isUninitialized: boolean;
  isLoading: boolean;
  isSuccess: boolean;
  isError: boolean;
  /** The answer. Missing while a new call is running. */
  data?: ResponseEnvelope<ActionResponse>;
  error?: CallFailure;
  /** Different for each call. */
  requestId?: string;
  /** Forgets the last call, so that `status` is "uninitialized" again. */
  reset: () => void;
}

type CallState = Omit<ActionState, 'reset'>;
type Call = ReturnType<typeof makeCall>;

/**
 * Makes the action calls of one view, and follows the state of the last one. A page can have
 * hundreds of these hooks, and most never make a call. Each subscribes to the store only after its
 * first call.
 */
function useActionCall(
  isMounted: () => boolean,
  beginCall: () => EndWork | undefined,
  place?: Place,
): Pick<ActionHandler, 'actionState' | 'isCalling' | 'giveUp'> & Pick<ActionView, 'startCall'> {
  const [call, setCall] = useState<Call>();
  const lastCall = useRef<Call>(undefined);
  // The answer stays in the store until the view makes another call or is removed.
  useEffect(() => () => call?.forget(), [call]);

  const state = useSyncExternalStore(
    call ? whenStateChanges : subscribeToNothing,
    call ? call.read : readNothing,
  );

  return {
    actionState: { ...state, reset: () => setCall(undefined) },
    isCalling: () => lastCall.current?.read().isLoading ?? false,
    giveUp: () => lastCall.current?.giveUp(),
    startCall: (args) => {
      const endCall = beginCall();
      const started = makeCall({ ...args, place }, isMounted());
      if (endCall) {
        void started.whenReceived().then(endCall);
      }
      lastCall.current = started;
      setCall(started);
      return started.settled;
    },
  };
}

/**
 * Starts a call. The data in its answer is written into the app's own stores, even if the view has
 * been removed by then.
 */
function makeCall(args: ApiCallArgs, isFollowed: boolean) {
  const { initiate, select } = Aapi.endpoints.apiCall;
  const settled = dispatch(initiate({ dataSyncRequests: [], ...args }, { track: isFollowed }));
  const readCall = select({ requestId: settled.requestId, fixedCacheKey: undefined });
  return {
    settled,
    /**
     * Resolves when the view has the answer. The result says what the call has changed on the
     * server, if anything.
     */
    whenReceived: async (): Promise<ServerChange | undefined> => {
      const received = (await settled).data;
      // The answer may still have to be decrypted before the view gets it.
      const { fulfilledTimeStamp: time = now(), data = received } = await whenInState((state) => {
        const call = readCall(state);
        return call.isLoading ? undefined : call;
      });
      if (!data || data.RESPONSE?.actionSuccess === false) {
        return undefined;
      }
      const context: { action?: unknown } = data.RESPONSE?.actionResponseContext ?? {};
      return { time, concernsPage: !context.action };
    },
    forget: () => settled.reset(),
    giveUp: () => settled.abort(),
    read: (): CallState => {
      const state = currentState();
      return state ? (readCall(state) as CallState) : notCalled;
    },
  };
}

const notCalled: CallState = {
  status: 'uninitialized',
  isUninitialized: true,
  isLoading: false,
  isSuccess: false,
  isError: false,
};

const readNothing = () => notCalled;
const subscribeToNothing = () => () => undefined;
