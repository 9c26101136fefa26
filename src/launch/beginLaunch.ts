import { nativeModule } from '@/native/nativeModule';
import { PageCacheMap } from '@/pages/cache/pageCache';
import { unawaited } from '@/platform/async';
import { fetchDeviceInfo } from '@/platform/device/DeviceInfoSlice';
import { fetchBiometricReinitIntervalConfig } from '@/platform/remoteConfig/getters';
import { startService } from '@/platform/services/callService';
import { dispatch } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { fetchSession } from '@/session/session';
import { INITIAL } from './entry';
import { resolveEntry, resolveLinkingEntry } from './resolveEntry';

/** Who uses the app, and what was it opened for? Ends once the first is known, or can't be. */
export async function beginLaunch(): Promise<void> {
  const interval = Number(fetchBiometricReinitIntervalConfig());
  unawaited(() => nativeModule('ActivityStateModule').enableBiometricReinit(interval));
  const launchUrl = readLaunchUrl().catch(() => undefined);
  await dispatch(fetchSession());
  void launchUrl.then((url) => launchOnCreate(url || INITIAL));
}

async function readLaunchUrl(): Promise<string | null | undefined> {
  return isIOS
    ? (await nativeModule('ActivityStateModule').getLaunchProperties()).initialUrl
    : nativeModule('AppLinks').getInitialURL();
}

/** All that a start begins. The steps run side by side, and nothing waits for them. */
export function launchOnCreate(url: string): void {
  void dispatch(resolveLinkingEntry(url));
  void dispatch(fetchDeviceInfo());
  void dispatch(resolveEntry(url));
  void PageCacheMap.syncDBWithCache();
  startService('handleUPILiteTasks');
  startService('handleContactSyncOnAppStart');
}
