import { lazyView } from '@/platform/ui/lazyView';
import { upcalls } from '@/platform/upcalls/upcalls';
import { registerCardView } from '@/serverPages/cards/cardViews';
import { registerCustomFieldView } from '@/serverPages/forms/customFields/customFieldViews';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { watchForReset } from '@/session/session';
import { UPILiteBalanceCard } from './balance/UPILiteBalanceCard';

// This card is on the home page, which most starts open, so it is part of the start-up bundle. The
// layouts for other pages are loaded when they are rendered.
registerCardView('UPI_LITE_HOME', UPILiteBalanceCard);
registerCardView('UPI_LITE_PROFILE', UPILiteBalanceCard);
registerCardView('UPI_LITE_CHECK_BALANCE', UPILiteBalanceCard);
registerCardView('BALANCE_CARD', UPILiteBalanceCard);

registerWidgetView(
  'UPI_LITE_ADD_MONEY_WIDGET',
  lazyView(async () => (await import('./addMoney/UPILiteAddMoneyWidget')).UPILiteAddMoneyWidget),
);
registerWidgetView(
  'UPI_LITE_AUTO_LOAD_SUMMARY_WIDGET',
  lazyView(async () => (await import('./addMoney/AutoLoadSummary')).AutoLoadSummaryWidget),
);

registerCustomFieldView(
  'UPI_AUTOLOAD_EDIT_AMOUNT',
  lazyView(async () => (await import('./autoLoad/UPIAutoLoadEditAmount')).UPIAutoLoadEditAmount),
);
registerCustomFieldView(
  'UPI_AUTOLOAD_EDIT_AMOUNT_V2',
  lazyView(
    async () => (await import('./autoLoad/UPIAutoLoadEditAmountV2')).UPIAutoLoadEditAmountV2,
  ),
);

const deviceSync = () => import('./deviceSync');

for (const name of ['updateUPILiteDetails', 'updateBoundState'] as const) {
  upcalls.register(name, async () => (await deviceSync())[name]());
}
upcalls.register('updateCLAndSendBalanceFromHeader', async (arpc) => {
  const hasUserLeft = watchForReset();
  const { updateCLAndSendBalanceFromHeader } = await deviceSync();
  if (!hasUserLeft()) {
    await updateCLAndSendBalanceFromHeader(arpc);
  }
});

const serverSteps = [
  'getCredBlockForRegister',
  'updateStateAndSendBalance',
  'handleRegisterClAndPostExecutionAction',
  'handleClSyncAndPostExecutionAction',
  'handleUPILiteDeregisterAndPostExecution',
] as const;

for (const name of serverSteps) {
  upcalls.register(name, async (...args) => {
    const hasUserLeft = watchForReset();
    const steps = await import('./serverSteps');
    if (!hasUserLeft()) {
      await steps[name](...args);
    }
  });
}
