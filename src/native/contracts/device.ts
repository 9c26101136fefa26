/** Facts and events of the phone: device, SIM cards, network, biometrics. */
export interface DeviceModule {
  /** Such as "Payments/1.2.0 (Android 16; Google Pixel 9)"; the backend looks for "iOS" in it. */
  getUserAgent: () => Promise<string>;
  /** The same as long as the app is installed, and another on each phone. Names the UPI Lite wallet. */
  getDeviceId: () => Promise<string>;
  getAppVersionName: () => Promise<string>;
  getAppVersionNumber: () => Promise<number>;
  getMakeAndModel: () => Promise<string>;
  /**
   * Android: JSON text of a list of `NativeSimRecord`, one for each active SIM card, by their slots. The
   * app has asked for the permissions `READ_PHONE_STATE` and `READ_PHONE_NUMBERS`; without them the list
   * is empty. Nobody can bind the phone without this list. No library gives it.
   */
  getSimSlotInfo: () => Promise<string>;
  isAirplaneModeOn: () => Promise<boolean>;
  /**
   * True only where the module also covers the app until the user has passed a biometric check: pages
   * open at once beneath that cover. Otherwise the app asks for its own PIN. No library covers it.
   */
  isRequiredBiometricAvailable: () => Promise<boolean>;
  hasHardwareButtons: () => Promise<boolean>;
  authenticateWithBiometric: () => Promise<BiometricAnswer>;
  /** Repeated starts are accepted; see `onAirplaneModeChange`. */
  startListeningForAirplaneModeChanges: () => Promise<void>;
  stopListeningForAirplaneModeChanges: () => Promise<void>;
  /**
   * Android: the state of the cards is told at once, then each change; see `SIM_CARD_EVENT`. Repeated
   * starts are accepted, and each tells the state anew. Nobody stops it.
   */
  startListeningForSimCardChanges: () => Promise<void>;
  /**
   * Android: calls back for the first SMS that matches all patterns. React Native ends the app when a
   * function is called a second time. A new start takes the place of the one before.
   */
  startListeningForSMSReceived: (
    patterns: SmsPatterns,
    callback: (sms: ReceivedOtp) => void,
  ) => Promise<void>;
  /** Also called where no listening was started. */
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
  /** When the system created, started and resumed the app's screen, in epoch milliseconds. */
  fetchActivityTimeStamps: () => Promise<ActivityTimeStamps>;
  /** Android: leaves the app, which may go on behind others. */
  exitApp: () => Promise<void>;
  getAdInfo: () => Promise<{ advertisementId: string; doNotTrack: boolean }>;
  /** The last three are missing in some builds. */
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
  /** The operator's, as the phone shows it. */
  name: string;
  /** The empty text where the SIM card doesn't tell it. */
  number: string;
  /** 0 or 1 */
  simSlotIndex: number;
  /** The subscription id, by which `SMSModule` sends from this SIM card. */
  ssid: number;
}

/** Regular expressions; an empty one matches nothing. */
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
  /** Text of the epoch milliseconds at which the prompt appeared. */
  invokeBiometricTimestamp: string;
  /** "AUTH_SUCCESS", "AUTH_FAILURE" or, for instance, "AUTH_CANCELLED". */
  biometricActionResult: string;
}

/**
 * Events: whether the mode is on, and the state of the SIM card that has changed, as Android names it:
 * "LOADED", "READY", "IMSI", "NOT_READY" or "ABSENT".
 */
export const AIRPLANE_MODE_EVENT = 'onAirplaneModeChange';
export const SIM_CARD_EVENT = 'onSimCardChange';
