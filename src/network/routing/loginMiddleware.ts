import type { Middleware } from '@reduxjs/toolkit';
import { endWithoutAnswer } from '@/network/client/endWithoutAnswer';
import { apiResult, type ApiResult } from '@/network/middlewares/apiResult';
import { ownEntry } from '@/platform/json/ownEntry';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { HELD_BACK, type Answer, type StepOutcome } from './Answer';
import { answerSteps } from './answerSteps';
import { dataSyncResponsesIn } from './dataSyncResponsesIn';
import { readAnswer } from './readAnswer';
import { reportAnswer } from './reportAnswer';

/** Takes the app where the backend's answer to an action call wants it. */
export const loginMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  return result?.endpointName === 'apiCall' && result.status === 'fulfilled'
    ? routeAndPassOn(result, () => next(action))
    : next(action);
};

async function routeAndPassOn(result: ApiResult, passOn: () => unknown): Promise<unknown> {
  try {
    if ((await route(readAnswer(result))) === HELD_BACK) {
      dispatch(endWithoutAnswer(result));
      return undefined;
    }
  } catch (error) {
    console.error('errorType: ', error);
  }
  return passOn();
}

function route(answer: Answer): StepOutcome | Promise<StepOutcome> {
  reportAnswer(answer);
  storeDataSyncResponses(answer);
  // The type of the answer decides which of its forms the step expects.
  const { context } = answer;
  const step = context && ownEntry(answerSteps as Steps, context.type);
  return step && context ? step(context, answer) : undefined;
}

/** Begun before the answer's own step: a logout clears what is stored here. */
function storeDataSyncResponses({ call, envelope: { RESPONSE } }: Answer): void {
  const responses = RESPONSE?.actionSuccess ? dataSyncResponsesIn(RESPONSE) : undefined;
  if (call.dataSyncRequests && responses) {
    startService('storeActionDataSyncResponses', responses, call.dataSyncRequests);
  }
}

type Steps = Readonly<
  Record<string, (context: object, answer: Answer) => StepOutcome | Promise<StepOutcome>>
>;
