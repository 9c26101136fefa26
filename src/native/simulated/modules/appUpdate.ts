/*
 * Works out the progress of a simulated download from its start time. Each change of the module's
 * state runs reportProgress, which raises the progress event and sets a timer for the next report
 * until the download is complete. The start time survives a restart but the listening flag
 * doesn't, so the app has to register again to get reports.
 */
import { UPDATE_EVENT, type UpdateProgress } from '@/native/contracts/appUpdate';
import { now } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { isInPage } from '../phoneMemory';

const SIZE = 40_000_000;
const DOWNLOAD_TIME = 5_000;
const REPORT_INTERVAL = 250;

/** Simulates the store, which continues a download even while the app isn't running. */
export const inAppUpdateModule = defineModule('InAppUpdateModule', {
  kept: { hasUpdate: false, downloadingSince: null as number | null },
  run: { isListening: false },
  calls: (module) => ({
    checkUpdateAvailability: async () => {
      const { hasUpdate, downloadingSince } = module.state;
      if (downloadingSince !== null) {
        return { availability: 'DeveloperTriggeredUpdateInProgress' };
      }
      return { availability: hasUpdate ? 'UpdateAvailable' : 'UpdateNotAvailable' };
    },
    // A second call keeps the first start time, so the download doesn't start over.
    startUpdate: async () =>
      module.change({ downloadingSince: module.state.downloadingSince ?? now() }),
    registerUpdateListener: async () => module.change({ isListening: true }),
    unregisterUpdateListener: async () => module.change({ isListening: false }),
    completeUpdate: async () => {
      module.change({ hasUpdate: false, downloadingSince: null });
      if (isInPage) {
        location.reload();
      }
    },
  }),
});

let nextReport: ReturnType<typeof setTimeout> | undefined;

inAppUpdateModule.whenChanged(reportProgress);

function reportProgress(): void {
  // A state change can come while a report is due; without this, a second chain of timers would
  // run beside the first.
  clearTimeout(nextReport);
  const { isListening, downloadingSince } = inAppUpdateModule.state;
  if (!isListening || downloadingSince === null) {
    return;
  }
  // After 1,250 ms part is 0.25 and the downloaded size 10,000,000; from 5,000 ms on it stays at
  // 1.
  const part = Math.min((now() - downloadingSince) / DOWNLOAD_TIME, 1);
  const progress: UpdateProgress = {
    updateState: part < 1 ? 'Downloading' : 'Downloaded',
    totalDownloadSize: SIZE,
    downloadedSize: part * SIZE,
  };
  // Raising an event doesn't change the state, so this doesn't run reportProgress again through
  // whenChanged.
  inAppUpdateModule.raise(UPDATE_EVENT, progress);
  if (part < 1) {
    nextReport = setTimeout(reportProgress, REPORT_INTERVAL);
  }
}
