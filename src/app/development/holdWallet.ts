import { store } from '@/app/store';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { updateUPILiteCLState } from '@/npci/UPILiteSlice';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';

const accountRef = 'B1';

/**
 * Gives a user without a UPI Lite wallet one with so many rupees, in the phone's library and in the
 * state. The server takes it over with the next call; its record reaches the app with the next amount
 * page.
 */
export async function holdWallet(mobileNumber: string, balance: string): Promise<void> {
  const wallet = [mobileNumber, await DeviceInfoManager.fetchDeviceId(), accountRef] as const;
  // What it has paid since is gone, also when the page is loaded again.
  if (!(await RiloUpiHandler.isUPILiteBound(...wallet)).isBound) {
    await RiloUpiHandler.registerUPILiteOnboarding(...wallet, '<lite/>');
    const update = { accountRef, sequence: 1, balance };
    await RiloUpiHandler.registerUPILiteState(...wallet, JSON.stringify(update));
  }
  const { isBound, syncRequired } = await RiloUpiHandler.isUPILiteBound(...wallet);
  const header = {
    isSupported: await RiloUpiHandler.isUPILiteSupported(),
    isBound,
    isSyncRequired: syncRequired,
    upiLiteBalance: (await RiloUpiHandler.getUPILiteBalance(...wallet)) ?? '',
  };
  store.dispatch(updateUPILiteCLState({ header, mobileNumber, accountRef }));
}
