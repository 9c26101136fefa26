import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { ownEntry } from '@/platform/json';
import { ANALYTICS_APP_ID, isDevMode } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import { getPlatform, isIOS } from '@/platform/system/platform';
import { upcalls } from '@/platform/upcalls/upcalls';
import {
  CustomCrashlyticsLogger,
  nativeAnalyticsManager,
  recordCustomEvents,
  recordNRBreadCrumb,
  setNRUserId,
} from './analyticsServices';
import { sendEvents } from './engagement';
import type { CLIENT_EVENT_TYPE, EVENT_TYPE } from './eventNames';

export interface GenericClientEvent {
  /** New Relic stores the event under this type. */
  eventType: string;
  eventName: string;
  params?: Attributes;
}

/** Reports events to the analytics services. Callers don't wait for them or see their failures. */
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
      await upcalls.find('setInitialProperties')?.(accountId, { deviceId });
      await nativeModule('FirebaseAnalytics').setUserId(accountId);
    });
  },

  /** Unlike the others, this function throws if a service fails, so the caller can try again. */
  async setUserProperties(properties: Attributes): Promise<void> {
    if (isDevMode) {
      return;
    }
    await Promise.all([
      nativeAnalyticsManager.setUserProperties(properties),
      nativeModule('FirebaseAnalytics').setUserProperties(properties),
    ]);
  },

  /** Sends nearly all events of the app. A service that is named twice gets the event twice. */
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

  /** Sends an event only to Vurorov Insight, with its type as its name. The default time is now. */
  triggerClientEvent({ type, params }: { type: string; params?: Attributes }, time?: number): void {
    if (!isDevMode) {
      nativeAnalyticsManager.trackEvent(type, eventAttributes(type, params, time));
    }
  },

  /** Sends a tracking record only to Vurorov Insight. */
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

/** Reports an event to the services that the sinks name. */
export function reportEvent(
  eventType: CLIENT_EVENT_TYPE | EVENT_TYPE,
  eventName: string,
  sinks: readonly AnalyticsSink[],
  params?: Attributes,
): void {
  EventManager.triggerGenericClientEvent({ eventType, eventName, params }, sinks);
}

/** An event in the form in which the services get it. */
interface OutgoingEvent {
  type: string;
  name: string;
  attributes: Attributes;
  /** New Relic gets fewer attributes on iOS. */
  newRelicAttributes: Attributes;
}

type Service = (event: OutgoingEvent) => unknown;

const vurorovInsight: Service = ({ name, attributes }) =>
  nativeAnalyticsManager.trackEvent(name, attributes);
const newRelic: Service = ({ type, name, newRelicAttributes }) =>
  recordCustomEvents(type, name, newRelicAttributes);
const moEngage: Service = ({ name, attributes }) => sendEvents(name, attributes);

/** The names by which callers choose the services for an event. */
const servicesBySink = {
  ALL: [vurorovInsight, newRelic, moEngage],
  Vurorov: [vurorovInsight],
  Relic: [newRelic],
  MoEngage: [moEngage],
} satisfies Record<string, readonly Service[]>;

export type AnalyticsSink = keyof typeof servicesBySink;

/** Adds the attributes that all events have. Except for `type`, they replace own parameters. */
function eventAttributes(type: string, params?: Attributes, time?: number): Attributes {
  return {
    type,
    ...params,
    ...NavigationManager.getNavigationContext(),
    timestamp: time || now(),
    userAgent: userAgent(),
  };
}

function userAgent(): string | undefined {
  return currentState()?.Device.riloUA;
}

/** On iOS, New Relic gets only the event's parameters and the user agent, and no empty texts. */
function newRelicAttributes(attributes: Attributes, params?: Attributes): Attributes {
  if (!isIOS) {
    return attributes;
  }
  const ownAttributes = { ...params, userAgent: attributes.userAgent };
  return Object.fromEntries(Object.entries(ownAttributes).filter(([, value]) => value !== ''));
}

/** An event in an older form: `en` is its name, and the other fields are those of an action. */
interface TrackingRecord extends Attributes {
  en: string;
}

/** How many tracking records are sent together. With 1, each record is sent at once. */
const BATCH_SIZE = 1;
const buffer = eventAndNcWrapper();

/** The fields that are added to every tracking record. */
export const getStaticParams = () => ({ os: getPlatform(), apid: ANALYTICS_APP_ID, ev: 1 });

/** Keeps saved tracking records until the next one is dispatched, and then sends them all. */
export function eventAndNcWrapper() {
  let pending: TrackingRecord[] = [];
  return {
    /** Sends the saved records and then this one, all with the current page context. */
    dispatchAnayticsData(record: TrackingRecord): void {
      const events = [...pending, { ...record, ...getStaticParams() }];
      pending = [];
      for (const event of events) {
        nativeAnalyticsManager.trackEvent(event.en, {
          ...event,
          ...NavigationManager.getNavigationContext(),
        });
      }
    },
    saveEventData(record: TrackingRecord): void {
      const stamp = { timestamp: now(), userAgent: userAgent() };
      pending.push({ ...record, ...getStaticParams(), ...stamp });
    },
    getEventData: (): readonly TrackingRecord[] => pending,
  };
}

/** Describes where the user is in the app. Every event contains these fields. */
export interface NavigationContext {
  /** Name and id of the page before the current one. */
  ppn: string;
  ppgid: string;
  /** Impression id of the current page. */
  iid: string;
  /** Names of all pages shown since the app started, oldest first. */
  breadCrumbs: string;
}

let pageContext: NavigationContext = { ppn: '', ppgid: '', iid: '', breadCrumbs: '' };
let currentPage = { pn: '', pgid: '' };

interface ShownPage {
  pn: string;
  pgid: string;
  baseImpressionId: string;
}

export const NavigationManager = {
  /** To be called each time a page is shown, including when the user comes back to it. */
  setNavigationContext({ pn, pgid, baseImpressionId }: ShownPage): void {
    pageContext = {
      ppn: currentPage.pn,
      ppgid: currentPage.pgid,
      iid: baseImpressionId,
      breadCrumbs: pageContext.breadCrumbs ? `${pageContext.breadCrumbs} | ${pn}` : pn,
    };
    currentPage = { pn, pgid };
    CustomCrashlyticsLogger.insertBreadcrumbs(pn);
    recordNRBreadCrumb(pn);
  },

  getNavigationContext: (): NavigationContext => ({ ...pageContext }),
};
