import type { NativeSimRecord } from '@/native/contracts/DeviceModule';
import { parseOr } from '@/platform/json/parseOr';
import { isIOS } from '@/platform/system/platform';
import { DeviceInfoManager } from './DeviceInfoManager';

export const SimBindingUtil = {
  /** The phone's SIM cards; a list that can't be read is an empty one. */
  async fetchSimCards(): Promise<NativeSimRecord[]> {
    if (isIOS) {
      return [];
    }
    try {
      return parseOr<NativeSimRecord[]>(await DeviceInfoManager.fetchSimSlotInfo(), []);
    } catch {
      return [];
    }
  },
};
