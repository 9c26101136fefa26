import { sameText } from '@/platform/text/sameText';

/** Updates the app from the store. On iOS, the app only asks whether there is an update. */
export interface InAppUpdateModule {
  checkUpdateAvailability: (wanted: WantedUpdate) => Promise<{ availability: UpdateAvailability }>;
  startUpdate: (wanted: WantedUpdate) => Promise<void>;
  /** From then on, `UPDATE_EVENT` reports the progress of an update. */
  registerUpdateListener: () => Promise<void>;
  unregisterUpdateListener: () => Promise<void>;
  /** Installs the downloaded update, which restarts the app. */
  completeUpdate: () => Promise<void>;
}

/** The conditions for offering an update on Android. */
export interface WantedUpdate {
  /** The lowest version code of the update. */
  minimumVersion: number;
  /** For how many days the update must have been available to this phone. */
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
  /** Only set after a failure. */
  errorCode?: number;
  totalDownloadSize?: number;
  downloadedSize?: number;
}
