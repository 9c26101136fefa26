/*
 * Binds a phone through two calls: one passes an SMS to the binding state, the other polls that
 * state for the signed-in user. The poll turns the resulting status into the next step through
 * nextSteps, and any status but WAITING counts as a change.
 */
import { Hono } from 'hono';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { BackendEnv } from '../BackendState.ts';
import { action, navigate } from '../builders/action.ts';
import { DEVICE_STATUS_PATH, deviceStatusCall, WRONG_SIM_PAGE } from '../pages/onboarding.ts';
import {
  pollBinding,
  sendSms,
  type BindingPoll,
  type BindingStatus,
  type Sms,
} from '../session/binding.ts';
import { envelope } from './envelope.ts';

export const bindingRoutes = new Hono<BackendEnv>()
  // Stands in for the phone network: simulated phones send their SMS here.
  .post('/dev/phone-network', async (c) => {
    sendSms(c.var.state, await c.req.json<Sms>());
    return c.body(null, 204);
  })
  // Tells a waiting phone whether it is bound. The session in the same answer says so too.
  .post(`/${DEVICE_STATUS_PATH}`, (c) => {
    const { state, signIn, body } = c.var;
    if (!signIn) {
      return c.body(null, 401);
    }
    // A body without this field polls with an empty question, so question.id is undefined; the
    // body itself must be an object.
    const { bindDeviceStatusRequest: question = {} } = body as {
      bindDeviceStatusRequest?: BindingPoll;
    };
    const standing = pollBinding(state, signIn.user, question);
    const answer: PollingStatusResponse = {
      success: true,
      hasStateChanged: standing !== 'WAITING',
      actionResponseContext: nextSteps[standing](question.id),
    };
    return envelope(c, { RESPONSE: answer });
  });

/**
 * The routes above read this table only when a request arrives, so it may be declared after them.
 */
const nextSteps: Record<BindingStatus, (id?: string) => ActionResponseContext> = {
  // The new status call keeps the id that the phone asked with, so the next poll continues the
  // same question.
  WAITING: (id) => ({
    type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
    updatedPollingContext: { statusApi: deviceStatusCall(id) },
  }),
  BOUND: () => ({
    type: 'DEFAULT_ACTION_RESPONSE',
    tracking: { ck: 'DeviceBindingSuccess' },
    action: action('KVUPI__AUTO_FETCH_AND_AUTO_LINK', {
      params: { updatedLoadingWidgetTitleText: 'Linking your accounts' },
    }),
  }),
  WRONG_SIM: () => ({
    type: 'DEFAULT_ACTION_RESPONSE',
    action: navigate(WRONG_SIM_PAGE, { params: { mode: 'clear' } }),
  }),
};
