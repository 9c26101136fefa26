import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { Action } from '@/network/wire/action';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import { textOf } from '@/platform/json';
import { userSignedOut } from '@/session/session';

/**
 * The payment that was started last. If the server declines it, the answer names little more than
 * the payee, and the amount page that knows the rest may be closed by then.
 */
export interface StartedPayment {
  context: SendMoneyRequestContext;
  /** The amount in rupees, or an empty text if the payment was started without one. */
  amount: string;
  note: string;
  /** Whether it has been sent since the newest amount page was opened. */
  isSent?: boolean;
}

interface StartedPaymentState {
  /** The payment for which the newest amount page was opened. */
  onPage?: SendMoneyRequestContext;
  started?: StartedPayment;
}

const initialState: StartedPaymentState = {};

/** Lives in memory only: no decline reaches the app after its process has ended. */
export const StartedPaymentSlice = createSlice({
  name: 'StartedPayment',
  initialState,
  reducers: {
    amountPageOpened: ({ started }, { payload }: PayloadAction<SendMoneyRequestContext>) => ({
      started: started && { ...started, isSent: false },
      onPage: payload,
    }),
    /**
     * Operations without a payee, such as setting a UPI PIN, clear the last payment: it can't be
     * declined any more.
     */
    paymentStarted: ({ onPage }, { payload }: PayloadAction<Action['params']>) => ({
      onPage,
      started: payload && startedWith(payload, onPage),
    }),
    paymentSent: ({ onPage, started }) => ({
      onPage,
      started: started && { ...started, isSent: true },
    }),
    /** The payment has ended. If a decline still arrives, the user has to type the amount again. */
    paymentOver: ({ onPage }) => ({ onPage }),
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { amountPageOpened, paymentStarted, paymentSent, paymentOver } =
  StartedPaymentSlice.actions;

function startedWith(
  params: NonNullable<Action['params']>,
  onPage?: SendMoneyRequestContext,
): StartedPayment | undefined {
  const paymentAddress = textOf(params.paymentAddress);
  const upiRequestId = textOf(params.upiRequestId) || undefined;
  if (!paymentAddress) {
    return undefined;
  }
  const sent: SendMoneyRequestContext = {
    type: 'KVUPI__SEND_MONEY',
    mode: params.mode as SendMoneyMode | undefined,
    paymentAddress,
    // The user can't change the price of an order.
    ...(upiRequestId && { upiRequestId, editable: false }),
  };
  const context = onPage && isSamePayment(onPage, sent) ? onPage : sent;
  return { context, amount: String(Number(params.amount) || ''), note: textOf(params.note) };
}

/** Two orders from the same payee are two payments. */
export const isSamePayment = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  isSamePayee(one, other) && textOf(one.upiRequestId) === textOf(other.upiRequestId);

/** Compares texts, because the server may send a mobile number as a number. */
export const isSamePayee = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  textOf(one.paymentAddress) === textOf(other.paymentAddress);
