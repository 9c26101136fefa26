import { parseOr, withDefaults } from '@/platform/json';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import * as defaults from './defaults';
import type { RemoteValue } from './RemoteConfigSlice';

const noDevices: readonly string[] = [];

/** The remote configuration service returns these defaults until it has remote values. */
const registeredSettings = {
  // Network, monitoring and analytics
  weakConnectionWidgetText: 'Weak network! Transactions might fail',
  weakConnectionCheckEnabled: false,
  isNetworkSlowCheckEnabled: false,
  connectionManagerConfig: defaults.DefaultConnectionManagerConfig,
  network_timeout_config: defaults.DefaultNetworkTimeoutConfig,
  new_endpoint_enabled: false,
  enable_trace_routing: false,
  new_relic_enabled: true,
  vurorov_init_options: defaults.VurorovInitOptions,
  log_txn_debug_data: defaults.LogTxnDebugData,
  // App shell, pages and data sync
  biometric_reinit_interval: defaults.BIOMETRIC_REINIT_INTERVAL,
  bottom_tab_config: defaults.DefaultBottomTabConfig,
  in_app_update_config: defaults.DefaultInAppUpdateConfig,
  in_app_notification_enabled: true,
  codepush_deployement_android_prod_key: '',
  codepush_deployement_android_stage_key: '',
  codepush_deployement_ios_prod_key: '',
  codepush_deployement_ios_stage_key: '',
  codepush_staging_users: [],
  codepush_enabled: true,
  codepush_sync_options: defaults.DefaultCodepushConfig,
  ml_kit_ios: false,
  pre_cache_enabled: defaults.DefaultPreCacheConfig,
  page_fetch_data_sync: defaults.PAGE_FETCH_DATA_SYNCS,
  api_call_data_sync: defaults.API_CALL_DATA_SYNCS,
  api_call_data_store_delete: defaults.API_CALL_DATA_STORE_DELETE,
  transaction_ledger_config: defaults.DefaultTxnLedgerConfig,
  // Scanning, payments and UPI Lite
  qr_scanner_bg: defaults.DEFAULT_QR_SCANNER_BG,
  enable_report_scan_problem: false,
  report_scan_problem_interval: defaults.REPORT_SCAN_INTERVAL,
  gravity_sensor_config: defaults.DefaultGravitySensorConfig,
  gravity_sensor_device_allow_list: noDevices,
  gravity_sensor_device_block_list: noDevices,
  is_optimized_payment_flow_enabled: defaults.OPTIMIZED_PAYMENT_FLOW_DEFAULT_VALUE,
  max_allowed_amt_npci_compliance: defaults.MAXIMUM_ALLOWED_AMOUNT_COMPLIANCE_CONFIG,
  eligibility_error_msg: defaults.EligibilityErrorMsg as defaults.EligibilityErrorMsg,
  eligibility_tag_error_msg: defaults.EligibilityTagErrorMsg,
  bank_status_eligibility: defaults.BankStatusEligibility,
  axis_unsecured_txn_cashback: defaults.DEFAULT_AXIS_CASHBACK_ELIGIBILITY_CONFIG,
  upswing_secured_txn_cashback: defaults.DEFAULT_UPSWING_CASHBACK_ELIGIBILITY_CONFIG,
  show_receiver_bank_down_bottomsheet: defaults.DEFAULT_SHOW_RECEIVER_BANK_DOWN_BOTTOMSHEET,
  receiver_bank_down_bottomsheet_title: defaults.DEFAULT_RECEIVER_BANK_DOWN_TITLE,
  receiver_bank_down_bottomsheet_description: defaults.DEFAULT_RECEIVER_BANK_DOWN_DESCRIPTION,
  device_binding_valid_sim_config: defaults.DEFAULT_DEVICE_BINDING_VALID_SIM_CONFIG,
  upi_lite_configs: defaults.DEFAULT_UPI_LITE_CONFIG,
  upi_lite_enabled: defaults.DEFAULT_UPI_LITE_CONFIG.isFeatureEnabled,
  // Contacts and suggestions
  contact_sync_config: defaults.DEFAULT_CONTACT_SYNC_CONFIG,
  contact_search_config: defaults.defaultContactSearchConfig,
  suggested_contacts_count: defaults.SUGGESTED_CONTACTS_COUNT,
  suggested_vpas_count: defaults.SUGGESTED_VPAS_COUNT,
  self_pay_data: defaults.SELF_PAY_DATA,
  gift_a_friend_new_tag_enabled: defaults.GIFT_A_FRIEND_NEW_TAG_ENABLED,
  gift_friend_valid_in_days: 0,
};

/** The built-in value of every setting, by its remote key. */
const settingDefaults = {
  ...registeredSettings,
  kavora_website_base_url: WEB_ORIGIN,
  whitelisted_urls_to_injected_data_mapping: defaults.DEFAULT_INJECTED_DATA_CONFIG,
  inapp_config: defaults.DefaultInappConfig,
  merchant_vpa_to_tpap_mapping: defaults.MERCHANT_VPA_TO_TPAP_MAPPING,
  maximum_allowed_amount_mcc_config: defaults.MAXIMUM_ALLOWED_AMOUNT_DEFAULT_CONFIG,
};

/** Remote keys that other code refers to by name. */
export const RemoteConfigKey = {
  NEW_RELIC_FEATURE: 'new_relic_enabled',
  PRE_CACHE_ENABLED: 'pre_cache_enabled',
  NEW_RELIC_ACTION_EVENTS: 'new_relic_action_events',
  SUGGESTED_VPAS_COUNT: 'suggested_vpas_count',
} as const;
export type RemoteConfigKey = (typeof RemoteConfigKey)[keyof typeof RemoteConfigKey];

type SettingDefaults = typeof settingDefaults;

/** The defaults as texts, since the service accepts nothing else. Other values become JSON. */
export const registeredDefaults: Readonly<Record<string, string>> = Object.fromEntries(
  Object.entries(registeredSettings).map(([key, value]) => [
    key,
    typeof value === 'string' ? value : JSON.stringify(value),
  ]),
);

type Key = keyof SettingDefaults;
type KeyOf<Value> = { [K in Key]: SettingDefaults[K] extends Value ? K : never }[Key];

/** The current value. `undefined` before the first load or if the service doesn't know the key. */
export function settingValue(key: Key): RemoteValue | undefined {
  return currentState()?.RemoteConfig.configStore[key];
}

// Each of the functions below creates a getter. The getter reads the current value at every call,
// and returns the built-in one if the current value is missing or can't be read.

export function jsonSetting<K extends Key>(key: K): () => SettingDefaults[K] {
  return () => parseOr(settingValue(key)?.asString(), settingDefaults[key]);
}

/** For a record: the fields that the remote value lacks keep their built-in values. */
export function recordSetting<K extends KeyOf<object>>(key: K): () => SettingDefaults[K] {
  return () =>
    withDefaults(parseOr(settingValue(key)?.asString(), undefined), settingDefaults[key]);
}

export function flagSetting(key: KeyOf<boolean>): () => boolean {
  return () => settingValue(key)?.asBoolean() ?? settingDefaults[key];
}

export function textSetting(key: KeyOf<string>): () => string {
  return () => settingValue(key)?.asString() ?? settingDefaults[key];
}

export function numberSetting(key: KeyOf<number>): () => number {
  return () => settingValue(key)?.asNumber() ?? settingDefaults[key];
}
