/*
 * Turns a stored transaction into a card row of one line of text and an arrow image. Status and
 * direction choose both: the verb comes from `getTxnTypeText`, the arrow from the two tables here.
 */
import { entryType } from '@/db/entryType';
import type { Transaction } from '@/db/tables/Transaction';
import { txnStatus } from '@/db/txnStatus';
import { IconSize } from '@/designsystem/avatar/IconSize';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import type { CardBodyRow } from '@/network/wire/CardValue';
import type { ImageAssetKey } from '@/platform/assets/imageAssets';
import { requireAsset } from '@/platform/assets/requireAsset';
import { ownEntry } from '@/platform/json/ownEntry';
import { formattedAmount } from '@/platform/text/formattedAmount';
import { formatEpochToDDMMMyy } from '@/platform/time/dateLabels';
import { getTxnTypeText } from './getTxnTypeText';

type Arrows = Readonly<Record<string, ImageAssetKey>>;

/**
 * A pending payment has no entry here, so `arrowOf` gives it the pink arrow.
 */
const incomingArrows: Arrows = {
  [txnStatus.success]: 'INCOMING_ARROW_GREEN',
  [txnStatus.declined]: 'INCOMING_ARROW_RED',
  [txnStatus.expired]: 'INCOMING_ARROW_RED',
};
/**
 * Declined, expired and failed ones are left out, as the fallback for this direction is already
 * the red arrow.
 */
const outgoingArrows: Arrows = {
  [txnStatus.success]: 'OUTGOING_ARROW_BLUE',
  [txnStatus.pending]: 'OUTGOING_ARROW_ORANGE',
};

/** The line of a contact's card that tells of the last transaction with them. */
export function getRecentTxnBody(
  transaction: Transaction | null | undefined,
): (CardBodyRow & { type: string }) | null {
  if (!transaction) {
    return null;
  }
  const { status, amount, epochTimestamp } = transaction;
  // Whatever isn't a credit counts as outgoing, a missing entry type included.
  const isIncoming = transaction.entryType === entryType.credit;
  // Without a status the verb is that of a pending payment: "Pending" if incoming, otherwise
  // "Requested".
  const verb = getTxnTypeText(status ?? txnStatus.pending, isIncoming);
  const date = epochTimestamp ? formatEpochToDDMMMyy(epochTimestamp) : '';
  // A successful credit, for example, reads "Received ₹… on …" beside the green arrow.
  return {
    type: 'RichTextValue',
    title: {
      type: 'RichTextValue',
      text: `${verb} ₹${formattedAmount(amount ?? 0)} on ${date}`,
      showClipboard: false,
      containerStyle: { marginTop: 4 },
      style: { color: tesselPalette.color_gray_600, fontSize: 14 },
    },
    image: {
      type: 'imageValue',
      alternateText: '',
      iconSize: IconSize.MEDIUM,
      height: 20,
      width: 20,
      style: { marginTop: 4 },
      requireSource: requireAsset(arrowOf(status ?? '', isIncoming)),
    },
  };
}

function arrowOf(status: string, isIncoming: boolean): ImageAssetKey {
  return isIncoming
    ? (ownEntry(incomingArrows, status) ?? 'INCOMING_ARROW_PINK')
    : (ownEntry(outgoingArrows, status) ?? 'OUTGOING_ARROW_RED');
}
