import type { Attributes } from '@/native/contracts/analyticsServices';
import { now } from '@/platform/chance/chance';
import { EventManager } from './EventManager';
import { EVENT_TYPE } from './vocabulary/EVENT_TYPE';

export const TrackerEventNames = { TRANSACTION: 'TRANSACTION_TIME_TRACKER' } as const;
export type TrackerEventNames = (typeof TrackerEventNames)[keyof typeof TrackerEventNames];

interface Flow {
  startTimeInMs: number;
  checkpoints: { checkpoint: string; timeTakenInMs: number }[];
  params: Attributes;
}

/** Times flows that cross several screens; each is reported as one event when it ends. */
export class TimeTracker {
  private static instance?: TimeTracker;
  private readonly flows = new Map<TrackerEventNames, Flow>();

  static getInstance(): TimeTracker {
    TimeTracker.instance ??= new TimeTracker();
    return TimeTracker.instance;
  }

  /** Starts the flow now; one of that name that still runs is given up unsent. */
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
    EventManager.triggerGenericClientEvent(
      {
        eventType: EVENT_TYPE.TIME_TRACKER,
        eventName: name,
        params: {
          ...Object.fromEntries(times),
          ...params,
          startTimeInMs,
          timeTaken: now() - startTimeInMs,
        },
      },
      ['Relic'],
    );
    this.flows.delete(name);
  }
}
