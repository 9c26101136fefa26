import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { Action } from '@/network/wire/action';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import { textOf } from '@/platform/json';
import { userSignedOut } from '@/session/session';

/**
 * The payment that was started last. A decline names little more than the payee, and by then the
 * amount page that knows the rest may be closed.
 */
export interface StartedPayment {
  context: SendMoneyRequestContext;
  /** As it was sent. */
  amount: string;
  note: string;
}

interface StartedPaymentState {
  /** What the newest amount page was opened for. */
  onPage?: SendMoneyRequestContext;
  started?: StartedPayment;
}

const initialState: StartedPaymentState = {};

/** It isn't stored: no decline reaches the app after the process has ended. */
export const StartedPaymentSlice = createSlice({
  name: 'StartedPayment',
  initialState,
  reducers: {
    amountPageOpened: ({ started }, { payload }: PayloadAction<SendMoneyRequestContext>) => ({
      started,
      onPage: payload,
    }),
    /** An operation without a payee replaces the last payment too: no later decline can be for that one. */
    paymentStarted: ({ onPage }, { payload }: PayloadAction<Action['params']>) => ({
      onPage,
      started: payload && startedWith(payload, onPage),
    }),
    /** The payment has ended. A decline that still comes has to ask for the amount anew. */
    paymentOver: ({ onPage }) => ({ onPage }),
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { amountPageOpened, paymentStarted, paymentOver } = StartedPaymentSlice.actions;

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
    // What an order costs is not the user's to change.
    ...(upiRequestId && { upiRequestId, editable: false }),
  };
  const context = onPage && isSamePayment(onPage, sent) ? onPage : sent;
  return { context, amount: String(Number(params.amount) || ''), note: textOf(params.note) };
}

/** Two orders of one payee are two payments. */
export const isSamePayment = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  isSamePayee(one, other) && textOf(one.upiRequestId) === textOf(other.upiRequestId);

/** A mobile number may come as a number. */
export const isSamePayee = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  textOf(one.paymentAddress) === textOf(other.paymentAddress);
