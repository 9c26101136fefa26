import {
  getAndroidId,
  getIosIdForVendorAsync,
  nativeApplicationVersion,
  nativeBuildVersion,
} from 'expo-application';
import { DeviceType, deviceType, manufacturer, modelName, osVersion } from 'expo-device';
import {
  authenticateAsync,
  getEnrolledLevelAsync,
  SecurityLevel,
  type LocalAuthenticationResult,
} from 'expo-local-authentication';
import { getNetworkStateAsync, isAirplaneModeEnabledAsync } from 'expo-network';
import { BackHandler, Platform } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { AIRPLANE_MODE_EVENT, type DeviceModule } from '../contracts/device';
import { UnknownToLibrary } from '../UnknownToLibrary';

const isAndroid = Platform.OS === 'android';
const osName = isAndroid ? 'Android' : 'iOS';

const onEveryPhone = {
  getUserAgent: async () =>
    `Payments/${nativeApplicationVersion} (${osName} ${osVersion}; ${makeAndModel()})`,
  getDeviceId,
  getRawDeviceId: getDeviceId,
  getAppVersionName: async () => requireFact(nativeApplicationVersion),
  // An iPhone's build number may have several parts, such as "12.0.1".
  getAppVersionNumber: async () => Number.parseInt(requireFact(nativeBuildVersion), 10),
  getMakeAndModel: async () => makeAndModel(),
  getManufacturer: async () => requireFact(manufacturer),
  getModel: async () => requireFact(modelName),
  getOsName: async () => osName,
  getOsVersion: async () => requireFact(osVersion),
  isTablet: async () => deviceType === DeviceType.TABLET,
  isNetworkAvailable: async () => (await getNetworkStateAsync()).isConnected === true,
  hasScreenLock: async () => (await getEnrolledLevelAsync()) !== SecurityLevel.NONE,
  async authenticateWithBiometric() {
    // The library doesn't tell when the prompt appears, but that happens at once.
    const invokeBiometricTimestamp = String(now());
    const answer = await authenticateAsync({
      promptMessage: 'Unlock Payments',
      // A photo of the user may pass weaker checks, and other people may know the phone's code.
      biometricsSecurityLevel: 'strong',
      disableDeviceFallback: true,
      fallbackLabel: '',
    });
    return { invokeBiometricTimestamp, biometricActionResult: resultOf(answer) };
  },
} satisfies Partial<DeviceModule>;

const onAndroid = {
  getAndroidSDKVersion: async () => Number(Platform.Version),
  // Without hardware buttons, the system's navigation bar or gestures take space at the bottom of
  // the window.
  hasHardwareButtons: async () => initialWindowMetrics?.insets.bottom === 0,
  exitApp: async () => BackHandler.exitApp(),
  isAirplaneModeOn: () => isAirplaneModeEnabledAsync(),
  // `listenToDevice` starts and stops the events with each listener.
  startListeningForAirplaneModeChanges: async () => undefined,
  stopListeningForAirplaneModeChanges: async () => undefined,
} satisfies Partial<DeviceModule>;

/**
 * The calls that libraries can answer. Others, such as those for SIM cards and SMS, need the app's
 * own native code.
 */
export const deviceModule: Partial<DeviceModule> = {
  ...onEveryPhone,
  ...(isAndroid && onAndroid),
};

async function getDeviceId(): Promise<string> {
  // After a restart, an iPhone has no id until the user has unlocked it.
  return requireFact(isAndroid ? getAndroidId() : await getIosIdForVendorAsync());
}

function makeAndModel(): string {
  return [manufacturer, modelName].filter(Boolean).join(' ');
}

function requireFact(fact: string | null): string {
  if (typeof fact !== 'string' || fact === '') {
    throw new UnknownToLibrary('The phone has no answer');
  }
  return fact;
}

function resultOf(answer: LocalAuthenticationResult): string {
  if (answer.success) {
    return 'AUTH_SUCCESS';
  }
  return answer.error.endsWith('_cancel') ? 'AUTH_CANCELLED' : 'AUTH_FAILURE';
}

/** Milliseconds. */
const POLLING_INTERVAL = 1_000;

/** No library raises the event for SIM cards. On iOS, no library raises any of these events. */
export function listenToDevice(
  event: string,
  listener: (payload: unknown) => void,
): (() => void) | undefined {
  return isAndroid && event === AIRPLANE_MODE_EVENT ? watchAirplaneMode(listener) : undefined;
}

/**
 * Polls the state of airplane mode. The library only raises events for the active network, which
 * may be Wi-Fi and stay the same in airplane mode.
 */
function watchAirplaneMode(listener: (isOn: boolean) => void): () => void {
  let isWatched = true;
  let wasOn: boolean | undefined;
  const look = async () => {
    const isOn = await isAirplaneModeEnabledAsync();
    const hasChanged = wasOn !== undefined && isOn !== wasOn;
    wasOn = isOn;
    if (hasChanged && isWatched) {
      listener(isOn);
    }
  };
  unawaited(look);
  const looking = setInterval(() => unawaited(look), POLLING_INTERVAL);
  return () => {
    isWatched = false;
    clearInterval(looking);
  };
}
