import { Hono } from 'hono';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { BackendEnv } from '../BackendState.ts';
import { PAYMENT_STATUS_PATH, paymentStatusCall, resultOf } from '../pages/receipt.ts';
import { envelope } from './envelope.ts';

/** Tells a waiting phone whether its payment has ended. */
export const paymentRoutes = new Hono<BackendEnv>().post(`/${PAYMENT_STATUS_PATH}`, (c) => {
  const { state, signIn, body } = c.var;
  const { id } = body as { id: string };
  const [payment] = signIn?.user.records.ledger.find([id]) ?? [];
  if (!payment) {
    return c.body(null, signIn ? 404 : 401);
  }
  const hasStateChanged = payment.status !== 'PENDING';
  const mode = state.transactions.get(id)?.params.mode as SendMoneyMode | undefined;
  const answer: PollingStatusResponse = {
    success: true,
    hasStateChanged,
    actionResponseContext: hasStateChanged
      ? resultOf(payment, mode)
      : {
          type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
          updatedPollingContext: { statusApi: paymentStatusCall(id) },
        },
  };
  return envelope(c, { RESPONSE: answer });
});
