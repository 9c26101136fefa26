/*
 * Fetches the SIM cards, formats them and puts them in the store, with a report at either end. A
 * fetch that fails is reported and not thrown on, so a caller need not wait for it.
 */
import { updateSimSlotInfo } from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo } from '@/platform/device/FormatSimCardInfo';
import { SimBindingUtil } from '@/platform/device/SimBindingUtil';
import { errorText } from '@/platform/json/errorText';
import { dispatch } from '@/platform/store/storeRef';
import { reportLaunch } from './reportLaunch';

/** Notes the SIM cards that the phone has at this launch. */
export async function readSimCards(): Promise<void> {
  reportLaunch('SIM_FETCH_START', { msg: 'Sim Fetching started' });
  try {
    const simData = FormatSimCardInfo(await SimBindingUtil.fetchSimCards());
    dispatch(updateSimSlotInfo(simData));
    reportLaunch('SIM_FETCH_COMPLETE', {
      msg: 'Sim Fetching complete',
      simData: JSON.stringify(simData),
    });
  } catch (error) {
    // Failure ends under the same event name as success; `reason` in place of `simData` sets it
    // apart.
    reportLaunch('SIM_FETCH_COMPLETE', { msg: 'Sim Fetching error', reason: errorText(error) });
  }
}
