import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { GRAVITY_SENSOR_EVENT, type GravitySensorEvent } from '@/native/contracts/scanner';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { reportEvent } from '@/platform/analytics/EventManager';
import { unawaited } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import type { GravitySensorConfig } from '@/platform/remoteConfig/defaults/scanSettings';
import {
  fetchGravitySensorConfig,
  fetchGravitySensorDeviceAllowList,
  fetchGravitySensorDeviceBlockList,
} from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { isAndroid } from '@/platform/system/platform';
import { useAppState } from '@/platform/system/useAppState';
import { useAuthenticationState } from '@/session/AuthSlice';

/** Whether the camera of a scanner page should open when this phone is raised. */
export function useSensorAllowed(): boolean {
  const isEnabled = useSetting(() => isAndroid && fetchGravitySensorConfig().isEnabled);
  const [isAllowed, setIsAllowed] = useState(false);

  useEffect(() => {
    if (!isEnabled) {
      return undefined;
    }
    let isWanted = true;
    unawaited(async () => {
      const device = await DeviceInfoManager.fetchMakeAndModel();
      if (isWanted) {
        setIsAllowed(
          checkGravitySensorState(device, {
            config: fetchGravitySensorConfig(),
            allowList: fetchGravitySensorDeviceAllowList(),
            blockList: fetchGravitySensorDeviceBlockList(),
          }),
        );
      }
    });
    return () => {
      isWanted = false;
      setIsAllowed(false);
    };
  }, [isEnabled]);

  return isAllowed;
}

interface SensorSettings {
  config: Pick<GravitySensorConfig, 'isEnabled' | 'shouldCheckAllowList'>;
  /** Make and model of each phone, as `DeviceInfoManager` returns them. */
  allowList: readonly string[];
  blockList: readonly string[];
}

export function checkGravitySensorState(
  device: string,
  { config, allowList, blockList }: SensorSettings,
): boolean {
  const isListed = !config.shouldCheckAllowList || allowList.includes(device);
  return isAndroid && config.isEnabled && isListed && !blockList.includes(device);
}

/**
 * Calls `onEvent` when the phone is raised or laid down, while the page is in front and the user
 * has unlocked the app.
 */
export function useGravitySensor(
  isWanted: boolean,
  onEvent: (event: GravitySensorEvent) => void,
): void {
  const isFocused = useIsFocused();
  const isUnlocked = useAuthenticationState() === 'AUTHENTICATED';
  const { isAppFocused } = useAppState();
  const isListening = isAndroid && isWanted && isFocused && isAppFocused && isUnlocked;
  const handleEvent = useEffectEvent(onEvent);

  useEffect(() => {
    if (!isListening) {
      return undefined;
    }
    const stop = onNativeEvent<GravitySensorEvent>(
      'GravitySensorModule',
      GRAVITY_SENSOR_EVENT,
      (event) => handleEvent(event),
    );
    unawaited(() => GravitySensorManager.init(fetchGravitySensorConfig()));
    unawaited(() => GravitySensorManager.registerUpdateListener());
    return () => {
      unawaited(() => GravitySensorManager.unregisterUpdateListener());
      stop();
    };
  }, [isListening]);
}

/** Pages call this for the sensor events that they act on, not for those that they ignore. */
export function reportSensorEvent(event: GravitySensorEvent): void {
  reportEvent('GRAVITY_SENSOR_EVENT', 'GRAVITY_SENSOR_EVENT', ['Relic'], event);
}

const sensor = nativeModule('GravitySensorModule');
let listeners = 0;

export const GravitySensorManager = {
  async init(config: GravitySensorConfig): Promise<void> {
    if (isAndroid) {
      await sensor.initialise(
        config.xAxisThreshold,
        config.yAxisThreshold,
        config.subsequentYAxisThreshold,
        config.zAxisThreshold,
        config.minimumUpdateDifference,
        config.subsequentDelta,
        config.throttleInMillis,
      );
    }
  },
  async registerUpdateListener(): Promise<void> {
    if (isAndroid) {
      listeners += 1;
      await sensor.startUpdates();
    }
  },
  /**
   * A page that opens starts to listen before the page below it stops. The sensor must only stop
   * when nobody listens any more.
   */
  async unregisterUpdateListener(): Promise<void> {
    if (isAndroid) {
      listeners -= 1;
      await (listeners === 0 && sensor.stopUpdates());
    }
  },
};
