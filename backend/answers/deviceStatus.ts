/*
 * Answers a phone's poll for the signed-in user: followBinding yields a status, and the table
 * below maps it to a complete polling response. WAITING reports no change and hands back a further
 * status call; BOUND and WRONG_SIM report a change together with the action to run next.
 */
import type { Context } from 'hono';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { BackendEnv } from '../BackendState.ts';
import { action, navigate } from '../builders/action.ts';
import { deviceStatusCall, WRONG_SIM_PAGE } from '../pages/onboarding.ts';
import { followBinding, type BindingQuestion } from '../session/binding.ts';
import { envelope } from './envelope.ts';

/** Tells a waiting phone whether it is bound; the session beside it says the same. */
export function answerDeviceStatus(c: Context<BackendEnv>): Response {
  const { state, signIn, body } = c.var;
  if (!signIn) {
    return c.body(null, 401);
  }
  // Both a missing body and a body without the field end as an empty question, so the id may be
  // undefined further down.
  const { bindDeviceStatusRequest: question = {} } = (body ?? {}) as {
    bindDeviceStatusRequest?: BindingQuestion;
  };
  const standing = followBinding(state, signIn.user, question);
  return envelope(c, { RESPONSE: answers[standing](question) });
}

/**
 * The keys come from the return type of followBinding, so a status added there fails type checking
 * until it has an answer here.
 */
const answers: Record<
  ReturnType<typeof followBinding>,
  (question: BindingQuestion) => PollingStatusResponse
> = {
  WAITING: ({ id }) => ({
    success: true,
    hasStateChanged: false,
    actionResponseContext: {
      type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
      updatedPollingContext: { statusApi: deviceStatusCall(id) },
    },
  }),
  BOUND: () => ({
    success: true,
    hasStateChanged: true,
    actionResponseContext: {
      type: 'DEFAULT_ACTION_RESPONSE',
      tracking: { ck: 'DeviceBindingSuccess' },
      action: action('KVUPI__AUTO_FETCH_AND_AUTO_LINK', {
        params: { updatedLoadingWidgetTitleText: 'Linking your accounts' },
      }),
    },
  }),
  WRONG_SIM: () => ({
    success: true,
    hasStateChanged: true,
    actionResponseContext: {
      type: 'DEFAULT_ACTION_RESPONSE',
      action: navigate(WRONG_SIM_PAGE, { params: { mode: 'clear' } }),
    },
  }),
};
