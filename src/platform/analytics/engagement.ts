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

// The engagement service runs campaigns for the users that it hears of. Nobody waits for it.

let isListening = false;

/** Before anything else is asked of the service, in each process that has something for it. */
export function initializeMoEngage(): void {
  if (!isListening) {
    isListening = true;
    for (const event of [ENGAGEMENT_PUSH_EVENT, ENGAGEMENT_TOKEN_EVENT]) {
      // What comes with it may be a push token.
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

/** What the app knows of its user, by the names of the service. */
const attributeNames = {
  firstName: 'USER_ATTRIBUTE_USER_FIRST_NAME',
  lastName: 'USER_ATTRIBUTE_USER_LAST_NAME',
  mobile: 'USER_ATTRIBUTE_USER_MOBILE',
  accountId: 'USER_ATTRIBUTE_UNIQUE_ID',
};

/** Fields without a name at the service stay here. */
export function setUserAttributes(user: Attributes): void {
  for (const [field, value] of Object.entries(user)) {
    const name = ownEntry(attributeNames, field);
    if (name && value !== null) {
      unawaited(() => moEngage.setUserAttribute(name, value));
    }
  }
}

/** Android: whether the user lets the app show notifications. */
export function grantPushPermissions(isGranted: boolean): void {
  unawaited(() => moEngage.tellPushPermission(isGranted));
}

export function setFCMPushToken(token: string): void {
  unawaited(() => moEngage.passPushToken(token));
}

/** Every message is handed on: the service knows its own. */
export async function setFCMPushPayload(data: PushData): Promise<void> {
  await moEngage.passPush(data);
}

/** The service takes no empty values. */
export async function sendEvents(name: string, properties: Attributes = {}): Promise<void> {
  const given = Object.entries(properties).filter(([, value]) => value);
  await moEngage.track(name, Object.fromEntries(given));
}

export function logoutMoEngage(): void {
  unawaited(() => moEngage.logOut());
}
