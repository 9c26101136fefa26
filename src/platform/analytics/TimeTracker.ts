import type { Attributes } from '@/native/contracts/outsideServices';
import { now } from '@/platform/chance';
import { sameText } from '@/platform/text/sameText';
import { reportEvent } from './EventManager';

export const TrackerEventNames = { TRANSACTION: 'TRANSACTION_TIME_TRACKER' } as const;
export type TrackerEventNames = (typeof TrackerEventNames)[keyof typeof TrackerEventNames];

interface Flow {
  startTimeInMs: number;
  checkpoints: { checkpoint: string; timeTakenInMs: number }[];
  params: Attributes;
}

/** Measures how long flows across several screens take. Each flow is reported as one event. */
export class TimeTracker {
  private static instance?: TimeTracker;
  private readonly flows = new Map<TrackerEventNames, Flow>();

  static getInstance(): TimeTracker {
    TimeTracker.instance ??= new TimeTracker();
    return TimeTracker.instance;
  }

  /** Starts a flow. If a flow with this name is still running, it is dropped and not reported. */
  initializeEvent(name: TrackerEventNames, params: Attributes = {}): void {
    this.flows.set(name, { startTimeInMs: now(), checkpoints: [], params });
  }

  addParams(name: TrackerEventNames, params: Attributes): void {
    const flow = this.flows.get(name);
    if (flow) {
      flow.params = { ...flow.params, ...params };
    }
  }

  addCheckpoint(name: TrackerEventNames, checkpoint: string): void {
    const flow = this.flows.get(name);
    flow?.checkpoints.push({ checkpoint, timeTakenInMs: now() - flow.startTimeInMs });
  }

  sendEvent(name: TrackerEventNames): void {
    const flow = this.flows.get(name);
    if (!flow) {
      return;
    }
    const { startTimeInMs, checkpoints, params } = flow;
    const times = checkpoints.map(({ checkpoint, timeTakenInMs }) => [checkpoint, timeTakenInMs]);
    reportEvent('TIME_TRACKER', name, ['Relic'], {
      ...Object.fromEntries(times),
      ...params,
      startTimeInMs,
      timeTaken: now() - startTimeInMs,
    });
    this.flows.delete(name);
  }
}

export const MountTriggerPoints = sameText(
  'APP_LAUNCH',
  'CAMERA_HOLDER_PAGE',
  'BOTTOM_TAB_MOUNT',
  'SCAN_AND_PAY_MOUNT',
);
export type MountTriggerPoints = keyof typeof MountTriggerPoints;

/** Tells whether a part of the app is mounted for the first time since the app was started. */
export class MountTrackUtil {
  private static instance?: MountTrackUtil;
  private readonly isFirstMount = new Map<string, boolean>(
    Object.values(MountTriggerPoints).map((point) => [point, true]),
  );

  static getInstance(): MountTrackUtil {
    MountTrackUtil.instance ??= new MountTrackUtil();
    return MountTrackUtil.instance;
  }

  /** True for the first call with this point, then false. `undefined` if the point is unknown. */
  fetchAndUpdateIsFirstMount(point: string): boolean | undefined {
    const isFirst = this.isFirstMount.get(point);
    if (isFirst) {
      this.isFirstMount.set(point, false);
    }
    return isFirst;
  }
}
