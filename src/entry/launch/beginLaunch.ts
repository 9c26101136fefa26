import { createAsyncThunk } from '@reduxjs/toolkit';
import { nativeModule } from '@/native/nativeModule';
import { handleContactSyncOnAppStart } from '@/people/contacts/handleContactSyncOnAppStart';
import { limitWait, unawaited } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import {
  fetchDeviceInfo,
  setDexcRandomizer,
  updateBiometrics,
} from '@/platform/device/DeviceInfoSlice';
import { fetchBiometricReinitIntervalConfig } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { PageCacheMap } from '@/serverPages/pages/cache/pageCache';
import { fetchSession } from '@/session/session';
import { INITIAL } from './entry';
import { resolveEntry, resolveLinkingEntry } from './resolveEntry';

/** Who uses the app, and what was it opened for? Ends once the first is known, or can't be. */
export async function beginLaunch(): Promise<void> {
  const interval = Number(fetchBiometricReinitIntervalConfig());
  unawaited(() => nativeModule('ActivityStateModule').enableBiometricReinit(interval));
  // Asked before anything is drawn: where the phone guards the app, home shows without waiting.
  unawaited(async () => dispatch(updateBiometrics(await DeviceInfoManager.isBiometricAvailable())));
  unawaited(holdAppHash);
  // Without an answer nothing would be checked or shown.
  const launchUrl = limitWait(readLaunchUrl()).catch(() => undefined);
  await dispatch(fetchSession());
  void launchUrl.then((url) => dispatch(launchOnCreate(url ?? '')));
}

/** Android: the key of the symmetric form has this hash in it, which never changes while the app runs. */
async function holdAppHash(): Promise<void> {
  const [appHash] = isAndroid ? await nativeModule('OTPCaptureModule').getAppHash() : [];
  if (appHash) {
    dispatch(setDexcRandomizer(appHash));
  }
}

async function readLaunchUrl(): Promise<string | null | undefined> {
  return isIOS
    ? (await nativeModule('ActivityStateModule').getLaunchProperties()).initialUrl
    : nativeModule('AppLinks').getInitialURL();
}

/** All that a start begins. The steps run side by side, and nothing waits for them. */
export const launchOnCreate = createAsyncThunk('LaunchOnCreate', (launchUrl: string) => {
  const url = launchUrl || INITIAL;
  void dispatch(resolveLinkingEntry(url));
  void dispatch(fetchDeviceInfo());
  void dispatch(resolveEntry(url));
  void PageCacheMap.syncDBWithCache();
  void dispatch(runPostLaunchTasks());
});

const runPostLaunchTasks = createAsyncThunk('PostOnCreateExecutor', () => {
  unawaited(async () => (await import('@/money/upiLite/deviceSync')).handleUPILiteTasks());
  unawaited(handleContactSyncOnAppStart);
});
