import { navigate } from '../../../builders/action.ts';
import { formPage } from '../../../builders/form.ts';
import { button, buttonSlot } from '../../../builders/widgets.ts';

/** The server can open the app's own sheets, but it can't send the content that they show. */
const historyStillLoading = navigate('/client/filter', {
  screenType: 'BottomSheet',
  params: { filterBottomSheetProps: { visible: true, showSyncProgressState: true } },
});

export const sheets = formPage('Sheets', [
  buttonSlot('sheets', [button('History still loading', historyStillLoading)]),
]);
