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

/** On iOS the store only tells whether it has a newer version. */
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
    // The store goes on with a download by itself, and the library refuses to begin it again. It
    // doesn't tell whether that has ended either: the app has to remember.
    if (availability !== 'DeveloperTriggeredUpdateInProgress') {
      await keyValueStore.remove(IS_UPDATE_DOWNLOADED);
      await updates().startUpdate({ updateType: IAUUpdateKind.FLEXIBLE });
    } else if (await keyValueStore.get(IS_UPDATE_DOWNLOADED)) {
      progress.send({ updateState: 'Downloaded' });
    }
  },
  async registerUpdateListener() {
    updates().addStatusUpdateListener(tellProgress);
    updates().addIntentSelectionListener(tellRefusal);
  },
  async unregisterUpdateListener() {
    updates().removeStatusUpdateListener(tellProgress);
    updates().removeIntentSelectionListener(tellRefusal);
  },
  completeUpdate: async () => updates().installUpdate(),
};

export function listenToUpdates(_event: string, listener: (payload: unknown) => void): () => void {
  return progress.listen(listener);
}

/** The store also tells for how many days this phone could have updated; the types lack it. */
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

/** While it installs, the store covers the app. */
const states: Partial<Record<IAUInstallStatus, UpdateState>> = {
  [IAUInstallStatus.PENDING]: 'Downloading',
  [IAUInstallStatus.DOWNLOADING]: 'Downloading',
  [IAUInstallStatus.DOWNLOADED]: 'Downloaded',
  [IAUInstallStatus.INSTALLED]: 'Installed',
  [IAUInstallStatus.FAILED]: 'Failed',
  [IAUInstallStatus.CANCELED]: 'Cancelled',
};

function tellProgress(event: StatusUpdateEvent): void {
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

/** What the user has answered when the store asked them; the library hands it on as a text. */
function tellRefusal(answer: InstallationResult): void {
  if (Number(answer) === IAUInstallStatus.CANCELED) {
    progress.send({ updateState: 'Cancelled' });
  }
}
