import type { TransactionMode } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import { sameText } from '@/platform/text/sameText';

/** A page that waits for the bank, or the result of a reward behind its animation. */
export const TransactionStep = sameText('POLLING', 'ANIMATED_OVERLAY');
export type TransactionStep = keyof typeof TransactionStep;

interface Props {
  transactionStep: TransactionStep;
  pageResponse: PageResponse;
  transactionMode: TransactionMode;
}

/** Shows inside the payment page what has become of the payment so far. */
export function AnimatedTransactionWidget(_props: Props) {
  return null;
}
