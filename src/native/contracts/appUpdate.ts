import { sameText } from '@/platform/text/sameText';

/** Updates of the app from the store. On iOS the app only asks whether there is one. */
export interface InAppUpdateModule {
  checkUpdateAvailability: (wanted: WantedUpdate) => Promise<{ availability: UpdateAvailability }>;
  startUpdate: (wanted: WantedUpdate) => Promise<void>;
  /** From now on the progress of an update is told. */
  registerUpdateListener: () => Promise<void>;
  unregisterUpdateListener: () => Promise<void>;
  /** Installs what has been downloaded; the app starts anew. */
  completeUpdate: () => Promise<void>;
}

/** Which updates are offered on Android. */
export interface WantedUpdate {
  /** The lowest version code in the store. */
  minimumVersion: number;
  /** For how many days the phone could have updated. */
  stalenessThresholdDays: number;
}

export const UpdateAvailability = sameText(
  'UpdateAvailable',
  'DeveloperTriggeredUpdateInProgress',
  'UpdateNotAvailable',
);
export type UpdateAvailability = keyof typeof UpdateAvailability;

export const UpdateState = sameText(
  'Unknown',
  'Available',
  'Downloading',
  'Downloaded',
  'Installed',
  'Failed',
  'Cancelled',
);
export type UpdateState = keyof typeof UpdateState;

export const UPDATE_EVENT = 'InAppUpdateEvent';
export interface UpdateProgress {
  updateState: UpdateState;
  /** Only after a failure. */
  errorCode?: number;
  totalDownloadSize?: number;
  downloadedSize?: number;
}
