import { getAapiBaseUrl } from '@/network/client/apiOrigin';
import { ownEntry } from '@/platform/json/ownEntry';
import type { InjectedDataKey } from '@/platform/remoteConfig/defaults/InjectedDataConfig';
import { currentState } from '@/platform/store/storeRef';
import { getSession } from '@/session/getSession';

const readers: Readonly<Record<InjectedDataKey, () => Record<string, unknown>>> = {
  AT: () => ({ at: getSession()?.at ?? '' }),
  RT: () => ({ rt: getSession()?.rt ?? '' }),
  SIMS_INFO: () => {
    const sims = currentState()?.Device.simCardData?.SIMSlotInfo;
    return sims ? { 'x-sims-info': sims.length > 0 && sims } : {};
  },
  USER_AGENT: () => ({ 'x-user-agent': currentState()?.Device.riloUA }),
  AAPI_BASE_URL: () => ({ base_url: getAapiBaseUrl() }),
};

/** What the app tells a web page that it opens, by the keys that the page may have. */
export function getInjectedData(keys: readonly string[] = []): Record<string, unknown> {
  return Object.assign({}, ...keys.map((key) => ownEntry(readers, key)?.()));
}
