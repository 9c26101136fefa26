import type { PageRouteParams } from '@/network/wire/pageRoute';
import type {
  FailedTxnResponseContext,
  IntentCloseData,
  IntentPayData,
} from '@/network/wire/payment';

/** The default time until the other app gets control back. */
const CLOSE_AFTER_MS = 3000;

/** Types of answers and redirects that end a payment which was started inside this app. */
const endsInsideApp: ReadonlySet<string> = new Set([
  'IN_APP_INTENT_ACTION_RESPONSE',
  'CLIENT_IN_APP_INTENT_CLOSE',
]);

/**
 * Describes how a payment for another app, a web page or the card partner ends. The data comes from
 * an answer or a redirect.
 */
export function intentCloseData(
  type: string,
  { closeIntentData, pageTimeout }: { closeIntentData?: unknown; pageTimeout?: unknown },
): IntentCloseData {
  return {
    intentPayData: (closeIntentData as IntentPayData | undefined) ?? {},
    intentClosePageTimeout: Number(pageTimeout) || CLOSE_AFTER_MS,
    ...(endsInsideApp.has(type) && { isInAppIntent: true }),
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
