import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { deepFreeze } from './deepFreeze';

/** Start data that a web page can receive: access token, refresh token and device facts. */
export type InjectedDataKey = 'AT' | 'RT' | 'SIMS_INFO' | 'USER_AGENT' | 'AAPI_BASE_URL';

/** Web address to the data that a page there receives. */
export type InjectedDataConfig = Readonly<Record<string, readonly InjectedDataKey[]>>;

export const DEFAULT_INJECTED_DATA_CONFIG: InjectedDataConfig = deepFreeze({
  [WEB_ORIGIN]: ['AT', 'RT', 'SIMS_INFO', 'USER_AGENT', 'AAPI_BASE_URL'],
});
