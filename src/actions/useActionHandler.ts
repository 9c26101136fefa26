import { NavigationContext } from '@react-navigation/native';
import { useContext, useState } from 'react';

import { runAction } from './runAction';
import { useActionCall } from './useActionCall';

import { prepareDataSyncResponseMap } from '@/db/dataSync/prepareDataSyncResponseMap';
import { unawaited } from '@/platform/async/unawaited';

import type { ActionHandler } from './ActionHandler';
import type { ActionResponse } from '@/network/wire/ActionResponse';

/** Runs the actions of one view: whatever the user taps on a server-driven page ends here. */
export function useActionHandler(): ActionHandler {
  const navigation = useContext(NavigationContext);
  const { actionState, startCall } = useActionCall();
  const [clientActionLoading, setClientActionLoading] = useState(false);
  const [didCLActionFail, setDidCLActionFail] = useState(false);
  const dataSyncResponses = useDataSyncResponses(actionState.data?.RESPONSE);
  const view = { navigation, startCall, setClientActionLoading, setDidCLActionFail };

  return {
    handler: (action, options, dataSyncRequests, onShare) => {
      const run = runAction({ action, options, dataSyncRequests, onShare, view });
      // Most callers don't wait; those who do still hear of a failure.
      unawaited(() => run);
      return run;
    },
    actionState,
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
  if (answer?.actionSuccess && answer.dataSyncResponses && answer !== last?.answer) {
    setLast({ answer, byType: prepareDataSyncResponseMap(answer.dataSyncResponses) });
  }
  return last?.byType;
}
