import { txnStatus } from '@/db/columns';
import { IconSize } from '@/designsystem/avatar/avatar';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { ButtonValue, ImageValue } from '@/network/wire/value';
import type { ImageAsset, ImageAssetKey } from '@/platform/assets/imageAssets';
import { requireAsset } from '@/platform/assets/requireAsset';
import { ownEntry } from '@/platform/json';

/** One value for incoming money, and one for outgoing money. */
type BothWays<Entry> = readonly [incoming: Entry, outgoing: Entry];
type ByStatus<Entry> = Readonly<Record<string, BothWays<Entry>>>;

const cardTexts: ByStatus<string> = {
  [txnStatus.success]: ['Received', 'Sent'],
  [txnStatus.declined]: ['Declined', 'You declined'],
  [txnStatus.expired]: ['Request Expired', 'Request Expired'],
  [txnStatus.pending]: ['Pending', 'Requested'],
  [txnStatus.requested]: ['Requested', 'Requested'],
  [txnStatus.failed]: ['Declined', 'Failed'],
};

const payeeHistoryTexts: ByStatus<string> = {
  [txnStatus.success]: ['You received', 'You sent'],
  [txnStatus.declined]: ['Payment declined', 'You declined'],
  [txnStatus.expired]: ['Request Expired', 'Request Expired'],
  [txnStatus.pending]: ['You requested', 'Payment Requested'],
  [txnStatus.requested]: ['Requested', 'Requested'],
  [txnStatus.failed]: ['Payment Declined', 'Payment Failed'],
};

/** Returns the verb for a short line about a transaction. */
export const getTxnTypeText = createTextLookup(cardTexts);
/** Returns the text for a row in the history with one payee. */
export const getHistoryListTxnTypeText = createTextLookup(payeeHistoryTexts);

/** Unknown statuses are shown as failures. */
function createTextLookup(texts: ByStatus<string>) {
  return (status: string | null | undefined, isIncoming: boolean): string =>
    entryOf(texts, status, isIncoming) ?? 'Failed';
}

const arrows: ByStatus<ImageAssetKey> = {
  [txnStatus.success]: ['INCOMING_ARROW_GREEN', 'OUTGOING_ARROW_BLUE'],
  [txnStatus.declined]: ['INCOMING_ARROW_RED', 'OUTGOING_ARROW_RED'],
  [txnStatus.expired]: ['INCOMING_ARROW_RED', 'OUTGOING_ARROW_ORANGE'],
  [txnStatus.pending]: ['INCOMING_ARROW_PINK', 'OUTGOING_ARROW_ORANGE'],
  [txnStatus.failed]: ['INCOMING_ARROW_RED', 'OUTGOING_ARROW_RED'],
};

/** Returns the arrow for the card with the last transaction with a payee. */
export function getRecentTransactionCardResource(
  status: string | null | undefined,
  isIncoming: boolean,
): ImageAsset {
  return requireAsset(entryOf(arrows, status, isIncoming) ?? 'OUTGOING_ARROW_ORANGE');
}

function entryOf<Entry>(
  entries: ByStatus<Entry>,
  status: string | null | undefined,
  isIncoming: boolean,
): Entry | undefined {
  return ownEntry(entries, status ?? '')?.[isIncoming ? 0 : 1];
}

/** Returns the arrow in the size for the card with the last transaction. */
export function getRecentTxnImageValue(requireSource: ImageAsset): ImageValue {
  return { type: 'ImageValue', alternateText: '', width: 16, height: 16, requireSource };
}

/** Returns the arrow in the size for a row of a list. */
export function getHistoryCardImageValue(requireSource: ImageAsset): ImageValue {
  return {
    type: 'imageValue',
    alternateText: '',
    iconSize: IconSize.MEDIUM,
    width: 20,
    height: 20,
    requireSource,
  };
}

/** Returns the button that opens the history with one payee. */
export function getHistoryButtonValue(): ButtonValue {
  return {
    type: 'RichButtonValue',
    title: 'See history',
    buttonTextColor: tesselPalette.color_secondary_500,
    buttonTextSize: 14,
    buttonTextLineHeight: 18,
    buttonTextWeight: 'semibold',
    style: { padding: 0, paddingTop: 0, paddingBottom: 0 },
  };
}
