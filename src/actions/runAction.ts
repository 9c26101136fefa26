import { Vibrator } from '@/designsystem/feedback/Vibrator';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { updateAppLaunchState } from '@/session/AuthSlice';
import { findActionCase } from './actionCases';
import type { ActionRun } from './ActionRun';
import { guardedTypes, isScreenBeingRecordedCheck } from './isScreenBeingRecordedCheck';
import { needsNetwork } from './needsNetwork';
import { reportClick } from './reportClick';
import { withConsentData } from './withConsentData';

const guarded: ReadonlySet<string> = new Set(guardedTypes);

/** What every action passes before its own case. */
export async function runAction(run: ActionRun): Promise<string | undefined> {
  const { action } = run;
  markLaunchAsTouched();
  const options = action.params?.isConsentDataRequired
    ? await withConsentData(run.options)
    : run.options;
  reportClick(action.tracking);
  if (!currentState()?.Device.activeInternetConnection && needsNetwork(action.type)) {
    Vibrator.startVibration();
    return undefined;
  }
  if (guarded.has(action.type) && (await isScreenBeingRecordedCheck())) {
    return undefined;
  }
  return (await findActionCase(action.type)({ ...run, options })) ?? undefined;
}

/** A page that the answer to the launch brings must not open over what the user has begun. */
function markLaunchAsTouched(): void {
  if ((currentState()?.Auth.appLaunchState ?? 'CLEAN') === 'CLEAN') {
    dispatch(updateAppLaunchState('DIRTY'));
  }
}
