/** Facts and events of the phone: device, SIM cards, network, biometrics. */
export interface DeviceModule {
  getUserAgent: () => Promise<string>;
  getDeviceId: () => Promise<string>;
  getAppVersionName: () => Promise<string>;
  getAppVersionNumber: () => Promise<number>;
  getMakeAndModel: () => Promise<string>;
  /** JSON text of a list of `NativeSimRecord`. */
  getSimSlotInfo: () => Promise<string>;
  isAirplaneModeOn: () => Promise<boolean>;
  /**
   * True only where the module also covers the app while it is locked: pages open at once beneath
   * that cover.
   */
  isRequiredBiometricAvailable: () => Promise<boolean>;
  hasHardwareButtons: () => Promise<boolean>;
  authenticateWithBiometric: () => Promise<BiometricAnswer>;
  /** Repeated starts are accepted; see `onAirplaneModeChange`. */
  startListeningForAirplaneModeChanges: () => Promise<void>;
  stopListeningForAirplaneModeChanges: () => Promise<void>;
  /** The state of the cards is told at once, then each change; see `SIM_CARD_EVENT`. */
  startListeningForSimCardChanges: () => Promise<void>;
  /** Android: calls back for each SMS that matches all patterns, any number of times. */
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
  /** Android: ends the app. */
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
  name: string;
  /** Empty where the phone doesn't know it. */
  number: string;
  simSlotIndex: number;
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
  biometricActionResult: string;
}

/** Events: whether the mode is on, and the state of a SIM card, such as "LOADED" or "ABSENT". */
export const AIRPLANE_MODE_EVENT = 'onAirplaneModeChange';
export const SIM_CARD_EVENT = 'onSimCardChange';
