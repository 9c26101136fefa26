import { txnStatus } from '@/db/columns';
import { IconSize } from '@/designsystem/avatar/avatar';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { ButtonValue, ImageValue } from '@/network/wire/value';
import type { ImageAsset, ImageAssetKey } from '@/platform/assets/imageAssets';
import { requireAsset } from '@/platform/assets/requireAsset';
import { ownEntry } from '@/platform/json';

/** For money that comes in, and for money that goes out. */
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

/** The verb of a short line about a transaction. */
export const getTxnTypeText = wording(cardTexts);
/** What a row of the history with one payee says. */
export const getHistoryListTxnTypeText = wording(payeeHistoryTexts);

/** Any other status reads as a failure. */
function wording(texts: ByStatus<string>) {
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

/** The arrow on the card of the last transaction with a payee. */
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

/** The arrow's value on that card. */
export function getRecentTxnImageValue(requireSource: ImageAsset): ImageValue {
  return { type: 'ImageValue', alternateText: '', width: 16, height: 16, requireSource };
}

/** An arrow's value in a row. */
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

/** Opens all that the user and a payee have paid each other. */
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
