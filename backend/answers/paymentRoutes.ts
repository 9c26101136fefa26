/*
 * Looks up the payment by id in the signed-in user's own ledger and reports whether it is still
 * pending. A pending one gets another status call with the same id; an ended one gets its result,
 * with a balance update in a header where there is one.
 */
import { Hono } from 'hono';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { BackendEnv } from '../BackendState.ts';
import { balanceUpdateAfter } from '../ledger/wallets.ts';
import { PAYMENT_STATUS_PATH, paymentStatusCall } from '../pages/pending.ts';
import { resultOf } from '../pages/receipt.ts';
import { envelope } from './envelope.ts';

/** Tells a waiting phone whether its payment has ended. */
export const paymentRoutes = new Hono<BackendEnv>().post(`/${PAYMENT_STATUS_PATH}`, (c) => {
  const { state, signIn, body } = c.var;
  const { id } = body as { id: string };
  const user = signIn?.user;
  const [payment] = user?.records.ledger.find([id]) ?? [];
  // Without a user the answer is 401; 404 means that the user's ledger has no payment with this
  // id.
  if (!user || !payment) {
    return c.body(null, user ? 404 : 401);
  }
  const hasStateChanged = payment.status !== 'PENDING';
  // While the payment is pending this is false, and balanceUpdateAfter isn't called.
  const update = hasStateChanged && balanceUpdateAfter(id, state, user);
  if (update) {
    // If the money has returned to the wallet, the phone needs the new balance.
    c.header('arpc', update);
  }
  const answer: PollingStatusResponse = {
    success: true,
    hasStateChanged,
    actionResponseContext: hasStateChanged
      ? resultOf(payment, state.transactions.get(id)?.params)
      : {
          type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
          updatedPollingContext: { statusApi: paymentStatusCall(id) },
        },
  };
  return envelope(c, { RESPONSE: answer });
});
