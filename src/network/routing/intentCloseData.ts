import type { IntentCloseData, IntentPayData } from '@/network/wire/IntentCloseData';

/** Until the other app gets control back, unless the server says how long. */
const CLOSE_AFTER_MS = 3000;

/** How a payment for another app ends, from what an answer or a redirect says of it. */
export function intentCloseData(payData: unknown, pageTimeout: unknown): IntentCloseData {
  return {
    intentPayData: (payData as IntentPayData | undefined) ?? {},
    intentClosePageTimeout: (pageTimeout as number | undefined) ?? CLOSE_AFTER_MS,
  };
}
