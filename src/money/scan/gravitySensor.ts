import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { GRAVITY_SENSOR_EVENT, type GravitySensorEvent } from '@/native/contracts/scanner';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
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

/** Whether this phone opens a page's camera when it is raised. */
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
  /** Makes and models, as the phone itself tells them. */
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

/** Hears the phone being raised and laid down, while the page is in front of an unlocked user. */
export function useGravitySensor(
  isWanted: boolean,
  onEvent: (event: GravitySensorEvent) => void,
): void {
  const isFocused = useIsFocused();
  const isUnlocked = useAuthenticationState() === 'AUTHENTICATED';
  const { isAppFocused } = useAppState();
  const isListening = isAndroid && isWanted && isFocused && isAppFocused && isUnlocked;
  const hear = useEffectEvent(onEvent);

  useEffect(() => {
    if (!isListening) {
      return undefined;
    }
    const stop = onNativeEvent<GravitySensorEvent>(
      'GravitySensorModule',
      GRAVITY_SENSOR_EVENT,
      (event) => hear(event),
    );
    unawaited(() => GravitySensorManager.init(fetchGravitySensorConfig()));
    unawaited(() => GravitySensorManager.registerUpdateListener());
    return () => {
      unawaited(() => GravitySensorManager.unregisterUpdateListener());
      stop();
    };
  }, [isListening]);
}

/** Each host reports the events that it acts on. */
export function reportSensorEvent(event: GravitySensorEvent): void {
  const name = CLIENT_EVENT_TYPE.GRAVITY_SENSOR_EVENT;
  EventManager.triggerGenericClientEvent({ eventType: name, eventName: name, params: event }, [
    'Relic',
  ]);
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
  /** A page that opens begins to listen before the one below it stops: the last one out stops. */
  async unregisterUpdateListener(): Promise<void> {
    if (isAndroid) {
      listeners -= 1;
      await (listeners === 0 && sensor.stopUpdates());
    }
  },
};
