import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { APP_STATE_EVENT, type AppStateName } from '@/native/contracts/appState';
import type { PermissionResult } from '@/native/contracts/permissions';
import { onNativeEvent } from '@/native/nativeModule';
import {
  getPermissionMapping,
  PermissionsUtil,
  type DevicePermissionType,
} from './PermissionsUtil';

/** Milliseconds in which the phone finishes showing the app, before a system dialog covers it. */
const RETURN_DELAY = 200;

const { checkPermissionStatus, requestMultiplePermissions } = PermissionsUtil();

/**
 * Handles one permission for one screen. It checks the permission when the screen opens and, while
 * the permission is missing, whenever the app comes back to the front. It asks the user only when
 * the screen calls `requestPermission`, and again when the user comes back from the system
 * settings. After the screen has closed, no callback is called.
 */
export function usePermissionHandler(
  type: DevicePermissionType,
  callbacks: Partial<Record<PermissionResult, () => void>>,
  beforeRequest?: () => void,
  afterCheck?: () => void,
  isLimitedGranted = false,
) {
  const [hasPermission, setHasPermission] = useState(false);
  const [isInSettings, setIsInSettings] = useState(false);
  const [returns, setReturns] = useState(0);
  const name = getPermissionMapping(type);
  const isGrant = (result: PermissionResult) =>
    result === 'granted' || (result === 'limited' && isLimitedGranted);

  // The dialog may stay open for a long time, so its answer goes to the callbacks of the latest
  // render.
  const settle = useRef<(result: PermissionResult) => void>(undefined);
  useLayoutEffect(() => {
    settle.current = (result) => {
      setHasPermission(isGrant(result));
      callbacks[result]?.();
    };
    return () => {
      settle.current = undefined;
    };
  });

  async function request(): Promise<void> {
    beforeRequest?.();
    setIsInSettings(false);
    const result = name && (await requestMultiplePermissions([name]))?.[name];
    if (result) {
      settle.current?.(result);
    }
  }

  const onChecked = useEffectEvent((result: PermissionResult) => {
    if (isGrant(result)) {
      setHasPermission(true);
    }
    afterCheck?.();
  });
  useEffect(() => {
    if (!name) {
      return undefined;
    }
    let isOpen = true;
    void checkPermissionStatus(type).then((result) => isOpen && onChecked(result));
    return () => {
      isOpen = false;
    };
  }, [type, name, returns]);

  // Users may grant the permission in the system settings without having been sent there.
  useEffect(
    () => (hasPermission ? undefined : onReturnToApp(() => setReturns((count) => count + 1))),
    [hasPermission],
  );

  const requestAgain = useEffectEvent(() => void request());
  useEffect(() => (isInSettings ? onReturnToApp(() => requestAgain()) : undefined), [isInSettings]);

  return {
    hasPermission,
    requestPermission: () => void request(),
    /** Does the same as `requestPermission`, and resolves when the user has answered. */
    waitForPermission: request,
    /**
     * To be called when the screen sends the user to the system settings: the user is asked again
     * after coming back. Call it with `false` if the screen no longer wants that.
     */
    handleSettingsListener: (isInterested = true) => setIsInSettings(isInterested),
  };
}

/**
 * Calls the listener shortly after the app has come back to the front, each time until the returned
 * function is called.
 */
export function onReturnToApp(listener: () => void): () => void {
  let isCurrentState = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stop = onNativeEvent<AppStateName>('AppStateMonitor', APP_STATE_EVENT, (state) => {
    if (!isCurrentState && state === 'active') {
      clearTimeout(timer);
      timer = setTimeout(listener, RETURN_DELAY);
    }
    isCurrentState = false;
  });
  return () => {
    stop();
    clearTimeout(timer);
  };
}
