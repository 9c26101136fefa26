/** Information and events about the phone, its SIM cards, its network and its biometrics. */
export interface DeviceModule {
  /**
   * For example "Payments/1.2.0 (Android 16; Google Pixel 9)". The backend looks for "iOS" in it.
   */
  getUserAgent: () => Promise<string>;
  /**
   * An id that stays the same while the app is installed and differs on each phone. It identifies
   * the UPI Lite wallet.
   */
  getDeviceId: () => Promise<string>;
  getAppVersionName: () => Promise<string>;
  getAppVersionNumber: () => Promise<number>;
  getMakeAndModel: () => Promise<string>;
  /**
   * Android: returns a JSON list with a `NativeSimRecord` for each active SIM card, in the order of
   * the slots. The app has asked for the permissions `READ_PHONE_STATE` and `READ_PHONE_NUMBERS`
   * before. Without them, the list is empty. The phone can't be bound without this list, and no
   * library provides it.
   */
  getSimSlotInfo: () => Promise<string>;
  isAirplaneModeOn: () => Promise<boolean>;
  /**
   * Returns true only if the module also covers the app until the user has passed a biometric
   * check. Pages already open below that cover. Otherwise, the app asks for its own PIN. No library
   * covers the app.
   */
  isRequiredBiometricAvailable: () => Promise<boolean>;
  hasHardwareButtons: () => Promise<boolean>;
  authenticateWithBiometric: () => Promise<BiometricAnswer>;
  /** Starts `AIRPLANE_MODE_EVENT`. This may be called repeatedly. */
  startListeningForAirplaneModeChanges: () => Promise<void>;
  stopListeningForAirplaneModeChanges: () => Promise<void>;
  /**
   * Android: raises `SIM_CARD_EVENT` with the current state, and then at each change. This may be
   * called repeatedly, and each call reports the current state again. The app never stops it.
   */
  startListeningForSimCardChanges: () => Promise<void>;
  /**
   * Android: calls `callback` with the first SMS that matches all patterns. It must only be called
   * once, because React Native ends the app at a second call. A new start replaces the one before.
   */
  startListeningForSMSReceived: (
    patterns: SmsPatterns,
    callback: (sms: ReceivedOtp) => void,
  ) => Promise<void>;
  /** The app may also call this if nothing was started. */
  stopListeningForSMSReceived: () => Promise<void>;
  getRawDeviceId: () => Promise<string>;
  getManufacturer: () => Promise<string>;
  getModel: () => Promise<string>;
  getOsName: () => Promise<string>;
  getOsVersion: () => Promise<string>;
  isSDCardInstalled: () => Promise<boolean>;
  getIMEI: () => Promise<string>;
  isTablet: () => Promise<boolean>;
  getMacAddress: () => Promise<string>;
  getSSID: () => Promise<string>;
  hasScreenLock: () => Promise<boolean>;
  isNetworkAvailable: () => Promise<boolean>;
  /**
   * Returns when the system created, started and resumed the app's screen, in epoch milliseconds.
   */
  fetchActivityTimeStamps: () => Promise<ActivityTimeStamps>;
  /** Android: leaves the app, which may keep running in the background. */
  exitApp: () => Promise<void>;
  getAdInfo: () => Promise<{ advertisementId: string; doNotTrack: boolean }>;
  // Some builds lack the three calls below.
  getAndroidSDKVersion: () => Promise<number>;
  getOpenGlVersion: () => Promise<string>;
  isDeviceWithNotch: () => Promise<boolean>;
}

interface ActivityTimeStamps {
  onCreateTimeStamp?: number;
  onStartTimeStamp?: number;
  onResumeTimeStamp?: number;
}

export interface NativeSimRecord {
  /** The operator's name, as the phone shows it. */
  name: string;
  /** Empty if the SIM card doesn't tell its number. */
  number: string;
  /** 0 or 1. */
  simSlotIndex: number;
  /** The subscription id, which `SMSModule` needs to send from this SIM card. */
  ssid: number;
}

/** These are regular expressions. An empty one matches nothing. */
export interface SmsPatterns {
  otpRegex: string;
  senderIdRegex: string;
  smsRegex: string;
}

export interface ReceivedOtp {
  otp: string;
  senderId: string;
  /** The patterns that matched. */
  senderIdRegex: string;
  smsRegex: string;
}

interface BiometricAnswer {
  /** The time at which the prompt appeared, in epoch milliseconds as text. */
  invokeBiometricTimestamp: string;
  /** "AUTH_SUCCESS", "AUTH_FAILURE" or another result such as "AUTH_CANCELLED". */
  biometricActionResult: string;
}

/** Raised when airplane mode is turned on or off. The payload is true if it is on. */
export const AIRPLANE_MODE_EVENT = 'onAirplaneModeChange';
/**
 * Raised with Android's name for the new state of a SIM card: "LOADED", "READY", "IMSI",
 * "NOT_READY" or "ABSENT".
 */
export const SIM_CARD_EVENT = 'onSimCardChange';
