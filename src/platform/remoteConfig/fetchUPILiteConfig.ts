import { parseOr } from '@/platform/json';
import {
  DEFAULT_UPI_LITE_CONFIG,
  UPILiteVersion,
  type UPILiteConfig,
  type UPILiteUiDetails,
} from './defaults';
import { settingValue } from './settings';

/** The remote record has no `uiDetails`: it has the fields of that record at its own top level. */
type RemoteLiteConfig = Partial<Record<keyof UPILiteConfig | keyof UPILiteUiDetails, unknown>>;

export function fetchUPILiteConfig(): UPILiteConfig {
  const remote = parseOr<unknown>(settingValue('upi_lite_configs')?.asString(), undefined);
  if (typeof remote !== 'object' || remote === null || Array.isArray(remote)) {
    return DEFAULT_UPI_LITE_CONFIG;
  }
  return mergeLiteConfig(remote, settingValue('upi_lite_enabled')?.asBoolean());
}

function mergeLiteConfig(remote: RemoteLiteConfig, isFeatureEnabled?: boolean): UPILiteConfig {
  const defaults = DEFAULT_UPI_LITE_CONFIG;
  const uiDetails = overlay(defaults.uiDetails, remote);
  const isLite = remote.liteVersion === UPILiteVersion.UPI_LITE;
  return {
    ...overlay(defaults, remote),
    isFeatureEnabled: isFeatureEnabled ?? defaults.isFeatureEnabled,
    editFormErrors: defaults.editFormErrors,
    uiDetails: {
      ...uiDetails,
      displayLabel: isLite ? uiDetails.upiLiteDisplayLabel : uiDetails.plusDisplayLabel,
      logoUrl: isLite ? uiDetails.upiLiteLogoUrl : uiDetails.plusLogoUrl,
    },
  };
}

/** Replaces the defaults that have a value in the remote record. Null counts as missing. */
function overlay<T extends object>(defaults: T, remote: Partial<Record<keyof T, unknown>>): T {
  const keys = Object.keys(defaults) as (keyof T)[];
  return Object.fromEntries(keys.map((key) => [key, remote[key] ?? defaults[key]])) as T;
}
