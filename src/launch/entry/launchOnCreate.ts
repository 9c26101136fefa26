import { createAsyncThunk } from '@reduxjs/toolkit';
import { PageCacheMap } from '@/pages/cache/PageCacheMap';
import { fetchDeviceInfo } from '@/platform/device/DeviceInfoSlice';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { INITIAL } from './getAppEntryRequestContext';
import { resolveEntry } from './resolveEntry';
import { resolveLinkingEntry } from './resolveLinkingEntry';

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
  startService('handleUPILiteTasks');
  startService('handleContactSyncOnAppStart');
});

/** An address that arrives while the app runs. */
export const launchOnResume = createAsyncThunk('LaunchOnResume', (url: string) => {
  void dispatch(resolveEntry(url));
});
