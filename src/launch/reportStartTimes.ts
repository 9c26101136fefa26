/*
 * Measures a point of the start against three native timestamps and sends the differences as one
 * performance event. The caller notes `reachedAt` itself, so the wait for the native module isn't
 * counted.
 */
import type { Attributes } from '@/native/contracts/analyticsServices';
import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { MountTrackUtil, type MountTriggerPoints } from '@/platform/analytics/MountTrackUtil';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';

/** Tells how long the app took to come this far, from the moment the system created its screen. */
export async function reportStartTimes(
  eventName: 'TESSEL_LAUNCH' | 'BOTTOM_TAB_RENDER',
  point: MountTriggerPoints,
  reachedAt: number,
  params: Attributes,
): Promise<void> {
  const times = await nativeModule('DeviceModule').fetchActivityTimeStamps();
  // With `reachedAt` 5000 and a creation at 4200, `timeTaken` is 800; a missing timestamp counts
  // as 0 and would give 5000. `params` comes last and so replaces a computed value of the same
  // name.
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.APP_PERF,
      eventName: EVENT_TYPE[eventName],
      params: {
        timeTaken: reachedAt - (times.onCreateTimeStamp ?? 0),
        onStartTimeTaken: reachedAt - (times.onStartTimeStamp ?? 0),
        onResumeTimeTaken: reachedAt - (times.onResumeTimeStamp ?? 0),
        isFirstTimeMount: MountTrackUtil.getInstance().fetchAndUpdateIsFirstMount(point),
        ...params,
      },
    },
    ['Relic'],
  );
}
