/*
 * Checks the three lookups by status and direction side by side, so that each row shows how the
 * short text on a card, the longer text in the history and the arrow belong together.
 */
import type { ImageAssetKey } from '@/platform/assets/imageAssets';
import { requireAsset } from '@/platform/assets/requireAsset';
import {
  getHistoryListTxnTypeText,
  getRecentTransactionCardResource,
  getTxnTypeText,
} from './transactionTexts';

const expired = 'Request Expired';

// REQUESTED has texts but no arrow of its own, so its orange arrow is the fallback. Without a
// status all three lookups fall back: both texts become "Failed", but the arrow is orange, not red
// as for FAILED. A new status therefore needs an entry in each table to avoid this mix.
test.each<[string | undefined, boolean, string, string, ImageAssetKey]>([
  ['SUCCESS', true, 'Received', 'You received', 'INCOMING_ARROW_GREEN'],
  ['SUCCESS', false, 'Sent', 'You sent', 'OUTGOING_ARROW_BLUE'],
  ['DECLINED', true, 'Declined', 'Payment declined', 'INCOMING_ARROW_RED'],
  ['DECLINED', false, 'You declined', 'You declined', 'OUTGOING_ARROW_RED'],
  ['EXPIRED', true, expired, expired, 'INCOMING_ARROW_RED'],
  ['EXPIRED', false, expired, expired, 'OUTGOING_ARROW_ORANGE'],
  ['PENDING', true, 'Pending', 'You requested', 'INCOMING_ARROW_PINK'],
  ['PENDING', false, 'Requested', 'Payment Requested', 'OUTGOING_ARROW_ORANGE'],
  ['FAILED', true, 'Declined', 'Payment Declined', 'INCOMING_ARROW_RED'],
  ['FAILED', false, 'Failed', 'Payment Failed', 'OUTGOING_ARROW_RED'],
  ['REQUESTED', false, 'Requested', 'Requested', 'OUTGOING_ARROW_ORANGE'],
  [undefined, false, 'Failed', 'Failed', 'OUTGOING_ARROW_ORANGE'],
])(
  'the status %s (incoming: %s) is shown as “%s” on a card and as “%s” in the history',
  (status, isIncoming, card, payeeHistory, arrow) => {
    expect(getTxnTypeText(status, isIncoming)).toBe(card);
    expect(getHistoryListTxnTypeText(status, isIncoming)).toBe(payeeHistory);
    expect(getRecentTransactionCardResource(status, isIncoming)).toBe(requireAsset(arrow));
  },
);
