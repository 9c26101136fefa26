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

/**
 * Begins the launch: finds out who uses the app, and then what it was opened for. The promise
 * resolves as soon as the session has been read, or has turned out to be unreadable.
 */
export async function beginLaunch(): Promise<void> {
  const interval = Number(fetchBiometricReinitIntervalConfig());
  unawaited(() => nativeModule('ActivityStateModule').enableBiometricReinit(interval));
  // The answer is needed as soon as the first page is drawn. A phone with biometrics covers the app
  // by itself, so the home page can show without waiting for the check of the user.
  unawaited(async () => dispatch(updateBiometrics(await DeviceInfoManager.isBiometricAvailable())));
  unawaited(storeAppHash);
  // If the phone doesn't return the address, the launch continues without it. Otherwise the app
  // would never check the user or open a page.
  const launchUrl = limitWait(readLaunchUrl()).catch(() => undefined);
  await dispatch(fetchSession());
  void launchUrl.then((url) => dispatch(launchOnCreate(url ?? '')));
}

/**
 * On Android, stores the hash of the app, from which the key for symmetric encryption is derived.
 * The hash never changes while the app runs.
 */
async function storeAppHash(): Promise<void> {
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

/** Starts all steps of a launch. They run in parallel, and nothing waits for them. */
export const launchOnCreate = createAsyncThunk('LaunchOnCreate', (launchUrl: string) => {
  const url = launchUrl || INITIAL;
  void dispatch(resolveLinkingEntry(url));
  void dispatch(fetchDeviceInfo());
  void dispatch(resolveEntry(url));
  void PageCacheMap.syncDBWithCache();
  void dispatch(runPostLaunchTasks(url));
});

const runPostLaunchTasks = createAsyncThunk('PostOnCreateExecutor', (url: string) => {
  unawaited(async () => {
    const { checkNPCIKeyUpdate, handleUPILiteTasks } = await import('@/money/upiLite/deviceSync');
    handleUPILiteTasks();
    if (url !== INITIAL) {
      // Without an address, `resolveEntry` does this as soon as it has restored the stored key.
      await checkNPCIKeyUpdate();
    }
  });
  unawaited(handleContactSyncOnAppStart);
});
