/*
 * Shows one payment as a small card that leads to the full history with the payee. The payment
 * comes from the page, but while it is open the card polls for it and watches it, and keeps a
 * changed record in its own state. What is shown is therefore either the page's record or the
 * change that belongs to exactly that record.
 */
import { memo, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { entryType, txnStatus } from '@/db/columns';
import type { Transaction } from '@/db/tables';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import {
  getHistoryButtonValue,
  getRecentTransactionCardResource,
  getRecentTxnImageValue,
  getTxnTypeText,
} from '@/people/payees/transactionTexts';
import { formattedAmount } from '@/platform/text/amounts';
import { formatEpochToDDMMMyy } from '@/platform/time/dates';
import type { HistoryRow } from '../list/HistoryRow';
import { isOpen, OpenPaymentWatcher, OpenPaymentsPoller } from '../list/openPayments';

interface Props {
  transaction: Transaction;
  /** Opens the list of all payments between the user and the payee. */
  onPress: () => void;
}

/** Shows the last payment between the user and the payee whom they are about to pay. */
export const RenderRecentTransactionCard = memo(function RenderRecentTransactionCard({
  transaction,
  onPress,
}: Props) {
  // `of` holds the record that the change was reported for, and is compared by identity. Say the
  // page passes A and the watcher reports A2: the card shows A2 for as long as it gets A. When the
  // page passes B, `of` is still A, so B is shown at once, with no effect needed to clear the
  // state.
  const [change, setChange] = useState<{ of: Transaction; row: HistoryRow }>();
  // When the page passes another record, that one is newer than the change.
  const current = change?.of === transaction ? change.row : transaction;
  const { id, amount, epochTimestamp } = current;
  // A record without a status is worded and drawn as a successful payment. `isOpen` below gets the
  // record itself and not this fallback.
  const status = current.status ?? txnStatus.success;
  // Anything but a credit, including a missing type, is presented as outgoing.
  const isIncoming = current.entryType === entryType.credit;
  return (
    // Screen readers and keyboards use the button inside the card.
    <Pressable accessible={false} tabIndex={-1} hitSlop={20} onPress={onPress} style={styles.card}>
      <View style={styles.payment}>
        <ImageComponentResolve
          value={getRecentTxnImageValue(getRecentTransactionCardResource(status, isIncoming))}
        />
        <PaymentText>{getTxnTypeText(status, isIncoming)}</PaymentText>
        <PaymentText>
          {`₹ ${formattedAmount(amount ?? 0)} on ${formatEpochToDDMMMyy(epochTimestamp ?? 0)}`}
        </PaymentText>
      </View>
      <TesselButton value={seeHistory} onClick={onPress} />
      {isOpen(current) && id ? (
        <>
          <OpenPaymentsPoller />
          <OpenPaymentWatcher
            id={id}
            status={status}
            onChange={(row) => setChange({ of: transaction, row })}
          />
        </>
      ) : null}
    </Pressable>
  );
});

function PaymentText({ children }: { children: string }) {
  return (
    <TextView
      variant={TypographyVariant.Heading1}
      weight={FontWeight.Medium}
      numberOfLines={2}
      style={styles.text}
    >
      {children}
    </TextView>
  );
}

/**
 * The value never depends on the payment, so one object made at load serves all cards.
 */
const seeHistory = getHistoryButtonValue();

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * Both `payment` and `text` may shrink, so long wording wraps and leaves room for the button.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 24,
    marginTop: normalizeVertical(9),
    paddingHorizontal: normalizeHorizontal(8),
    paddingVertical: normalizeVertical(6),
    borderRadius: 4,
    backgroundColor: tesselPalette.color_gray_200,
  },
  payment: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 4 },
  text: { flexShrink: 1, fontSize: 14, lineHeight: 18, color: tesselPalette.color_gray_600 },
});
