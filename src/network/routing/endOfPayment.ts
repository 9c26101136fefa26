import type { PageRouteParams } from '@/network/wire/pageRoute';
import type {
  FailedTxnResponseContext,
  IntentCloseData,
  IntentPayData,
} from '@/network/wire/payment';

/** Until the other app gets control back, unless the server says how long. */
const CLOSE_AFTER_MS = 3000;

/** How a payment ends that somebody has asked for, from what an answer or a redirect says of it. */
export function intentCloseData(
  payData: unknown,
  pageTimeout: unknown,
  isInAppIntent = false,
): IntentCloseData {
  return {
    intentPayData: (payData as IntentPayData | undefined) ?? {},
    intentClosePageTimeout: Number(pageTimeout) || CLOSE_AFTER_MS,
    ...(isInAppIntent && { isInAppIntent }),
  };
}

/** The amount page that a declined payment returns to. */
export function pageAfterDecline(
  failedTxnResponseContext: FailedTxnResponseContext,
): PageRouteParams {
  const { mode, paymentAddress } = failedTxnResponseContext.dataMap ?? {};
  return {
    url: '/txn/amt/v3',
    requestContext: { mode, paymentAddress, type: 'KVUPI__SEND_MONEY' },
    requestParams: { failedTxnResponseContext },
  };
}
