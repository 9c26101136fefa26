import { push } from '@/navigation/navigationService';
import type { ActionTypes } from '@/network/wire/actionTypes';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { currentState, dispatch } from '@/platform/storeRef';
import { LottieLoaderSource, triggerLottieLoader } from '@/platform/ui/UiContextSlice';
import { updateAppLaunchState } from '@/session/AuthSlice';
import type { ActionCase } from './ActionInvocation';
import { askForUserState } from './askForUserState';
import { routeNamed } from './navigationCases';

/** The actions that repeat a failed call, a failed page or the user-state request. */
export const recoveryCases = {
  CLIENT_RETRIGGER_ACTION: ({ view }) => {
    const failed = currentState()?.UiContext.actionErrorOrTimeoutState;
    reportEvent('NETWORK_PERF', EVENT_TYPE.RETRIGGER_API_CALL, ['Relic'], {
      retriggerAction: withoutCredentials(failed),
    });
    if (failed) {
      void view.startCall({
        ...failed.action,
        clientRetriggeredAction: true,
        ignoreMiddlewareRouting: false,
      });
    }
  },

  CLIENT_REFETCH_PAGE: () => {
    const failed = currentState()?.UiContext.pageErrorOrTimeoutState;
    if (failed) {
      const { route, url, requestContext, requestParams, screenType } = failed;
      push(routeNamed(route), {
        url,
        requestContext,
        requestParams,
        screenType,
        clientRefetchPage: true,
      });
    }
  },

  CLIENT_CHECK_INTERNET: async () => {
    if (currentState()?.Device.activeInternetConnection) {
      await askForUserState();
    }
  },

  CLIENT_RETRIGGER_USER_STATE: async () => {
    // The loader ends with the call, as it does when the app is entered.
    dispatch(triggerLottieLoader({ source: LottieLoaderSource.PAGE_LOADER, isEntryLoader: true }));
    // The user is waiting for the page that the server names, so it may cover this one.
    dispatch(updateAppLaunchState('IGNORE_DIRTY'));
    await askForUserState();
  },
} satisfies Partial<Record<ActionTypes, ActionCase>>;

/** Removes the user's encrypted PIN, which only the backend may get. */
function withoutCredentials(call: unknown): unknown {
  const text = JSON.stringify(call, (key, value: unknown) =>
    key === 'credBlock' ? undefined : value,
  );
  return text && (JSON.parse(text) as unknown);
}
