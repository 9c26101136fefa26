/*
 * Puts a line about the latest transaction on a payee's card. The address on the card leads to a
 * stored mobile number, both go into an upcall for the transactions, and the first one becomes a
 * verb, an amount, a date and an arrow. The given card is never changed: the caller gets a copy
 * with the line, or the same object if there is no address or no transaction.
 */
import { entryType, txnStatus } from '@/db/columns';
import type { Transaction } from '@/db/tables';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { CardBodyRow, PrimitiveCard } from '@/network/wire/card';
import type { ImageAssetKey } from '@/platform/assets/imageAssets';
import { requireAsset } from '@/platform/assets/requireAsset';
import { ownEntry } from '@/platform/json';
import { formattedAmount } from '@/platform/text/amounts';
import { formatEpochToDDMMMyy } from '@/platform/time/dates';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { MobileToVpaRepository } from './MobileToVpaDataStore';
import { getHistoryCardImageValue, getTxnTypeText } from './transactionTexts';

/**
 * Adds a line about the last transaction with a payee to the payee's card. The transaction is found
 * by the UPI address in the card's description, or by the mobile number that belongs to the
 * address.
 */
export async function updateCardWithLastTxn<Card extends PrimitiveCard>(card: Card): Promise<Card> {
  const vpa = card.description?.value?.text ?? '';
  if (!vpa) {
    return card;
  }
  // This has to finish before the upcall, which needs the number. If no number is stored for the
  // address, the search has only the address.
  const record = await MobileToVpaRepository.readMobileFromVpa(vpa);
  const transactions = await makeUpcall('getTransactionByVpaORMobileNumber', vpa, record?.mobile);
  // Nothing is sorted here, so the upcall must return the newest transaction first.
  const lastLine = getRecentTxnBody(transactions?.[0]);
  // The line replaces any body that the card had.
  return lastLine ? { ...card, body: [lastLine] } : card;
}

type Arrows = Readonly<Record<string, ImageAssetKey>>;

/**
 * Statuses that are missing from these two tables get the fallback in `arrowOf`: an incoming
 * pending payment is pink, and an outgoing failed one is red.
 */
const incomingArrows: Arrows = {
  [txnStatus.success]: 'INCOMING_ARROW_GREEN',
  [txnStatus.declined]: 'INCOMING_ARROW_RED',
  [txnStatus.expired]: 'INCOMING_ARROW_RED',
};
const outgoingArrows: Arrows = {
  [txnStatus.success]: 'OUTGOING_ARROW_BLUE',
  [txnStatus.pending]: 'OUTGOING_ARROW_ORANGE',
  [txnStatus.requested]: 'OUTGOING_ARROW_ORANGE',
};

/** Returns the line about the last transaction for the card of a payee. */
export function getRecentTxnBody(
  transaction: Transaction | null | undefined,
): (CardBodyRow & { type: string }) | null {
  if (!transaction) {
    return null;
  }
  const { status, amount, epochTimestamp } = transaction;
  // Everything but a credit counts as outgoing, also a missing entry type.
  const isIncoming = transaction.entryType === entryType.credit;
  // A missing status reads as pending here, which gives "Requested" for outgoing money, but the
  // arrow below gets an empty status and so its fallback.
  const verb = getTxnTypeText(status ?? txnStatus.pending, isIncoming);
  // A timestamp of 0 counts as missing too.
  const date = epochTimestamp ? formatEpochToDDMMMyy(epochTimestamp) : '';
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
      ...getHistoryCardImageValue(requireAsset(arrowOf(status ?? '', isIncoming))),
      style: { marginTop: 4 },
    },
  };
}

function arrowOf(status: string, isIncoming: boolean): ImageAssetKey {
  return isIncoming
    ? (ownEntry(incomingArrows, status) ?? 'INCOMING_ARROW_PINK')
    : (ownEntry(outgoingArrows, status) ?? 'OUTGOING_ARROW_RED');
}
