import type { Attributes } from '@/native/contracts/outsideServices';
import { push, replaceNavigationStack } from '@/navigation/navigationService';
import { whenUserIsAt, type Place } from '@/navigation/place';
import { AnimationType, Routes } from '@/navigation/Routes';
import { Aapi, whenSettled } from '@/network/client/Aapi';
import { reportFunctionalEvent } from '@/network/routing/answeredCall';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ActionResponseContext, ResponseEnvelope } from '@/network/wire/answer';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { PollingContext, PollingStatusResponse, StatusApi } from '@/network/wire/polling';
import { Branch } from '@/platform/analytics/analyticsServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { dispatch } from '@/platform/storeRef';
import { startUpcall } from '@/platform/upcalls/makeUpcall';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import type { HandleAction } from '@/serverPages/actions/useActionHandler';
import type { PrefetchAndNavigate } from '@/serverPages/pages/fetch/usePrefetchAndNavigate';
import { presentOutsideRequest, type OutsideRequest } from '@/session/outsideRequest';
import {
  listenForOtp,
  LogBindingErrorClientEvent,
  openBindingError,
  stopListeningForOtp,
  type CapturedOtp,
  type GuardedPolling,
  type PollingPhase,
} from './bindingGuards';
import {
  fallbackAction,
  isDeviceBinding,
  effectOfAnswer,
  type FallbackReason,
  type PollingEffect,
} from './pollingEffects';

export type StatusEnvelope = ResponseEnvelope<PollingStatusResponse>;

/** The parts of the waiting screen that the polling uses. */
interface PollingScreen {
  /**
   * Handed on to the amount page if the payment is declined. They say who has asked for the
   * payment, and what the user had typed.
   */
  screenParams: PageRouteParams['screenParams'];
  /** Where the screen is. The next step waits until the user is there. */
  place: Place;
  run: HandleAction;
  prefetch: PrefetchAndNavigate['triggerPreFetchAndNavigate'];
  showTitle: (title: string | undefined) => void;
  showAnswer: (answer: StatusEnvelope) => void;
  showPhase: (phase: PollingPhase) => void;
  /** Called once the next step has begun. `route` is where that step opens, if it names one. */
  onNextStepStarted: (route?: string) => void;
}

interface StatusPolling extends GuardedPolling {
  /** Starts the polling. The screen calls the returned function when it closes. */
  begin: (terminatePolling: () => void) => () => void;
  /** Asks the server once more. */
  tick: () => Promise<void>;
  /** Called when the server has taken too long. */
  endByTimeLimit: () => void;
}

/**
 * Asks the server again and again until what the screen waits for has happened, and then runs the
 * next step. If a call fails or the time limit is reached, the fallback runs instead. A binding
 * guard or the end of the screen stops the polling without either of them. Only the first of these
 * events counts.
 */
