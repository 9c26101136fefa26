import {
  AIRPLANE_MODE_EVENT,
  SIM_CARD_EVENT,
  type NativeSimRecord,
  type ReceivedOtp,
  type SmsPatterns,
} from '@/native/contracts/device';
import { systemName } from '@/native/systemName';
import { now } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { button, create, group, openOverlay, promptForBiometrics } from '../overlays';
import { isInPage } from '../phoneMemory';
import { surroundings } from '../surroundings';
import { connectivity, connectivityRecord } from './connectivity';

const isIOS = systemName === 'ios';
const osName = isIOS ? 'iOS' : 'Android';
const osVersion = isIOS ? '19.1' : '16';
const startedAt = now();

interface Run {
  airplaneModeListeners: number;
  isListeningForSims: boolean;
  smsListener: { patterns: SmsPatterns; callback: (sms: ReceivedOtp) => void } | null;
  /** The last SMS that the phone has received. Setting this simulates a new one. */
  sms: Sms | null;
}

interface Sms {
  senderId: string;
  text: string;
}

export const deviceModule = defineModule('DeviceModule', {
  kept: {
    // Like many real ones, these SIM cards don't know their numbers.
    sims: [
      { name: 'Airtel', number: '', simSlotIndex: 0, ssid: 1 },
      { name: 'Jio 4G', number: '', simSlotIndex: 1, ssid: 2 },
    ] as NativeSimRecord[],
    deviceId: 'simulated-phone-1',
    hasBiometrics: true,
    hasHardwareButtons: false,
    biometricResult: 'AUTH_SUCCESS',
  },
  run: {
    airplaneModeListeners: 0,
    isListeningForSims: false,
    smsListener: null,
    sms: null,
  } as Run,
  calls: (module) => ({
    getUserAgent: async () => `Payments/0.0.1 (${osName} ${osVersion}; Simulated Phone)`,
    getDeviceId: async () => module.state.deviceId,
    getRawDeviceId: async () => module.state.deviceId,
    getAppVersionName: async () => '0.0.1',
    getAppVersionNumber: async () => 1,
    getMakeAndModel: async () => 'Simulated Phone',
    getManufacturer: async () => 'Simulated',
    getModel: async () => 'Phone',
    getOsName: async () => osName,
    getOsVersion: async () => osVersion,
    getAndroidSDKVersion: async () => 36,
    getOpenGlVersion: async () => '3.2',
    getIMEI: async () => '',
    getMacAddress: async () => '02:00:00:00:00:00',
    getSSID: async () =>
      connectivityRecord(connectivity.state).type === 'wifi' ? 'Simulated Wi-Fi' : '',
    fetchActivityTimeStamps: async () => {
      const createdAt = isInPage ? Math.round(performance.timeOrigin) : startedAt;
      return {
        onCreateTimeStamp: createdAt,
        onStartTimeStamp: createdAt,
        onResumeTimeStamp: createdAt,
      };
    },
    exitApp: async () => {
      if (isInPage) {
        showClosedApp();
      }
    },
    getAdInfo: async () => ({ advertisementId: 'simulated-advertisement-id', doNotTrack: false }),
    isTablet: async () => false,
    isSDCardInstalled: async () => false,
    isDeviceWithNotch: async () => isIOS,
    hasHardwareButtons: async () => module.state.hasHardwareButtons,
    hasScreenLock: async () => true,
    isNetworkAvailable: async () => connectivityRecord(connectivity.state).isConnected === true,
    getSimSlotInfo: async () => JSON.stringify(module.state.sims),
    startListeningForSimCardChanges: async () => {
      module.change({ isListeningForSims: true });
      module.raise(SIM_CARD_EVENT, module.state.sims.length > 0 ? 'LOADED' : 'ABSENT');
    },
    startListeningForSMSReceived: async (patterns, callback) =>
      module.change({ smsListener: { patterns, callback } }),
    stopListeningForSMSReceived: async () => module.change({ smsListener: null }),
    // On a real phone, nothing would cover the app until the check has passed.
    isRequiredBiometricAvailable: async () =>
      surroundings !== 'phone' && module.state.hasBiometrics,
    authenticateWithBiometric: async () => ({
      invokeBiometricTimestamp: String(now()),
      biometricActionResult: await promptForBiometrics(module.state.biometricResult),
    }),
    isAirplaneModeOn: async () => connectivity.state.isAirplaneModeOn,
    startListeningForAirplaneModeChanges: async () =>
      module.change({ airplaneModeListeners: module.state.airplaneModeListeners + 1 }),
    stopListeningForAirplaneModeChanges: async () =>
      module.change({ airplaneModeListeners: Math.max(0, module.state.airplaneModeListeners - 1) }),
  }),
});

connectivity.whenChanged(({ state, before }) => {
  const hasChanged = state.isAirplaneModeOn !== before.isAirplaneModeOn;
  if (hasChanged && deviceModule.state.airplaneModeListeners > 0) {
    deviceModule.raise(AIRPLANE_MODE_EVENT, state.isAirplaneModeOn);
  }
});

deviceModule.whenChanged(({ state, before }) => {
  if (state.sims !== before.sims && state.isListeningForSims) {
    const hasLost = state.sims.length < before.sims.length;
    deviceModule.raise(SIM_CARD_EVENT, hasLost ? 'ABSENT' : 'LOADED');
  }
});

deviceModule.whenChanged(({ state: { sms, smsListener }, before }) => {
  const otp = sms && sms !== before.sms && smsListener && readOtp(sms, smsListener.patterns);
  if (otp) {
    smsListener.callback(otp);
  }
});

function showClosedApp(): void {
  const text = create('h1', { textContent: 'The app is closed' });
  const start = button('Open the app', () => location.reload(), 'main');
  openOverlay('Closed app', group('', text, start));
}

/**
 * Returns the code in an SMS if all patterns match. An empty pattern matches nothing, because it
 * would otherwise accept SMS from anybody.
 */
function readOtp(sms: Sms, patterns: SmsPatterns): ReceivedOtp | undefined {
  const { otpRegex, senderIdRegex, smsRegex } = patterns;
  const find = (pattern: string, text: string) => (pattern ? new RegExp(pattern).exec(text) : null);
  const otp = find(otpRegex, sms.text);
  return otp && find(senderIdRegex, sms.senderId) && find(smsRegex, sms.text)
    ? { otp: otp[1] ?? otp[0], senderId: sms.senderId, senderIdRegex, smsRegex }
    : undefined;
}
