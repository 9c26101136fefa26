import { flagSetting, jsonSetting, numberSetting, recordSetting, textSetting } from './settings';

// Network, monitoring and analytics
export const fetchNetworkTimeoutConfig = recordSetting('network_timeout_config');
export const enableTraceRouting = flagSetting('enable_trace_routing');
export const fetchVurorovInitOptions = jsonSetting('vurorov_init_options');
export const fetchTxnDebugDataLogConfig = flagSetting('log_txn_debug_data');

// App shell, pages and data sync
export const fetchWebsiteBaseUrl = textSetting('kavora_website_base_url');
export const fetchBiometricReinitIntervalConfig = jsonSetting('biometric_reinit_interval');
export const fetchInAppUpdateConfig = recordSetting('in_app_update_config');
export const fetchInappConfig = jsonSetting('inapp_config');
export const fetchPreCacheEnabled = flagSetting('pre_cache_enabled');
export const fetchDataStoresToSync = jsonSetting('page_fetch_data_sync');
export const actionDataStoresToSync = jsonSetting('api_call_data_sync');
export const actionDataStoresToClear = jsonSetting('api_call_data_store_delete');
export const fetchTxnLedgerUpdateConfig = recordSetting('transaction_ledger_config');

// Scanning
export const fetchQRScannerBg = textSetting('qr_scanner_bg');
export const enableReportScan = flagSetting('enable_report_scan_problem');
export const reportScanInterval = numberSetting('report_scan_problem_interval');
export const fetchGravitySensorConfig = recordSetting('gravity_sensor_config');
export const fetchGravitySensorDeviceAllowList = jsonSetting('gravity_sensor_device_allow_list');
export const fetchGravitySensorDeviceBlockList = jsonSetting('gravity_sensor_device_block_list');
export const fetchMerchantVpaToTpapMapping = jsonSetting('merchant_vpa_to_tpap_mapping');

// Payments
export const fetchOptimizedPaymentEnabled = flagSetting('is_optimized_payment_flow_enabled');
export const fetchMaximumAmountAllowedConfig = jsonSetting('maximum_allowed_amount_mcc_config');
export const fetchMaximumAmountComplianceConfig = jsonSetting('max_allowed_amt_npci_compliance');
export const fetchEligibilityErrorMsg = jsonSetting('eligibility_error_msg');
export const fetchBankELigibilityByStatus = jsonSetting('bank_status_eligibility');
export const fetchAxisCashbackEligibilityConfig = jsonSetting('axis_unsecured_txn_cashback');
export const fetchUpswingCashbackEligibilityConfig = jsonSetting('upswing_secured_txn_cashback');
export const showReceiverBankDownBottomsheet = flagSetting('show_receiver_bank_down_bottomsheet');
export const fetchReceiverBankDownTitle = textSetting('receiver_bank_down_bottomsheet_title');
export const fetchReceiverBankDownDescription = textSetting(
  'receiver_bank_down_bottomsheet_description',
);
export const fetchDeviceBindingValidSIMConfig = flagSetting('device_binding_valid_sim_config');

// Contacts and suggestions
export const fetchContactSyncConfig = jsonSetting('contact_sync_config');
export const fetchContactSearchHighlightConfig = jsonSetting('contact_search_config');
export const fetchSuggestedContactsCountToDisplay = jsonSetting('suggested_contacts_count');
export const fetchSuggestedVpasCountToDisplay = jsonSetting('suggested_vpas_count');
export const fetchSelfPayData = jsonSetting('self_pay_data');
export const fetchGiftFriendNewTagEnabled = flagSetting('gift_a_friend_new_tag_enabled');
