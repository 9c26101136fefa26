import { EXPERIMENT_API_ORIGINS, PRODUCTION_API_ORIGIN } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';
import { mirrorToUserDefaults } from './userDefaults';

/** The API origin for this launch, which the last launch has stored. */
export async function getAapiBaseUrl(): Promise<string> {
  try {
    return (await keyValueStore.get(AsyncStorageKey.AAPI_BASE_URL)) || PRODUCTION_API_ORIGIN;
  } catch {
    return PRODUCTION_API_ORIGIN;
  }
}

/** Stores the API origin for the next launch. */
export async function setAapiBaseUrl(isExperimentOn: boolean): Promise<true> {
  const origin = (isExperimentOn && getExperimentDomain()) || PRODUCTION_API_ORIGIN;
  await keyValueStore.set(AsyncStorageKey.AAPI_BASE_URL, origin);
  // Native code doesn't take part in the experiment.
  await mirrorToUserDefaults(AsyncStorageKey.AAPI_BASE_URL, PRODUCTION_API_ORIGIN);
  return true;
}

/** The API origin that this device uses in the experiment. Each origin gets half of the devices. */
export function getExperimentDomain(): string | undefined {
  const deviceId = currentState()?.Device.deviceId;
  if (deviceId === undefined) {
    return undefined;
  }
  return EXPERIMENT_API_ORIGINS[bucketOf(deviceId) < 50 ? 0 : 1];
}

/** A number from 0 to 99, which is always the same for the same id. */
function bucketOf(id: string): number {
  let hash = 0;
  for (let index = 0; index < id.length; index += 1) {
    hash = (Math.imul(hash, 31) + id.charCodeAt(index)) | 0;
  }
  return Math.abs(hash) % 100;
}
