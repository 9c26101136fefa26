import { EXPERIMENT_API_ORIGINS, PRODUCTION_API_ORIGIN } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';
import { mirrorToUserDefaults } from './userDefaults';

/** The API origin to start with, as the last launch left it. */
export async function getAapiBaseUrl(): Promise<string> {
  try {
    return (await keyValueStore.get(AsyncStorageKey.AAPI_BASE_URL)) || PRODUCTION_API_ORIGIN;
  } catch {
    return PRODUCTION_API_ORIGIN;
  }
}

/** Chooses the API origin of the next launch. */
export async function setAapiBaseUrl(isExperimentOn: boolean): Promise<true> {
  const origin = (isExperimentOn && getExperimentDomain()) || PRODUCTION_API_ORIGIN;
  await keyValueStore.set(AsyncStorageKey.AAPI_BASE_URL, origin);
  // Native code takes no part in the experiment.
  await mirrorToUserDefaults(AsyncStorageKey.AAPI_BASE_URL, PRODUCTION_API_ORIGIN);
  return true;
}

/** The API origin of this device in the origin experiment: half of all devices have each. */
export function getExperimentDomain(): string | undefined {
  const deviceId = currentState()?.Device.deviceId;
  if (deviceId === undefined) {
    return undefined;
  }
  return EXPERIMENT_API_ORIGINS[shareOf(deviceId) < 50 ? 0 : 1];
}

/** 0 to 99, always the same for the same id. */
function shareOf(id: string): number {
  let hash = 0;
  for (let index = 0; index < id.length; index += 1) {
    hash = (Math.imul(hash, 31) + id.charCodeAt(index)) | 0;
  }
  return Math.abs(hash) % 100;
}
