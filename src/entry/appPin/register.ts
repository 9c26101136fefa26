import { updateSimSlotInfo } from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo, SimBindingUtil } from '@/platform/device/simCards';
import { dispatch } from '@/platform/storeRef';
import { registerActionCase } from '@/serverPages/actions/actionCases';
import type { ActionCase } from '@/serverPages/actions/ActionInvocation';

/**
 * Asks the server to set or change the app PIN. The headers of this call have to contain the SIM
 * cards that are in the phone now.
 */
const setAppPin: ActionCase = async ({ action, options, view }) => {
  dispatch(updateSimSlotInfo(FormatSimCardInfo(await SimBindingUtil.fetchSimCards())));
  const { type, params } = action;
  void view.startCall({ payload: { actionRequestContext: { type, ...params, ...options } } });
};

/**
 * Opens the server's pages for a forgotten PIN. When the user has finished them, `retAction` leads
 * back to where they came from.
 */
const forgetAppPin: ActionCase = ({ action: { type, params }, options = {}, view }) => {
  const { retAction } = options;
  delete options.retAction;
  void view.startCall({
    payload: { actionRequestContext: { type, ...params, ...options } },
    forgotAppPinRetAction: retAction,
    noTimeout: true,
  });
};

registerActionCase('KVUPI__CLIENT_SET_MPIN', setAppPin);
registerActionCase('KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP', forgetAppPin);
registerActionCase('KVLOGIN__FORGOT_APP_PIN', forgetAppPin);
