import { userSignedOut } from '@/session/session';
import {
  amountPageOpened,
  paymentOver,
  paymentSent,
  paymentStarted,
  StartedPaymentSlice,
} from './StartedPaymentSlice';

const order = {
  mode: 'BILLS',
  paymentAddress: 'power@kavora',
  upiRequestId: 'r1',
  payeeName: 'Power',
} as const;
const sent = {
  mode: 'BILLS',
  paymentAddress: 'power@kavora',
  upiRequestId: 'r1',
  amount: '299.00',
};

test.each([
  ['keeps what its amount page knew about the payee', [paymentStarted(sent)], 'r1', 'Power'],
  [
    'keeps its own order if the user has opened the page of another one',
    [amountPageOpened({ ...order, upiRequestId: 'r2' }), paymentStarted(sent)],
    'r1',
    undefined,
  ],
  ['is forgotten once it has ended', [paymentStarted(sent), paymentOver()], undefined, undefined],
  [
    'is forgotten when the user sets a UPI PIN',
    [paymentStarted(sent), paymentStarted({ bankAccountUniqueId: 'B1' })],
    undefined,
    undefined,
  ],
  [
    'is forgotten when the user signs out',
    [paymentStarted(sent), userSignedOut()],
    undefined,
    undefined,
  ],
])('a started payment %s', (_, actions, upiRequestId, payeeName) => {
  const { started } = [amountPageOpened(order), ...actions].reduce(
    StartedPaymentSlice.reducer,
    undefined as never,
  );
  expect([started?.context.upiRequestId, started?.context.payeeName]).toEqual([
    upiRequestId,
    payeeName,
  ]);
  expect(started?.amount).toBe(upiRequestId && '299');
});

test('a payment counts as sent until the user begins another one', () => {
  let state = StartedPaymentSlice.reducer(undefined, paymentStarted(sent));
  state = StartedPaymentSlice.reducer(state, paymentSent());
  expect(state.started?.isSent).toBe(true);
  state = StartedPaymentSlice.reducer(state, amountPageOpened(order));
  expect(state.started?.isSent).toBe(false);
});
