import { NavigationContext } from '@react-navigation/native';
import { use, useContext, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { prepareDataSyncResponseMap } from '@/db/dataSyncWriters';
import { Aapi } from '@/network/client/Aapi';
import type { CallFailure } from '@/network/client/dynamicBaseQuery';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { Action, ShareContext } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncType, DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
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

/** Runs one action. It resolves before the answer of a server call, which `actionState` tells. */
export type HandleAction = (
  action: Action,
  params?: ActionRequestParams,
  dataSyncRequests?: readonly DataSyncRequest[],
  onShare?: (context: ShareContext) => void,
) => Promise<string | undefined>;

export interface ActionHandler {
  handler: HandleAction;
  actionState: ActionState;
  /** Whether the last call runs at this very moment, which a drawn `actionState` may not know yet. */
  isCalling: () => boolean;
  /** Ends the last call: an answer that still comes leads the app nowhere. */
  giveUp: () => void;
  /** A PIN is being asked for, or what follows it runs. */
  clientActionLoading: boolean;
  didCLActionFail: boolean;
  setDidCLActionFail: (didFail: boolean) => void;
  /** What came for the app's stores with the last successful answer, by type. */
  dataSyncResponses?: ReadonlyMap<DataSyncType, DataSyncResponse>;
}

/** Runs the actions of one view: whatever the user taps on a server-driven page ends here. */
export function useActionHandler(): ActionHandler {
  const navigation = useContext(NavigationContext);
  const isMounted = useIsMounted();
  const { beginRun, beginCall, setWaitingForUser } = useWorkOnPage(isMounted);
  const { actionState, isCalling, giveUp, startCall } = useActionCall(isMounted, beginCall);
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
      // Most callers don't wait; those who do still hear of a failure.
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
 * Holds back a fresh page while a view of the open one runs an action, waits for a PIN or calls.
 */
function useWorkOnPage(isMounted: () => boolean) {
  const begin = use(PageWorkContext);
  const endWait = useRef<EndWork>(undefined);
  useEffect(() => () => endWait.current?.(), []);

  function setWaitingForUser(isWaiting: boolean): void {
    endWait.current?.();
    // A view that is gone gets no PIN, so no page has to wait for it.
    endWait.current = isWaiting && isMounted() ? begin?.({ waitsForUser: true }) : undefined;
  }
  return {
    beginRun: begin,
    beginCall: (): EndWork | undefined => {
      const endCall = begin?.();
      // The PIN has been typed. From here on the time limit of a call holds.
      setWaitingForUser(false);
      return endCall;
    },
    setWaitingForUser,
  };
}

/** Costs a view nothing until it asks for a PIN. */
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

/** The data for the app's stores in the last successful answer that brought any. */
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

/** Of what failed on the phone: a refused or lost call is told by `actionState`. */
function reportFailure({ type }: Action, error: unknown): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.APP_ERROR,
      eventName: 'ACTION_FAILED',
      params: { action: type, msg: errorText(error) },
    },
    ['Relic'],
  );
}

/** How the last call that one handler made to the backend fares. */
interface ActionState {
  status: 'uninitialized' | 'pending' | 'fulfilled' | 'rejected';
  isUninitialized: boolean;
  isLoading: boolean;
  isSuccess: boolean;
  isError: boolean;
  /** None while a new call runs. */
  data?: ResponseEnvelope<ActionResponse>;
  error?: CallFailure;
  /** Tells one call from the next. */
  requestId?: string;
  /** Back to uninitialized. */
  reset: () => void;
}

type CallState = Omit<ActionState, 'reset'>;
type Call = ReturnType<typeof makeCall>;

/**
 * Makes action calls for one view and tells how the last one fares. A page holds hundreds of these
 * and most never call, so each follows the store only once it has.
 */
function useActionCall(
  isMounted: () => boolean,
  beginCall: () => EndWork | undefined,
): Pick<ActionHandler, 'actionState' | 'isCalling' | 'giveUp'> & Pick<ActionView, 'startCall'> {
  const [call, setCall] = useState<Call>();
  const lastCall = useRef<Call>(undefined);
  // The store keeps an answer for as long as its view shows it.
  useEffect(() => () => call?.forget(), [call]);

  const state = useSyncExternalStore(
    call ? whenStateChanges : followNothing,
    call ? call.read : readNothing,
  );

  return {
    actionState: { ...state, reset: () => setCall(undefined) },
    isCalling: () => lastCall.current?.read().isLoading ?? false,
    giveUp: () => lastCall.current?.giveUp(),
    startCall: (args) => {
      const endCall = beginCall();
      const started = makeCall(args, isMounted());
      if (endCall) {
        void started.whenTakenUp().then(endCall);
      }
      lastCall.current = started;
      setCall(started);
      return started.settled;
    },
  };
}

/** The answer's data for the app's own stores is put there even when the view is gone by then. */
function makeCall(args: ApiCallArgs, isFollowed: boolean) {
  const { initiate, select } = Aapi.endpoints.apiCall;
  const settled = dispatch(initiate({ dataSyncRequests: [], ...args }, { track: isFollowed }));
  const readCall = select({ requestId: settled.requestId, fixedCacheKey: undefined });
  return {
    settled,
    /** Ends once the view has the answer. Says what the call has changed on the server, if anything. */
    whenTakenUp: async (): Promise<ServerChange | undefined> => {
      const received = (await settled).data;
      // It may still have to be deciphered before the view gets it.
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
const followNothing = () => () => undefined;
