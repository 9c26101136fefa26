/*
 * Turns remote config values into the settings of the network checks. A missing config or switch
 * counts as off, and missing settings leave `connectionManagerConfig` undefined.
 */
import { parseOr } from '@/platform/json/parseOr';
import type { ConnectionManagerConfig } from '@/platform/remoteConfig/defaults/ConnectionManagerConfig';
import type { useRemoteConfig } from '@/platform/remoteConfig/useRemoteConfig';

export interface NetworkSettings {
  weakConnectionCheckEnabled: boolean;
  isNetworkSlowCheckEnabled: boolean;
  /** Without it no speed test runs. Any of its fields may be missing. */
  connectionManagerConfig: Partial<ConnectionManagerConfig> | undefined;
}

/**
 * Each call returns a new object, so a different identity doesn't mean that a setting has changed.
 */
export function readNetworkSettings(remote: ReturnType<typeof useRemoteConfig>): NetworkSettings {
  return {
    weakConnectionCheckEnabled: remote?.weakConnectionCheckEnabled?.asBoolean() ?? false,
    isNetworkSlowCheckEnabled: remote?.isNetworkSlowCheckEnabled?.asBoolean() ?? false,
    connectionManagerConfig: parseOr(remote?.connectionManagerConfig?.asString(), undefined),
  };
}
