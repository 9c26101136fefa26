import { dispatch } from '@/platform/storeRef';
import { lazyView } from '@/platform/ui/lazyView';
import { upcalls } from '@/platform/upcalls/upcalls';
import { guardedTypes, registerActionCases } from '@/serverPages/actions/actionCases';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';
import { registerPlaceholderPage } from '@/serverPages/pages/placeholders/placeholderPages';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { updateLastUsedBankDetails } from './ChooseToPaySlice';
import { IntentPayUtil } from './IntentPayUtil';

upcalls.register('closeIntentWithData', (...close) =>
  IntentPayUtil.getInstance().closeIntentWithData(...close),
);
upcalls.register('hearLateAnswer', (...heard) =>
  IntentPayUtil.getInstance().hearLateAnswer(...heard),
);
upcalls.register('updateLastUsedBankDetails', (account) =>
  dispatch(updateLastUsedBankDetails(account)),
);

for (const path of ['/txn/amt', '/txn/amt/v2']) {
  registerPlaceholderPage(path, async () =>
    (await import('./amount/amountPage')).amountInputMockResponse(),
  );
}

registerPageLayout(
  'AmountInput',
  lazyView(async () => (await import('./amount/AmountInputPage')).AmountInputLayout),
);

registerWidgetView(
  'UPI_AMOUNT_WIDGET',
  lazyView(async () => (await import('./amount/UPIAmountWidget')).UPIAmountWidget),
);

registerActionCases(
  [
    ...guardedTypes,
    'KVREWARDS__INITIATE_REDEMPTION',
    'KVUPI__BLOCK_USER',
    'KVUPI__DECLINE_COLLECT_REQUEST',
    'CLIENT_HANDLE_BACKPRESS',
    'CLIENT_INTENT_CLOSE',
    'CLIENT_IN_APP_INTENT_CLOSE',
    'CLIENT_CANCEL_INTENT_TXN',
    'WEBVIEW_PAYMENT_INTENT',
  ],
  async () => (await import('./paymentCases')).paymentCases,
);
