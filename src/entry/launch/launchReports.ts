import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { MountTrackUtil, type MountTriggerPoints } from '@/platform/analytics/TimeTracker';

/** Reports one step between the start of the app and its first page. */
export function reportLaunch(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[] = ['Vurorov', 'Relic'],
): void {
  reportEvent('APP_LAUNCH_EVENT', EVENT_TYPE[eventName], sinks, params);
}

/** Reports how long the app took to get this far since the system had created its screen. */
export async function reportStartTimes(
  eventName: 'TESSEL_LAUNCH' | 'BOTTOM_TAB_RENDER',
  point: MountTriggerPoints,
  reachedAt: number,
  params: Attributes,
): Promise<void> {
  const times = await nativeModule('DeviceModule').fetchActivityTimeStamps();
  reportEvent('APP_PERF', EVENT_TYPE[eventName], ['Relic'], {
    timeTaken: reachedAt - (times.onCreateTimeStamp ?? 0),
    onStartTimeTaken: reachedAt - (times.onStartTimeStamp ?? 0),
    onResumeTimeTaken: reachedAt - (times.onResumeTimeStamp ?? 0),
    isFirstTimeMount: MountTrackUtil.getInstance().fetchAndUpdateIsFirstMount(point),
    ...params,
  });
}
