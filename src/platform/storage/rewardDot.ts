/*
 * Remembers across launches that the reward dot was displayed; anything but the stored text 'true'
 * reads as false.
 */
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';

export async function isRewardDotDisplayed(): Promise<boolean> {
  return (await keyValueStore.get(AsyncStorageKey.IS_DOT_DISPLAYED)) === 'true';
}

export function setRewardDotDisplayed(): Promise<void> {
  return keyValueStore.set(AsyncStorageKey.IS_DOT_DISPLAYED, 'true');
}
