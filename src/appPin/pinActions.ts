import type { ActionCase } from '@/actions/ActionRun';
import { updateSimSlotInfo } from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo } from '@/platform/device/FormatSimCardInfo';
import { SimBindingUtil } from '@/platform/device/SimBindingUtil';
import { dispatch } from '@/platform/store/storeRef';

/** Asks the server to set or change the app PIN. The call's headers must name today's SIM cards. */
export const setAppPin: ActionCase = async ({ action, options, view }) => {
  dispatch(updateSimSlotInfo(FormatSimCardInfo(await SimBindingUtil.fetchSimCards())));
  const { type, params } = action;
  void view.startCall({ payload: { actionRequestContext: { type, ...params, ...options } } });
};

/** The server's pages for a forgotten PIN lead back to where the user came from. */
export const forgetAppPin: ActionCase = ({ action: { type, params }, options = {}, view }) => {
  const { retAction } = options;
  delete options.retAction;
  void view.startCall({
    payload: { actionRequestContext: { type, ...params, ...options } },
    forgotAppPinRetAction: retAction,
    noTimeout: true,
  });
};
