/** Biometric re-authentication interval in ms. */
export const BIOMETRIC_REINIT_INTERVAL = 900_000;

/** Delay in ms of the scanner's report-a-problem option. */
export const REPORT_SCAN_INTERVAL = 10_000;

/** Whether the page table is loaded into the memory cache at launch. */
export const DefaultPreCacheConfig = true;

/** Debug reporting of the payment credential step. */
export const LogTxnDebugData = true;

/** Whether intent payments open the newer amount page. */
export const OPTIMIZED_PAYMENT_FLOW_DEFAULT_VALUE = true;

/** The "New" tag over the navigation bar's referral button. */
export const GIFT_A_FRIEND_NEW_TAG_ENABLED = true;

/** Whether the chosen SIM's number is compared with the user's before the binding SMS. */
export const DEFAULT_DEVICE_BINDING_VALID_SIM_CONFIG = false;

/** The warning before a payment to a bank that is down. */
export const DEFAULT_SHOW_RECEIVER_BANK_DOWN_BOTTOMSHEET = true;
export const DEFAULT_RECEIVER_BANK_DOWN_TITLE = "Receiver's bank is facing issues";
export const DEFAULT_RECEIVER_BANK_DOWN_DESCRIPTION =
  "Receiver's bank is currently facing technical issues and your money might get stuck. This would happen across all UPI apps. Do you still want to continue?";
