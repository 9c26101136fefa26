import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { Aapi } from '@/network/client/Aapi';
import type { ApiCallArgs } from '@/network/wire/ApiCallArgs';
import { currentState, dispatch, whenStateChanges } from '@/platform/store/storeRef';
import type { ActionHandler, ActionState } from './ActionHandler';
import type { ActionView } from './ActionRun';

const { initiate, select } = Aapi.endpoints.apiCall;

type Call = ReturnType<typeof makeCall>;
type CallState = Omit<ActionState, 'reset'>;

/**
 * Makes action calls for one view and tells how the last one fares. A page holds hundreds of these
 * and most never call, so each follows the store only once it has.
 */
export function useActionCall(): Pick<ActionHandler, 'actionState' | 'isCalling'> &
  Pick<ActionView, 'startCall'> {
  const [call, setCall] = useState<Call>();
  const lastCall = useRef<Call>(undefined);
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  // The store keeps an answer for as long as its view shows it.
  useEffect(() => () => call?.forget(), [call]);

  const state = useSyncExternalStore(
    call ? whenStateChanges : followNothing,
    call ? call.read : readNothing,
  );

  return {
    actionState: { ...state, reset: () => setCall(undefined) },
    isCalling: () => lastCall.current?.read().isLoading ?? false,
    startCall: (args) => {
      const started = makeCall(args, isMounted.current);
      lastCall.current = started;
      setCall(started);
      return started.settled;
    },
  };
}

/** The answer's data for the app's own stores is put there even when the view is gone by then. */
function makeCall(args: ApiCallArgs, isFollowed: boolean) {
  const settled = dispatch(initiate({ dataSyncRequests: [], ...args }, { track: isFollowed }));
  const readCall = select({ requestId: settled.requestId, fixedCacheKey: undefined });
  return {
    settled,
    forget: () => settled.reset(),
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
