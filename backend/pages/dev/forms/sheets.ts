import { navigate } from '../../../builders/action.ts';
import { formPage } from '../../../builders/form.ts';
import { button, buttonSlot } from '../../../builders/widgets.ts';

/** A server's record can open the sheets of the app, but carries nothing to show in them. */
const historyStillLoading = navigate('/client/filter', {
  screenType: 'BottomSheet',
  params: { filterBottomSheetProps: { visible: true, showSyncProgressState: true } },
});

export const sheets = formPage('Sheets', [
  buttonSlot('sheets', [button('History still loading', historyStillLoading)]),
]);
