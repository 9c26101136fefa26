import { store } from '@/app/store';
import { Aapi } from '@/network/client/Aapi';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { updateUPILiteCLState } from '@/npci/UPILiteSlice';
import { now } from '@/platform/chance';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';

const accountRef = 'lite-1';

/**
 * Gives a user a UPI Lite wallet with so many rupees: in the phone's library, at the server and in
 * the state, which all keep it. The server's record reaches the app with the next amount page.
 */
export async function holdWallet(mobileNumber: string, balance: string): Promise<void> {
  const wallet = [mobileNumber, await DeviceInfoManager.fetchDeviceId(), accountRef] as const;
  await RiloUpiHandler.registerUPILiteOnboarding(...wallet, '<lite/>');
  const update = { accountRef, sequence: now(), balance };
  await RiloUpiHandler.registerUPILiteState(...wallet, JSON.stringify(update));
  const call = { payload: { actionRequestContext: { type: 'DEV__HOLD_WALLET' } } };
  await store.dispatch(Aapi.endpoints.apiCall.initiate(call, { track: false }));

  const { isBound, syncRequired } = await RiloUpiHandler.isUPILiteBound(...wallet);
  const header = {
    isSupported: await RiloUpiHandler.isUPILiteSupported(),
    isBound,
    isSyncRequired: syncRequired,
    upiLiteBalance: await RiloUpiHandler.getUPILiteBalance(...wallet),
  };
  store.dispatch(updateUPILiteCLState({ header, mobileNumber, accountRef }));
}
