import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { PageFetchArgs } from '@/network/wire/page';
import type { NetworkTimeoutConfig } from '@/platform/remoteConfig/defaults/networkSettings';

// Milliseconds for each attempt of a call; undefined: as long as it takes.

export function pageFetchTimeout(
  { payload, noTimeout, exponentialBackoffFactor = 0 }: PageFetchArgs,
  config: NetworkTimeoutConfig,
): number | undefined {
  const isLimited =
    config.enableTimeouts &&
    !noTimeout &&
    !config.EXCLUDE_TIMEOUT_PAGE_FETCH_URLS.includes(payload.pageUri);
  return isLimited
    ? config.API_TIMEOUT_BASE_CONFIGS.PAGE_FETCH_TIMEOUT * 2 ** exponentialBackoffFactor
    : undefined;
}

export function apiCallTimeout(
  { payload, noTimeout }: ApiCallArgs,
  config: NetworkTimeoutConfig,
): number | undefined {
  const isExcluded =
    typeof payload !== 'string' &&
    config.EXCLUDE_TIMEOUT_ACTIONS.includes(payload.actionRequestContext.type);
  return config.enableTimeouts && !noTimeout && !isExcluded
    ? config.API_TIMEOUT_BASE_CONFIGS.API_CALL_TIMEOUT
    : undefined;
}

export function userStateTimeout(config: NetworkTimeoutConfig): number | undefined {
  return config.enableTimeouts ? config.API_TIMEOUT_BASE_CONFIGS.USER_STATE_TIMEOUT : undefined;
}
