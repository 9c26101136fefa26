import type { Attributes } from '@/native/contracts/analyticsServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { ownEntry } from '@/platform/json/ownEntry';
import { services } from '@/platform/services/services';
import { isDevMode } from '@/platform/settings/buildSettings';
import { servicesBySink, type AnalyticsSink } from './AnalyticsSink';
import { CustomCrashlyticsLogger } from './CustomCrashlyticsLogger';
import { eventAndNcWrapper, type TrackingRecord } from './eventAndNcWrapper';
import { eventAttributes, newRelicAttributes } from './eventAttributes';
import { nativeAnalyticsManager } from './nativeAnalyticsManager';
import { setNRUserId } from './newRelic';

export interface GenericClientEvent {
  /** New Relic files the event under its type. */
  eventType: string;
  eventName: string;
  params?: Attributes;
}

/** With 1, no tracking record waits for another. */
const BATCH_SIZE = 1;
const buffer = eventAndNcWrapper();

/** Reports what happens in the app, without waiting for the services or failing with them. */
export const EventManager = {
  /** Tells every service who the user is. */
  setInitialData(accountId: string): void {
    if (isDevMode) {
      return;
    }
    setNRUserId(accountId);
    CustomCrashlyticsLogger.setInitialData(accountId);
    unawaited(async () => {
      const deviceId = await nativeModule('DeviceModule').getDeviceId();
      await services.find('setInitialProperties')?.(accountId, { deviceId });
      await nativeModule('FirebaseAnalytics').setUserId(accountId);
    });
  },

  /** Unlike the others this one passes a failure on: its caller tries again later. */
  async setUserProperties(properties: Attributes): Promise<void> {
    if (isDevMode) {
      return;
    }
    await nativeAnalyticsManager.setUserProperties(properties);
    await nativeModule('FirebaseAnalytics').setUserProperties(properties);
  },

  /** The road of nearly every event. A service that is named twice gets the event twice. */
  triggerGenericClientEvent(
    { eventType, eventName, params }: GenericClientEvent,
    sinks: readonly AnalyticsSink[] = [],
  ): void {
    if (isDevMode) {
      return;
    }
    const attributes = eventAttributes(eventType, params);
    const event = {
      type: eventType,
      name: eventName,
      attributes,
      newRelicAttributes: newRelicAttributes(attributes, params),
    };
    const chosen = sinks.flatMap((sink) => ownEntry(servicesBySink, sink) ?? []);
    for (const send of chosen) {
      unawaited(() => send(event));
    }
  },

  /** Sends to Vurorov Insight alone, under the event's type; stamped now unless a time is given. */
  triggerClientEvent({ type, params }: { type: string; params?: Attributes }, time?: number): void {
    if (!isDevMode) {
      nativeAnalyticsManager.trackEvent(type, eventAttributes(type, params, time));
    }
  },

  /** Sends a tracking record to Vurorov Insight alone. */
  triggerEvent(record: TrackingRecord): void {
    if (isDevMode) {
      return;
    }
    if (buffer.getEventData().length < BATCH_SIZE - 1) {
      buffer.saveEventData(record);
    } else {
      buffer.dispatchAnayticsData(record);
    }
  },
};
