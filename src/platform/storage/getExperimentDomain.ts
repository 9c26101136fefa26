import { EXPERIMENT_API_ORIGINS } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/store/storeRef';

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
