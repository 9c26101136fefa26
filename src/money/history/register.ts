/*
 * Connects the payment history to the rest of the app by registering its pages, widgets, sync
 * writer and upcalls under fixed names. It is imported for this side effect and exports nothing,
 * so it has to run before any of the names is looked up. Pages, widgets and most upcalls import
 * their code inside a function, so registering them doesn't load it.
 */
import { dataSyncWriters } from '@/db/dataSyncWriters';
import { lazyView } from '@/platform/ui/lazyView';
import { upcalls } from '@/platform/upcalls/upcalls';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { resetLedgerBookmarks } from './sync/ledgerBookmarks';
import { writeLedgerAnswer } from './sync/ledgerWrite';

registerPageLayout(
  'LEDGER',
  lazyView(async () => (await import('./page/TransactionHistoryPage')).LedgerPage),
);
registerPageLayout(
  'BillsHistory',
  lazyView(async () => (await import('./page/TransactionHistoryPage')).BillsHistoryPage),
);
registerWidgetView(
  'CLIENT_TRANSACTION_HISTORY_WIDGET',
  lazyView(
    async () =>
      (await import('./list/ClientTransactionHistoryWidget')).ClientTransactionHistoryWidget,
  ),
);
registerWidgetView(
  'DATE_RANGE_PICKER',
  lazyView(async () => (await import('./statement/TesselCalendar')).TesselCalendar),
);

// The writer and the reset of the bookmarks are imported at the top, so they are ready without a
// further import.
dataSyncWriters.register('KVUPI__TRANSACTION', writeLedgerAnswer);

upcalls.register('getTransactionByVpaORMobileNumber', async (vpa, mobile) => {
  const { TransactionRepository } = await import('./TransactionRepository');
  return TransactionRepository.getTransactionByVpaORMobileNumber(vpa, mobile);
});
upcalls.register('bringOlderPayments', async (count) =>
  (await import('./sync/followServer')).bringOlderPayments(count),
);
upcalls.register('countPayments', async () =>
  (await import('./TransactionRepository')).TransactionRepository.countTransactions(),
);
upcalls.register('resetLedgerBookmarks', resetLedgerBookmarks);
