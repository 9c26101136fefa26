import type { ImageAssetKey } from '@/platform/assets/imageAssets';
import { requireAsset } from '@/platform/assets/requireAsset';
import {
  getHistoryListTxnTypeText,
  getHistoryTxnTypeText,
  getRecentTransactionCardResource,
  getTxnTypeText,
} from './transactionTexts';

const wordings = [getTxnTypeText, getHistoryTxnTypeText, getHistoryListTxnTypeText];

type Row = [string | undefined, boolean, string, string, string, ImageAssetKey];
const expired = 'Request Expired';

test.each<Row>([
  ['SUCCESS', true, 'Received', 'You received', 'You received', 'INCOMING_ARROW_GREEN'],
  ['SUCCESS', false, 'Sent', 'You sent', 'You sent', 'OUTGOING_ARROW_BLUE'],
  ['DECLINED', true, 'Declined', 'Payment declined', 'Payment declined', 'INCOMING_ARROW_RED'],
  ['DECLINED', false, 'You declined', 'You declined', 'You declined', 'OUTGOING_ARROW_RED'],
  ['EXPIRED', true, expired, expired, expired, 'INCOMING_ARROW_RED'],
  ['EXPIRED', false, expired, expired, expired, 'OUTGOING_ARROW_ORANGE'],
  ['PENDING', true, 'Pending', 'You requested', 'You requested', 'INCOMING_ARROW_PINK'],
  [
    'PENDING',
    false,
    'Requested',
    'Payment Requested',
    'Payment Requested',
    'OUTGOING_ARROW_ORANGE',
  ],
  ['FAILED', true, 'Declined', 'Payment Declined', 'Payment Declined', 'INCOMING_ARROW_RED'],
  ['FAILED', false, 'Failed', 'Failed', 'Payment Failed', 'OUTGOING_ARROW_RED'],
  ['REQUESTED', true, 'Failed', 'Failed', 'Failed', 'OUTGOING_ARROW_ORANGE'],
  [undefined, false, 'Failed', 'Failed', 'Failed', 'OUTGOING_ARROW_ORANGE'],
])('%s, incoming %s', (status, isIncoming, card, history, payeeHistory, arrow) => {
  expect(wordings.map((text) => text(status, isIncoming))).toEqual([card, history, payeeHistory]);
  expect(getRecentTransactionCardResource(status, isIncoming)).toBe(requireAsset(arrow));
});
