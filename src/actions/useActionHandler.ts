import { NavigationContext } from '@react-navigation/native';
import { useContext, useState } from 'react';
import { prepareDataSyncResponseMap } from '@/db/dataSync/prepareDataSyncResponseMap';
import { dataSyncResponsesIn } from '@/network/routing/dataSyncResponsesIn';
import type { Action } from '@/network/wire/Action';
import type { ActionResponse } from '@/network/wire/ActionResponse';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { errorText } from '@/platform/json/errorText';
import type { ActionHandler } from './ActionHandler';
import { runAction } from './runAction';
import { useActionCall } from './useActionCall';

/** Runs the actions of one view: whatever the user taps on a server-driven page ends here. */
export function useActionHandler(): ActionHandler {
  const navigation = useContext(NavigationContext);
  const { actionState, isCalling, startCall } = useActionCall();
  const [clientActionLoading, setClientActionLoading] = useState(false);
  const [didCLActionFail, setDidCLActionFail] = useState(false);
  const dataSyncResponses = useDataSyncResponses(actionState.data?.RESPONSE);
  const view = { navigation, startCall, setClientActionLoading, setDidCLActionFail };

  return {
    handler: (action, options, dataSyncRequests, onShare) => {
      const run = runAction({ action, options, dataSyncRequests, onShare, view });
      // Most callers don't wait; those who do still hear of a failure.
      run.catch((error: unknown) => reportFailure(action, error));
      return run;
    },
    actionState,
    isCalling,
    clientActionLoading,
    didCLActionFail,
    setDidCLActionFail,
    dataSyncResponses,
  };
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
