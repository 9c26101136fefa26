import {
  ENGAGEMENT_PUSH_EVENT,
  ENGAGEMENT_TOKEN_EVENT,
  type Attributes,
} from '@/native/contracts/outsideServices';
import type { PushData } from '@/native/contracts/push';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { MOENGAGE_APP_ID } from '@/platform/settings/buildSettings';
import { isIOS } from '@/platform/system/platform';

const moEngage = nativeModule('MoEngageSdk');

// The engagement service runs campaigns for the users that the app reports to it. The app never
// waits for the service.

let isListening = false;

/** To be called before the other functions of this file, in each process that uses them. */
export function initializeMoEngage(): void {
  if (!isListening) {
    isListening = true;
    for (const event of [ENGAGEMENT_PUSH_EVENT, ENGAGEMENT_TOKEN_EVENT]) {
      // The event's data isn't logged, because it may be a push token.
      onNativeEvent('MoEngageSdk', event, () => console.log('MoEngage:', event));
    }
  }
  unawaited(() => moEngage.start(MOENGAGE_APP_ID));
  if (isIOS) {
    unawaited(() => moEngage.registerForPush());
  }
}

export function setUniqueUserId(id: string): void {
  unawaited(() => moEngage.setUserId(id));
}

/** Fields of the app's user record, with the names that the service has for them. */
const attributeNames = {
  firstName: 'USER_ATTRIBUTE_USER_FIRST_NAME',
  lastName: 'USER_ATTRIBUTE_USER_LAST_NAME',
  mobile: 'USER_ATTRIBUTE_USER_MOBILE',
  accountId: 'USER_ATTRIBUTE_UNIQUE_ID',
};

/** Sends only the fields that the service has names for. */
export function setUserAttributes(user: Attributes): void {
  for (const [field, value] of Object.entries(user)) {
    const name = ownEntry(attributeNames, field);
    if (name && value !== null) {
      unawaited(() => moEngage.setUserAttribute(name, value));
    }
  }
}

/** Android: tells the service whether the user allows notifications. */
export function grantPushPermissions(isGranted: boolean): void {
  unawaited(() => moEngage.tellPushPermission(isGranted));
}

export function setFCMPushToken(token: string): void {
  unawaited(() => moEngage.passPushToken(token));
}

/** To be called with every pushed message. The service recognises its own ones. */
export async function setFCMPushPayload(data: PushData): Promise<void> {
  await moEngage.passPush(data);
}

/** Sends an event without its empty properties, which the service doesn't accept. */
export async function sendEvents(name: string, properties: Attributes = {}): Promise<void> {
  const given = Object.entries(properties).filter(([, value]) => value);
  await moEngage.track(name, Object.fromEntries(given));
}

export function logoutMoEngage(): void {
  unawaited(() => moEngage.logOut());
}
