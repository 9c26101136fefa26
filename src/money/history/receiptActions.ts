import { PaymentSource } from '@/db/columns';
import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import { newId } from '@/platform/chance';
import { clientAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import {
  SOURCE_CONTEXT,
  TRANSACTION_ID,
  txnDetailUrl2,
  UPI_REQUEST_ID,
} from '@/serverPages/pages/fetch/transactionAddress';
import type { HistoryRow } from './list/HistoryRow';

/**
 * Opens the receipt of a row in the history. Bill payments have their own kind of receipt, which is
 * found by the id of the UPI request.
 */
export function historyCardAction({ id, paymentSource, upiRequestId }: HistoryRow): Action {
  const url =
    paymentSource === PaymentSource.BILLS && upiRequestId
      ? `/bills/transaction/version2/detail/v1?${UPI_REQUEST_ID}=${upiRequestId}`
      : receiptAddress(id);
  return openReceipt(url, {
    wn: 'CLIENT_TRANSACTION_LIST_WIDGET',
    ck: 'UPITxnClicked',
    pn: 'TransactionHistory',
  });
}

/** Opens the receipt of a row in the history with one payee. */
export function p2pHistoryAction(transactionId: string): Action {
  return openReceipt(receiptAddress(transactionId), {
    wn: `P2P_HISTORY_CARD_CLICKED_${transactionId}`,
    ck: 'P2P_HSITORY',
    pn: 'P2P_HISOTRY_PAGE',
  });
}

function receiptAddress(transactionId: string | undefined): string {
  return `${txnDetailUrl2}?${TRANSACTION_ID}=${transactionId}&showOverlayNudge=false&overlayNudgeType=TRANSACTION_DETAILS&${SOURCE_CONTEXT}=HISTORY`;
}

function openReceipt(url: string, names: { wn: string; ck: string; pn: string }): Action {
  return clientAction(ActionTypes.NAVIGATION, {
    url,
    tracking: { pgid: 'kvtra-dynam-1t032', iid: newId(), ...names },
  });
}
