import { store } from '@/app/store';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { updateUPILiteCLState } from '@/npci/UPILiteSlice';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';

const accountRef = 'B1';

/**
 * Creates a UPI Lite wallet with a balance in rupees, unless the user has one. The wallet is added
 * to the NPCI library and to the state. The server learns of it from the next call, and sends its
 * own data about it with the next amount page.
 */
export async function giveWallet(mobileNumber: string, balance: string): Promise<void> {
  const wallet = [mobileNumber, await DeviceInfoManager.fetchDeviceId(), accountRef] as const;
  // A wallet that exists keeps its balance when the page is loaded again, since payments may have
  // reduced it.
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
