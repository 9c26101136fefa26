import { useEffect, useState } from 'react';
import { AIRPLANE_MODE_EVENT, type DeviceModule } from '@/native/contracts/device';
import { hasNativeCall, nativeModule, onNativeEvent } from '@/native/nativeModule';
import { limitWait, unawaited } from '@/platform/async';
import { isIOS } from '@/platform/system/platform';
import { authenticateWithBiometric } from './biometric';

const device = nativeModule('DeviceModule');

interface AdvertisementInfo {
  adId: string;
  isDoNotTrack: boolean;
}

/** Provides facts about the phone, and its biometric prompt. */
export const DeviceInfoManager = {
  // These three have a time limit, because calls to the backend wait for them.
  fetchUserAgent: () => limitWait(device.getUserAgent()),
  fetchDeviceId: () => limitWait(device.getDeviceId()),
  /** The SIM cards as JSON text. `SimBindingUtil.fetchSimCards` returns them as a list. */
  fetchSimSlotInfo: () => limitWait(device.getSimSlotInfo()),

  fetchRawDeviceId: device.getRawDeviceId,
  fetchAppVersionName: device.getAppVersionName,
  fetchAppVersionNumber: device.getAppVersionNumber,
  fetchMakeAndModel: device.getMakeAndModel,
  fetchManufacturer: device.getManufacturer,
  fetchModel: device.getModel,
  fetchOsName: device.getOsName,
  fetchOsVersion: device.getOsVersion,
  fetchIsSDCardInstalled: device.isSDCardInstalled,
  fetchIMEI: device.getIMEI,
  fetchIsTablet: device.isTablet,
  fetchMacAddress: device.getMacAddress,
  fetchSSID: device.getSSID,
  isAirplaneModeOn: device.isAirplaneModeOn,
  /** False if the phone doesn't answer. The app then asks for its own PIN, and never stays open. */
  isBiometricAvailable: (): Promise<boolean> =>
    limitWait(device.isRequiredBiometricAvailable()).catch(() => false),
  hasScreenLock: device.hasScreenLock,
  hasInternetConnection: device.isNetworkAvailable,
  fetchAndroidSDKVersion: () =>
    callIfSupported('getAndroidSDKVersion', device.getAndroidSDKVersion),
  fetchOpenGlVersion: () => callIfSupported('getOpenGlVersion', device.getOpenGlVersion),

  authenticateWithBiometric,

  async isIPhoneWithNotch(): Promise<boolean> {
    return hasNativeCall('DeviceModule', 'isDeviceWithNotch') && (await device.isDeviceWithNotch());
  },

  async fetchAdvertisementInfo(): Promise<AdvertisementInfo | undefined> {
    try {
      const { advertisementId, doNotTrack } = await device.getAdInfo();
      return { adId: advertisementId, isDoNotTrack: doNotTrack };
    } catch {
      return undefined;
    }
  },
};

async function callIfSupported<T>(name: keyof DeviceModule, call: () => Promise<T>): Promise<T> {
  if (!hasNativeCall('DeviceModule', name)) {
    throw new Error(`${name} API not supported`);
  }
  return await limitWait(call());
}

/** Whether the phone has its own buttons below the screen. */
export async function hasHardwareButtons(): Promise<boolean> {
  return !isIOS && (await device.hasHardwareButtons());
}

/** Whether airplane mode is on. This is false until it changes while the view is mounted. */
export function useAirplaneModeStatus(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    const stop = onNativeEvent<boolean>('DeviceModule', AIRPLANE_MODE_EVENT, setIsOn);
    unawaited(() => device.startListeningForAirplaneModeChanges());
    return () => {
      unawaited(() => device.stopListeningForAirplaneModeChanges());
      stop();
    };
  }, []);
  return isOn;
}
