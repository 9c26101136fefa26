import { PRODUCTION_API_ORIGIN } from '@/platform/settings/buildSettings';
import { AsyncStorageKey } from './AsyncStorageKey';
import { getExperimentDomain } from './getExperimentDomain';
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
