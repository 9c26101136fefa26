/*
 * Connects the app's update banner with the native update module and reports what happens to
 * analytics. `followUpdate` subscribes to native events, asks once whether there is an update, and
 * passes both kinds of news on as partial data. The tap handlers start or complete an update, and
 * later progress comes back through those events rather than through their results. Failures of
 * the check and of the start are caught and reported here, so callers don't see them.
 */
import {
  UPDATE_EVENT,
  type UpdateAvailability,
  type UpdateProgress,
  type UpdateState,
} from '@/native/contracts/appUpdate';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { reportEvent } from '@/platform/analytics/EventManager';
import type { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { errorText, ownEntry } from '@/platform/json';
import { fetchInAppUpdateConfig } from '@/platform/remoteConfig/getters';
import { APP_STORE_LINK } from '@/platform/settings/buildSettings';
import { isIOS } from '@/platform/system/platform';
import type { InAppUpdateData } from './updateBanner';

const InAppUpdateManager = nativeModule('InAppUpdateModule');

/** Looks for an update, and reports its progress until the returned function is called. */
export function followUpdate(change: (data: Partial<InAppUpdateData>) => void): () => void {
  let isOver = false;
  // Subscribing comes before the check, so that an event raised while the check is running isn't
  // missed.
  const stop = onNativeEvent<UpdateProgress>('InAppUpdateModule', UPDATE_EVENT, (event) => {
    // `errorCode` is split off because the banner's data has no such field. An event with an error
    // is only reported and leaves the shown state as it was.
    const { errorCode, ...progress } = event;
    if (errorCode) {
      reportFailure({ msg: `In App Update failed with errorCode: ${errorCode}` });
    } else {
      change(progress);
      triggerUpdateStateEvent(progress.updateState);
    }
  });
  // The check can finish after the caller has stopped following. `isOver` then prevents a late
  // `change` and a needless start.
  void findUpdate().then((updateState) => {
    if (isOver) {
      return;
    }
    change({ updateState });
    // A download from an earlier run needs no tap: it is started again here, which also registers
    // the listener for its progress.
    if (updateState === 'Downloading') {
      void startUpdate();
    }
  });
  return () => {
    isOver = true;
    stop();
    unawaited(InAppUpdateManager.unregisterUpdateListener);
  };
}

/** If an earlier run of the app has started an update, its download continues. */
const stateWhenFound: Partial<Record<UpdateAvailability, UpdateState>> = {
  UpdateAvailable: 'Available',
  DeveloperTriggeredUpdateInProgress: 'Downloading',
};

async function findUpdate(): Promise<UpdateState> {
  try {
    const { availability } = await InAppUpdateManager.checkUpdateAvailability(wantedUpdate());
    report({ availability });
    // An availability without an entry becomes 'Unknown', and so does a failed check. That state
    // has no banner.
    return ownEntry(stateWhenFound, availability) ?? 'Unknown';
  } catch (error) {
    reportFailure({ msg: 'In App Update failed', error: errorText(error) });
    return 'Unknown';
  }
}

/**
 * Never rejects on a refused start, so on Android `handleUpdateClicked` resolves in that case too.
 * The listener is registered only after the start has succeeded.
 */
async function startUpdate(): Promise<void> {
  try {
    await InAppUpdateManager.startUpdate(wantedUpdate());
    await InAppUpdateManager.registerUpdateListener();
  } catch (error) {
    reportFailure({ msg: 'Failed to start In App Update', error: errorText(error) });
  }
}

/**
 * The check and the start both take their conditions from here, so they ask for the same kind of
 * update.
 */
function wantedUpdate() {
  const { minimumVersion, stalenessThresholdDays } = fetchInAppUpdateConfig();
  return { minimumVersion, stalenessThresholdDays };
}

/** Resolves when the store has taken over. */
export async function handleUpdateClicked(): Promise<void> {
  report({ action: 'Update Clicked' });
  if (isIOS) {
    unawaited(() => nativeModule('SystemLauncher').openUrl(APP_STORE_LINK));
  } else {
    await startUpdate();
  }
}

export function handleInstallClicked(): void {
  unawaited(InAppUpdateManager.completeUpdate);
  report({ action: 'Install Clicked' });
}

const finalActions: Partial<Record<UpdateState, string>> = {
  Installed: 'Update Installed',
  Failed: 'Update Failed',
  Cancelled: 'Update Cancelled',
};

/**
 * Only the three final states are reported. The many 'Downloading' events of one update find no
 * entry and send nothing.
 */
function triggerUpdateStateEvent(updateState: UpdateState): void {
  const action = ownEntry(finalActions, updateState);
  if (action) {
    report({ action });
  }
}

const reportFailure = (params: { msg: string; error?: string }) =>
  report(params, 'IN_APP_UPDATE_ERROR');

function report(
  params: Record<string, string>,
  eventName: CLIENT_EVENT_TYPE = 'IN_APP_UPDATE',
): void {
  reportEvent('IN_APP_UPDATE_EVENT', eventName, ['Vurorov', 'Relic'], params);
}
