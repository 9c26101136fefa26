/*
 * Shows the payments with one payee as a list in a bottom sheet, and opens a receipt when a row is
 * tapped. The rows come from a store of saved payments that belongs to the mounted sheet. Newer
 * payments are requested from the server at most once per mount, and that answer isn't handed to
 * the list: the list renders what the store's view holds. Open payments are polled and watched
 * while they are on the list, and a changed record goes back into the store. Until there is a row
 * to show, a backdrop takes the place of the sheet.
 */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { memo, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { ActivityIndicator, FlatList, Pressable, StyleSheet, View } from 'react-native';
import { entryType, txnStatus } from '@/db/columns';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { P2PTxnListProps } from '@/money/payments/chooseToPay/paymentActions';
import { goBack } from '@/navigation/navigationService';
import {
  getHistoryCardImageValue,
  getHistoryListTxnTypeText,
} from '@/people/payees/transactionTexts';
import { requireAsset } from '@/platform/assets/requireAsset';
import { limitWait } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { textOf } from '@/platform/json';
import { fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import { isIOS } from '@/platform/system/platform';
import { formattedAmount } from '@/platform/text/amounts';
import { formatEpochToDDMMMyy } from '@/platform/time/dates';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { createRecentTxnRequestContext } from '@/serverPages/pages/fetch/ledgerRequests';
import type { HistoryRow } from '../list/HistoryRow';
import { isOpen, OpenPaymentWatcher, OpenPaymentsPoller } from '../list/openPayments';
import { createStoredPayments, type StoredPayments } from '../list/storedPayments';
import { reportPayeeReadFailure } from '../payeeLedger';
import { p2pHistoryAction } from '../receiptActions';
import { askForPayments } from '../sync/askForPayments';
import { isWithPayee } from '../TransactionRepository';

interface Props {
  route: { params?: { requestParams?: { p2pTxnBottomSheetProps?: P2PTxnListProps } } };
}

/** The sheet with all payments between the user and one payee. */
export function P2PTransactionList({ route: { params } }: Props) {
  const payee = params?.requestParams?.p2pTxnBottomSheetProps;
  // The address is required and the phone number isn't: without an address the sheet has nothing
  // to look up, so only the backdrop is shown. The number is still part of the key, so a change of
  // either one mounts a new history.
  const vpa = textOf(payee?.payeeVpa);
  const number = textOf(payee?.payeeContactNumber);
  // The open sheet may get another payee. With another key, it keeps no state of the previous one.
  return vpa ? <PayeeHistory key={`${vpa} ${number}`} {...{ vpa, number }} /> : <Backdrop />;
}

function PayeeHistory({ vpa, number }: { vpa: string; number: string }) {
  // The initializer runs only on the first render, so one store lives as long as this component.
  // It also means that later values of `vpa` and `number` would be ignored here, which is why the
  // parent has to change the key with them.
  const [payments] = useState(() =>
    createStoredPayments({
      condition: isWithPayee(vpa, number),
      pageSize: 20,
      onFailure: reportPayeeReadFailure,
    }),
  );
  // Both functions are passed without their object, so they must work without `this`. `getView`
  // has to return the same object until something changes, or React would render again and again.
  const { rows, hasMoreStored } = useSyncExternalStore(payments.subscribe, payments.getView);
  const isAsking = useNewerPayments();
  // `isAsking` has to be known first, because the end of the request is what triggers another
  // attempt to read.
  useStoredPayments(payments, isAsking);
  const tap = useTapAction();
  const openReceipt = (id: string) => tap(p2pHistoryAction(id));

  // This return has to stay below all hooks, since React needs the same hooks in the same order on
  // every render. The reads and the request therefore run while the backdrop is showing, and the
  // first row that arrives replaces it with the sheet.
  if (rows.length === 0) {
    return <Backdrop isWaiting />;
  }
  // One poller serves the whole list, and it is mounted only while at least one row is open. Each
  // open card adds its own watcher, which hands the changed record to `payments.put`. With nothing
  // more in storage, `onEndReached` is undefined, so scrolling to the end does nothing.
  return (
    <ErrorBoundary>
      {rows.some(isOpen) && <OpenPaymentsPoller />}
      <BottomSheetPage canDismissBottomSheet onClose={goBack}>
        <FlatList
          data={rows}
          keyExtractor={({ id }) => id ?? ''}
          renderItem={({ item }) => (
            <TransactionCardP2P row={item} onPress={openReceipt} onChange={payments.put} />
          )}
          ListHeaderComponent={<Title isAsking={isAsking} />}
          onEndReached={hasMoreStored ? () => payments.readMore() : undefined}
          onEndReachedThreshold={0.5}
          removeClippedSubviews={false}
          keyboardShouldPersistTaps="always"
          showsVerticalScrollIndicator={false}
          style={styles.list}
          contentContainerStyle={styles.content}
        />
      </BottomSheetPage>
    </ErrorBoundary>
  );
}

/** Reads the first payments, and keeps the list up to date while the sheet is in front. */
function useStoredPayments(payments: StoredPayments, isAsking: boolean): void {
  const isInFront = useIsFocused();
  // React uses what `follow` returns as the cleanup, so following ends when the sheet loses focus
  // or unmounts, and starts anew when it is in front again.
  useEffect(() => (isInFront ? payments.follow() : undefined), [payments, isInFront]);

  // This runs again when the server has answered, in case the first read has failed.
  useEffect(() => {
    // With rows already in the view there is nothing to repair. Without this check, each change of
    // `isAsking` would read a further page that nobody has scrolled to.
    if (payments.getView().rows.length === 0) {
      payments.readMore();
    }
  }, [payments, isAsking]);
}

/**
 * Asks the server once for payments that are newer than the stored ones. Returns whether the
 * request is still running.
 */
function useNewerPayments(): boolean {
  const isOnline = useInternetConnectionStatus();
  // A ref, because setting it needs no render and it has to outlast changes of the connection. If
  // the phone goes online, offline and online again, the effect runs each time but the request is
  // sent only the first time.
  const wasAsked = useRef(false);
  const [isDone, setDone] = useState(false);

  useEffect(() => {
    if (isOnline && !wasAsked.current) {
      wasAsked.current = true;
      const end = () => setDone(true);
      // `end` handles success and failure alike. A failed request therefore stops the spinner too,
      // leaves no unhandled rejection, and isn't repeated while the sheet stays mounted.
      askForNewer().then(end, end);
    }
  }, [isOnline]);

  // For a sheet opened offline, this goes from false to true when the connection comes, and to
  // false again when the request ends. It is also false while the connection is lost, even if the
  // request hasn't ended yet.
  return isOnline && !isDone;
}

async function askForNewer(): Promise<void> {
  // The bookmark has to be read before the request is built, because it tells the server where to
  // continue. Without stored bookmarks, the request is created with an undefined time.
  const bookmarks = await limitWait(retrieveTxnLedgerSyncConfig());
  const { fetchLimit } = fetchTxnLedgerUpdateConfig();
  await askForPayments(
    createRecentTxnRequestContext(fetchLimit, bookmarks?.newTransactionsSyncTime),
  );
}

/**
 * Covers the screen while there is no sheet to show. A tap on it goes back, because iOS has no back
 * key.
 */
function Backdrop({ isWaiting = false }: { isWaiting?: boolean }) {
  // The focus is looked up at the moment of the tap and not during rendering, so the answer is
  // current even if this component hasn't rendered in between.
  const navigation = useNavigation();
  // Without this check, a second tap would close the page below.
  const close = () => navigation.isFocused() && goBack();
  return (
    <Pressable role="button" aria-label="Close" onPress={close} style={styles.backdrop}>
      {isWaiting && <ActivityIndicator size="large" />}
    </Pressable>
  );
}

function Title({ isAsking }: { isAsking: boolean }) {
  return (
    <View style={styles.header}>
      <TextView
        variant={TypographyVariant.Heading1}
        weight={FontWeight.Bold}
        numberOfLines={2}
        style={styles.title}
      >
        Payment history
      </TextView>
      {isAsking && <ActivityIndicator size="small" />}
    </View>
  );
}

interface CardProps {
  row: HistoryRow;
  /**
   * Gets the id from the card, so the list can pass one function to all rows.
   */
  onPress: (id: string) => void;
  /** Receives the new record of an open payment that has changed. */
  onChange: (row: HistoryRow) => void;
}

/** A payment in the history with one payee. */
export const TransactionCardP2P = memo(function TransactionCardP2P({
  row: { id, amount, status, entryType: type, epochTimestamp },
  onPress,
  onChange,
}: CardProps) {
  // Only a credit counts as incoming. Every other type, also a missing one, gets the outgoing
  // arrow and wording.
  const isIncoming = type === entryType.credit;
  // A row without an id can be shown, but a tap on it does nothing and it gets no watcher, since
  // both need the id to find the payment.
  return (
    <Pressable role="button" onPress={() => id && onPress(id)} style={styles.card}>
      <View style={[styles.arrowBox, arrowBoxOf(status, type)]}>
        <ImageComponentResolve value={isIncoming ? incomingArrow : outgoingArrow} />
      </View>
      <View style={styles.texts}>
        <TextView
          variant={TypographyVariant.Heading1}
          weight={FontWeight.Medium}
          numberOfLines={2}
          style={styles.status}
        >
          {getHistoryListTxnTypeText(status ?? txnStatus.success, isIncoming)}
        </TextView>
        <TextView style={styles.date}>{formatEpochToDDMMMyy(epochTimestamp ?? 0)}</TextView>
      </View>
      <TextView variant={TypographyVariant.Heading6} weight={FontWeight.Semi} style={styles.amount}>
        {`₹ ${formattedAmount(amount ?? 0)}`}
      </TextView>
      {isOpen({ status }) && id ? <OpenPaymentWatcher {...{ id, status, onChange }} /> : null}
    </Pressable>
  );
});

/**
 * The two arrows are made once, when the module loads, and shared by all cards.
 */
const incomingArrow = getHistoryCardImageValue(requireAsset('INCOMING_ARROW_WHITE'));
const outgoingArrow = getHistoryCardImageValue(requireAsset('OUTGOING_ARROW_WHITE'));

/**
 * The direction matters only for a successful payment. A debit that succeeded gets `sent`, for
 * example, while a pending debit and a pending credit both get `pending`.
 */
function arrowBoxOf(status: HistoryRow['status'], type: HistoryRow['entryType']) {
  switch (status) {
    case txnStatus.success:
      return type === entryType.debit ? boxes.sent : boxes.received;
    case txnStatus.pending:
      return boxes.pending;
    case txnStatus.requested:
      return boxes.requested;
    // Any status without a case of its own ends up here, so a new status shows the colours of a
    // failure until it gets a case.
    default:
      return boxes.failed;
  }
}

const {
  color_blue_200,
  color_blue_600,
  color_gray_50,
  color_gray_200,
  color_gray_600,
  color_gray_800,
  color_red_500,
  color_secondary_500,
  color_success_200,
  color_success_500,
} = tesselPalette;

/**
 * These constants may stand below `arrowBoxOf`, because it reads them only when a card renders,
 * after the module has loaded. Each entry sets both colours, since `arrowBox` sets only the size
 * and the border width.
 */
const boxes = StyleSheet.create({
  sent: { backgroundColor: color_secondary_500, borderColor: color_blue_200 },
  received: { backgroundColor: color_success_500, borderColor: color_success_200 },
  pending: { backgroundColor: '#FF9900', borderColor: color_gray_200 },
  requested: { backgroundColor: color_blue_600, borderColor: color_gray_200 },
  failed: { backgroundColor: color_red_500, borderColor: color_gray_200 },
});

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * In a card, `texts` takes the width that the arrow and the amount leave over. Long wording
 * therefore wraps in the middle and doesn't push the amount out of the row.
 */
const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  // The list is as high as its rows, but never higher than the sheet.
  list: { flexGrow: 0, flexShrink: 1, marginBottom: isIOS ? 45 : 0 },
  content: {
    paddingHorizontal: 24,
    paddingTop: 12,
    paddingBottom: 30,
    backgroundColor: color_gray_50,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { fontSize: 20, lineHeight: 24, color: color_gray_800 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: normalizeVertical(16),
    paddingBottom: 16,
  },
  arrowBox: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: normalizeHorizontal(12),
    borderRadius: 8,
    borderWidth: 1,
  },
  texts: { flex: 1, gap: normalizeVertical(4) },
  status: { fontSize: 18, lineHeight: 22, color: color_gray_800 },
  date: { fontSize: 14, lineHeight: 18, color: color_gray_600 },
  amount: {
    marginLeft: normalizeHorizontal(12),
    fontSize: 18,
    lineHeight: 22,
    textAlign: 'right',
    color: color_gray_800,
  },
});