export function createStatusPolling(context: PollingContext, screen: PollingScreen): StatusPolling {
  const { pollingType, statusApi } = context;
  // A payment had begun before its page waits for the bank.
  const { outsideRequest = presentOutsideRequest() } = screen.screenParams ?? {};
  let phase: PollingPhase = 'WAITING';
  let lastAnswer: PollingStatusResponse | undefined;
  let capturedOtp: CapturedOtp | undefined;
  let terminatePolling: () => void = () => undefined;

  function begin(terminate: () => void): () => void {
    terminatePolling = terminate;
    enterPhase('WAITING');
    if (statusApi?.url && statusApi.method) {
      listenForOtp(context, (otp) => {
        capturedOtp = otp;
      });
      void fetchStatus(statusApi);
    }
    return cancel;
  }

  function cancel(): void {
    if (phase !== 'ENDED') {
      end('ENDED');
    }
  }

  function enterPhase(next: PollingPhase): void {
    phase = next;
    screen.showPhase(next);
  }

  function end(next: 'REACHED' | 'ENDED'): void {
    enterPhase(next);
    terminatePolling();
    stopListeningForOtp();
  }

  async function tick(): Promise<void> {
    if (lastAnswer?.actionResponseContext) {
      await fetchStatus(withOtp(nextStatusCall(lastAnswer)));
    } else if (lastAnswer?.success) {
      reportPolling('POLLING_SUCCESS_NO_STATE_CHANGED', lastAnswer);
    }
  }

  async function fetchStatus({ url, method, postRequestBody: payload }: StatusApi): Promise<void> {
    const { initiate, select } = Aapi.endpoints.hasStateChanged;
    const call = dispatch(initiate({ url, method, payload }));
    const { data, error } = await whenSettled(call, select);
    if (phase !== 'WAITING') {
      return;
    }
    if (error) {
      await fallBack('POLLING_ERROR');
    } else if (data?.RESPONSE) {
      lastAnswer = data.RESPONSE;
      screen.showAnswer(data);
      if (lastAnswer.hasStateChanged) {
        // If this waited for the next tick, the user could leave or the time run out before it, and
        // a success would count as a failure.
        await followAnswer(lastAnswer);
      }
    }
  }

  /** Adds the SMS that confirms a device binding, once the phone has received it. */
  function withOtp(call: StatusApi): StatusApi {
    if (pollingType !== 'DEVICE_BINDING') {
      return call;
    }
    const { postRequestBody: body } = call;
    const request = body?.bindDeviceStatusRequest as object | undefined;
    return {
      ...call,
      postRequestBody: { ...body, bindDeviceStatusRequest: { ...request, ...capturedOtp } },
    };
  }

  async function followAnswer(answer: PollingStatusResponse): Promise<void> {
    end('REACHED');
    const { actionResponseContext: reached } = answer;
    startUpcall('hearLateAnswer', reached, screen.place, outsideRequest as OutsideRequest);
    await whenUserIsAt(screen.place);
    if (phase !== 'REACHED') {
      return;
    }
    if (Object.keys(reached?.tracking ?? {}).length > 0) {
      reportFunctionalEvent(reached?.tracking);
      Branch.triggerCustomEvent({ eventName: reached?.tracking?.ck });
    }
    if (reached?.type === 'DEFAULT_ACTION_RESPONSE' && reached.action) {
      const responseRedirectionAction = JSON.stringify(reached.action.type);
      reportPolling('POLLING_STATE_CHANGED', answer, { responseRedirectionAction });
    }
    const effect = effectOfAnswer(reached, pollingType);
    if (effect) {
      runEffect(effect, screen);
    }
  }

  async function fallBack(reason: FallbackReason): Promise<void> {
    await whenUserIsAt(screen.place);
    if (phase !== 'WAITING') {
      return;
    }
    end('ENDED');
    runLastAction(fallbackAction(context, reason), undefined, screen);
    if (isDeviceBinding(context)) {
      LogBindingErrorClientEvent('BINDING_THRESHOLD_REACHED');
      openBindingError(screen.run, 'BINDING_THRESHOLD_REACHED', '/errorScreen');
    }
  }

  function reportPolling(
    eventName: 'POLLING_STATE_CHANGED' | 'POLLING_SUCCESS_NO_STATE_CHANGED',
    { success, hasStateChanged: stateChanged, actionResponseContext }: PollingStatusResponse,
    more?: Attributes,
  ): void {
    const responseType = actionResponseContext?.type ?? '';
    reportEvent('POLLING_EVENT', EVENT_TYPE[eventName], ['Vurorov', 'Relic'], {
      pollingType,
      responseType,
      success,
      stateChanged,
      ...more,
    });
  }

  return {
    begin,
    tick,
    endByTimeLimit: () => void fallBack('THRESHOLD_REACHED'),
    getPhase: () => phase,
    cancel,
    run: screen.run,
  };
}

/** Each answer describes the next status call. */
function nextStatusCall({ actionResponseContext }: PollingStatusResponse): StatusApi {
  const { updatedPollingContext } =
    actionResponseContext as ActionResponseContext<'UPDATE_POLLING_CONTEXT_RESPONSE'>;
  if (!updatedPollingContext?.statusApi?.url) {
    throw new Error('The status answer names no next call');
  }
  return updatedPollingContext.statusApi;
}

function runEffect(effect: PollingEffect, screen: PollingScreen): void {
  switch (effect.type) {
    case 'RUN':
      screen.showTitle(effect.title);
      runLastAction(effect.action, effect.options, screen);
      return;
    case 'PREFETCH':
      screen.prefetch(effect.action, cardsStatusPFErrorCB, effect.options);
      break;
    case 'UPDATE_WALLET':
      startUpcall('updateStateAndSendBalance', effect.step);
      break;
    case 'RETURN_TO_AMOUNT':
      push(Routes.AmountInputV2, { ...effect.page, screenParams: screen.screenParams });
      break;
  }
  screen.onNextStepStarted();
}

/** Keeps the screen open until its last action has started. The action reports its own failure. */
function runLastAction(
  action: Action,
  options: ActionRequestParams | undefined,
  { run, onNextStepStarted }: PollingScreen,
): void {
  const end = () => onNextStepStarted(options?.route);
  run(action, options).then(end, end);
}

/** Called when the page that follows a card application can't be fetched. */
function cardsStatusPFErrorCB(error: ErrorScreenType): void {
  const isSlow = error === 'LOW_CONNECTIVITY';
  replaceNavigationStack(Routes.ErrorScreen, {
    errorScreenType: isSlow ? 'LOW_CONNECTIVITY' : 'SOMETHING_WENT_WRONG_GO_BACK',
    url: isSlow ? '/error/low_connectivity' : '/error/something_went_wrong',
    navigationAnimation: AnimationType.ANIMATE_FADE_IN,
  });
}
