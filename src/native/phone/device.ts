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
  getAppVersionName: async () => told(nativeApplicationVersion),
  // An iPhone's build number may have several parts, such as "12.0.1".
  getAppVersionNumber: async () => Number.parseInt(told(nativeBuildVersion), 10),
  getMakeAndModel: async () => makeAndModel(),
  getManufacturer: async () => told(manufacturer),
  getModel: async () => told(modelName),
  getOsName: async () => osName,
  getOsVersion: async () => told(osVersion),
  isTablet: async () => deviceType === DeviceType.TABLET,
  isNetworkAvailable: async () => (await getNetworkStateAsync()).isConnected === true,
  hasScreenLock: async () => (await getEnrolledLevelAsync()) !== SecurityLevel.NONE,
  async authenticateWithBiometric() {
    // The prompt appears at once; the library doesn't tell when.
    const invokeBiometricTimestamp = String(now());
    const answer = await authenticateAsync({
      promptMessage: 'Unlock Payments',
      // A photo of the user passes the weaker checks, and others may know the code of the phone.
      biometricsSecurityLevel: 'strong',
      disableDeviceFallback: true,
      fallbackLabel: '',
    });
    return { invokeBiometricTimestamp, biometricActionResult: resultOf(answer) };
  },
} satisfies Partial<DeviceModule>;

const onAndroid = {
  getAndroidSDKVersion: async () => Number(Platform.Version),
  // The system's own bar or gestures take room at the lower edge of the window.
  hasHardwareButtons: async () => initialWindowMetrics?.insets.bottom === 0,
  exitApp: async () => BackHandler.exitApp(),
  isAirplaneModeOn: () => isAirplaneModeEnabledAsync(),
  // Watching begins and ends with each listener.
  startListeningForAirplaneModeChanges: async () => undefined,
  stopListeningForAirplaneModeChanges: async () => undefined,
} satisfies Partial<DeviceModule>;

/** What libraries know of the phone. SIM cards and SMS, among others, need the app's own native code. */
export const deviceModule: Partial<DeviceModule> = {
  ...onEveryPhone,
  ...(isAndroid && onAndroid),
};

async function getDeviceId(): Promise<string> {
  // An iPhone has none to tell after a restart, until its user has unlocked it.
  return told(isAndroid ? getAndroidId() : await getIosIdForVendorAsync());
}

function makeAndModel(): string {
  return [manufacturer, modelName].filter(Boolean).join(' ');
}

function told(fact: string | null): string {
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

const LOOK_EVERY = 1_000;

/** No library raises the events of the SIM cards, nor any on iPhones. */
export function listenToDevice(
  event: string,
  listener: (payload: unknown) => void,
): (() => void) | undefined {
  return isAndroid && event === AIRPLANE_MODE_EVENT ? watchAirplaneMode(listener) : undefined;
}

/**
 * The library raises events of the network in use alone, and Wi-Fi may go on in airplane mode. So the
 * phone is asked again and again.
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
  const looking = setInterval(() => unawaited(look), LOOK_EVERY);
  return () => {
    isWatched = false;
    clearInterval(looking);
  };
}
