/** Remote keys that code outside the settings table names. */
export const RemoteConfigKey = {
  NEW_RELIC_FEATURE: 'new_relic_enabled',
  PRE_CACHE_ENABLED: 'pre_cache_enabled',
  NEW_RELIC_ACTION_EVENTS: 'new_relic_action_events',
  SUGGESTED_VPAS_COUNT: 'suggested_vpas_count',
} as const;
export type RemoteConfigKey = (typeof RemoteConfigKey)[keyof typeof RemoteConfigKey];
