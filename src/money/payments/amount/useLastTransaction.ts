import { useIsFocused } from '@react-navigation/native';
import { createElement, useEffect, useEffectEvent, useState } from 'react';
import { useSelector } from 'react-redux';
import type { Transaction } from '@/db/tables';
import type { SendMoneyMode } from '@/network/wire/payment';
import { getContactSliceState } from '@/people/contacts/ContactsSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { lazyView } from '@/platform/ui/lazyView';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { getRedirectActionForP2PTxnList } from '../chooseToPay/paymentActions';
import type { PayeeOnPage } from './amountPage';

const RecentTransactionCard = lazyView(
  async () =>
    (await import('@/money/history/payee/RecentTransactionCard')).RenderRecentTransactionCard,
);

/** The last transaction between the user and the payee, if there is one. */
export function useLastTransaction({ vpa, name = '', number }: PayeeOnPage, mode?: SendMoneyMode) {
  const isLedgerOn = useSetting(() => fetchTxnLedgerUpdateConfig().enableP2PLedger === true);
  const isLedgerReady = useSelector(getContactSliceState);
  const isWanted = isLedgerOn && isLedgerReady && mode !== 'INTENT';
  const transaction = useNewestWith({ vpa, number }, isWanted);
  const tap = useTapAction();

  const prepareLedger = useEffectEvent(() => {
    if (isLedgerOn && !isLedgerReady) {
      unawaited(async () => (await import('@/money/history/payeeLedger')).setP2PLedgerState());
    }
  });
  useEffect(() => prepareLedger(), [isLedgerOn]);

  if (!isLedgerOn || !vpa || !transaction?.id) {
    return undefined;
  }
  const payee = { payeeVpa: vpa, payeeName: name, payeeContactNumber: number };
  const openHistory = () => tap(getRedirectActionForP2PTxnList(payee));
  return {
    openHistory,
    card: createElement(RecentTransactionCard, { transaction, onPress: openHistory }),
  };
}

/** Reads the transaction each time the page comes to the front, as the user may have paid since. */
function useNewestWith({ vpa, number }: PayeeOnPage, isWanted: boolean): Transaction | undefined {
  const [newest, setNewest] = useState<Transaction>();
  const isInFront = useIsFocused();

  useEffect(() => {
    if (!isInFront || !isWanted || !vpa) {
      return undefined;
    }
    let isCurrent = true;
    const read = async () => {
      const { TransactionRepository } = await import('@/money/history/TransactionRepository');
      return TransactionRepository.getTransactionByVpaORMobileNumber(vpa, number);
    };
    read().then((transactions) => isCurrent && setNewest(transactions[0]), reportFailure);
    return () => {
      isCurrent = false;
    };
  }, [isInFront, isWanted, vpa, number]);

  return newest;
}

function reportFailure(error: unknown): void {
  reportEvent('P2P_LEDGER', EVENT_TYPE.FAILED_TO_FETCH_LAST_TXN, ['Relic'], {
    msg: error instanceof Error ? error.message : '',
  });
}
