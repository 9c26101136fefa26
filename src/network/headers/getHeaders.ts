import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { SimBindingUtil } from '@/platform/device/simCards';
import { errorText } from '@/platform/json';
import { currentState, whenRestored } from '@/platform/storeRef';
import { getSession, isMockedUser } from '@/session/session';
import {
  X_ENCRYPTED_PASSWORD,
  X_ENCRYPTION_KEY_ID,
  X_IS_UPI_LITE_BOUND,
  X_IS_UPI_LITE_SUPPORTED,
  X_IS_UPI_LITE_SYNC_REQUIRED,
  X_REQUEST_ENCRYPTED,
  X_UPI_LITE_BALANCE,
} from './headerNames';
import { setCLRequestHeaders } from './setCLRequestHeaders';

/**
 * Adds the headers that all requests have in common, and keeps those that the request already has.
 * If one group of headers can't be prepared, the others are added all the same: without the access
 * token, the backend would sign the user out.
 */
export async function getHeaders(
  headers: Headers,
  { endpoint }: { endpoint: string },
): Promise<void> {
  const sets = await Promise.allSettled([
    setSessionHeaders(),
    setCLRequestHeaders(endpoint),
    setUPILiteHeaders(),
  ]);
  for (const set of sets) {
    if (set.status === 'fulfilled') {
      addMissing(headers, set.value);
    } else {
      reportEvent('NETWORK_PERF', EVENT_TYPE.ERROR_PREPARING_HEADERS, ['Relic'], {
        errorMsg: errorText(set.reason),
      });
    }
  }
}

function addMissing(headers: Headers, added: Record<string, string>): void {
  for (const [name, value] of Object.entries(added)) {
    if (!headers.get(name)) {
      headers.set(name, headerText(value));
    }
  }
}

/**
 * Headers about the user and the device. They also say that the body isn't encrypted. Encrypted
 * calls bring their own values for that.
 */
export async function setSessionHeaders(): Promise<Record<string, string>> {
  const device = currentState()?.Device;
  const accessToken = getSession()?.at;
  const mockedUser = isMockedUser();
  const [userAgent, sims] = await Promise.all([
    device?.riloUA || readUserAgent(),
    device?.simCardData?.SIMSlotInfo.length
      ? device.simCardData.SIMSlotInfo
      : SimBindingUtil.fetchSimCards(),
  ]);
  return {
    'Content-Type': 'application/json',
    [X_REQUEST_ENCRYPTED]: 'false',
    [X_ENCRYPTED_PASSWORD]: 'false',
    [X_ENCRYPTION_KEY_ID]: 'false',
    ...(userAgent && { 'X-User-Agent': userAgent }),
    orbana_secure: 'true',
    'X-Merchant-Id': 'kavora',
    ...(mockedUser ? { 'X-MOCKED-USER': headerJson(mockedUser) } : {}),
    ...(accessToken && { at: accessToken }),
    'x-sims-info': headerJson(sims),
  };
}

async function readUserAgent(): Promise<string | undefined> {
  try {
    return await DeviceInfoManager.fetchUserAgent();
  } catch {
    return undefined;
  }
}

/** Headers about the UPI Lite wallet on this device. */
export async function setUPILiteHeaders(): Promise<Record<string, string>> {
  // The first calls are made while the stored wallet is still being read. If they were sent without
  // it, the home page would offer to activate UPI Lite.
  await limitWait(whenRestored('UPILiteStore'), 1000).catch(() => undefined);
  const wallet = currentState()?.UPILiteStore.upiLiteCLState.header;
  return {
    [X_IS_UPI_LITE_BOUND]: String(wallet?.isBound ?? false),
    [X_IS_UPI_LITE_SYNC_REQUIRED]: String(wallet?.isSyncRequired ?? false),
    [X_IS_UPI_LITE_SUPPORTED]: String(wallet?.isSupported ?? false),
    ...(wallet?.isBound && { [X_UPI_LITE_BALANCE]: String(wallet.upiLiteBalance || 0) }),
  };
}

/** Android's HTTP client accepts only ASCII. Any other character would make the whole call fail. */
export function headerText(text: string): string {
  return text
    .trim()
    .replace(/[\ud800-\udfff]/gu, '\ufffd')
    .replace(/[^\t\x20-\x7e]+/gu, encodeURIComponent);
}

/** Writes a value as JSON with only ASCII characters, which a header needs. */
function headerJson(value: unknown): string {
  return JSON.stringify(value).replace(
    /[^\x20-\x7e]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
}
