import { Platform } from 'react-native';
import InAppUpdates, {
  IAUAvailabilityStatus,
  IAUInstallStatus,
  IAUUpdateKind,
  type AndroidNeedsUpdateResponse,
  type InstallationResult,
  type StatusUpdateEvent,
} from 'sp-react-native-in-app-updates';
import { unawaited } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import type {
  InAppUpdateModule,
  UpdateAvailability,
  UpdateProgress,
  UpdateState,
  WantedUpdate,
} from '../contracts/appUpdate';
import { createSignal } from '../signal';

const { IS_UPDATE_DOWNLOADED } = AsyncStorageKey;
const isAndroid = Platform.OS === 'android';
const progress = createSignal<UpdateProgress>();

let library: InAppUpdates | undefined;
const updates = () => (library ??= new InAppUpdates(false));

/** On iOS, the store only tells whether it has a newer version. */
export const inAppUpdateModule: InAppUpdateModule = {
  async checkUpdateAvailability(wanted) {
    const answer = await updates().checkNeedsUpdate({ country: 'in' });
    if (isAndroid) {
      return { availability: availabilityOf(answer as AndroidNeedsUpdateResponse, wanted) };
    }
    return { availability: answer.shouldUpdate ? 'UpdateAvailable' : 'UpdateNotAvailable' };
  },
  async startUpdate(wanted) {
    const { availability } = await inAppUpdateModule.checkUpdateAvailability(wanted);
    // The store continues a download by itself, and the library refuses to start it again. The
    // library also doesn't tell whether the download has ended, so the app has to remember that.
    if (availability !== 'DeveloperTriggeredUpdateInProgress') {
      await keyValueStore.remove(IS_UPDATE_DOWNLOADED);
      await updates().startUpdate({ updateType: IAUUpdateKind.FLEXIBLE });
    } else if (await keyValueStore.get(IS_UPDATE_DOWNLOADED)) {
      progress.send({ updateState: 'Downloaded' });
    }
  },
  async registerUpdateListener() {
    updates().addStatusUpdateListener(reportProgress);
    updates().addIntentSelectionListener(reportRefusal);
  },
  async unregisterUpdateListener() {
    updates().removeStatusUpdateListener(reportProgress);
    updates().removeIntentSelectionListener(reportRefusal);
  },
  completeUpdate: async () => updates().installUpdate(),
};

export function listenToUpdates(_event: string, listener: (payload: unknown) => void): () => void {
  return progress.listen(listener);
}

/**
 * The store also tells for how many days the update has been available. This is missing in the
 * library's types.
 */
type StoreInfo = Partial<AndroidNeedsUpdateResponse['other']> & { dayStaleness?: number };

function availabilityOf(
  { other }: AndroidNeedsUpdateResponse,
  { minimumVersion, stalenessThresholdDays }: WantedUpdate,
): UpdateAvailability {
  const {
    updateAvailability,
    isFlexibleUpdateAllowed,
    versionCode = 0,
    dayStaleness = 0,
  } = other as StoreInfo;
  if (updateAvailability === IAUAvailabilityStatus.DEVELOPER_TRIGGERED) {
    return 'DeveloperTriggeredUpdateInProgress';
  }
  const isOffered =
    updateAvailability === IAUAvailabilityStatus.AVAILABLE &&
    isFlexibleUpdateAllowed === true &&
    versionCode >= minimumVersion &&
    dayStaleness >= stalenessThresholdDays;
  return isOffered ? 'UpdateAvailable' : 'UpdateNotAvailable';
}

/** The state of installing is missing, because the store covers the app during that time. */
const states: Partial<Record<IAUInstallStatus, UpdateState>> = {
  [IAUInstallStatus.PENDING]: 'Downloading',
  [IAUInstallStatus.DOWNLOADING]: 'Downloading',
  [IAUInstallStatus.DOWNLOADED]: 'Downloaded',
  [IAUInstallStatus.INSTALLED]: 'Installed',
  [IAUInstallStatus.FAILED]: 'Failed',
  [IAUInstallStatus.CANCELED]: 'Cancelled',
};

function reportProgress(event: StatusUpdateEvent): void {
  const updateState = states[event.status];
  if (updateState === 'Downloaded') {
    unawaited(() => keyValueStore.set(IS_UPDATE_DOWNLOADED, '1'));
  }
  if (updateState) {
    progress.send({
      updateState,
      totalDownloadSize: event.totalBytesToDownload as number,
      downloadedSize: event.bytesDownloaded as number,
    });
  }
}

/** Called with the user's answer to the store's dialog. The library passes the number as a text. */
function reportRefusal(answer: InstallationResult): void {
  if (Number(answer) === IAUInstallStatus.CANCELED) {
    progress.send({ updateState: 'Cancelled' });
  }
}
