/*
 * Checks which address and tracking names the actions for tapped history rows carry, for ordinary
 * payments, bills and the history with one payee.
 */
import { historyCardAction, p2pHistoryAction } from './receiptActions';

const receipt =
  '/txn/details_v2?transactionId=T1&showOverlayNudge=false&overlayNudgeType=TRANSACTION_DETAILS&source=HISTORY';

test.each([
  ['a payment', historyCardAction({ id: 'T1', upiRequestId: 'K1' }), receipt, 'UPITxnClicked'],
  [
    'a bill payment',
    historyCardAction({ id: 'T1', upiRequestId: 'K1', paymentSource: 'BILLS' }),
    '/bills/transaction/version2/detail/v1?upiRequestId=K1',
    'UPITxnClicked',
  ],
  ['a payment in the history with one payee', p2pHistoryAction('T1'), receipt, 'P2P_HSITORY'],
])('a tap on %s opens its receipt', (_, action, url, ck) => {
  expect(action).toMatchObject({ type: 'NAVIGATION', url, tracking: { ck } });
  // Each action needs an `iid` of its own, so two separately built actions must differ.
  expect(historyCardAction({}).tracking?.iid).not.toBe(action.tracking?.iid);
});
