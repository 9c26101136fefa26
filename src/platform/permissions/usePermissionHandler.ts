import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { APP_STATE_EVENT, type AppStateName } from '@/native/contracts/appState';
import type { PermissionResult } from '@/native/contracts/permissions';
import { onNativeEvent } from '@/native/nativeModule';
import {
  getPermissionMapping,
  PermissionsUtil,
  type DevicePermissionType,
} from './PermissionsUtil';

/** Lets the phone finish showing the app before a system dialog covers it. */
const RETURN_DELAY = 200;

const { checkPermissionStatus, requestMultiplePermissions } = PermissionsUtil();

/**
 * One permission of one screen: checked when the screen opens and, while it is missing, whenever the
 * app comes back to the front; asked for when the screen wants, and again when the user comes back
 * from the system settings. A closed screen hears no answers.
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

  // The dialog may stay open for long: its answer meets the screen as it is by then.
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

  // People may grant it in the system settings without having been sent there.
  useEffect(
    () => (hasPermission ? undefined : onReturnToApp(() => setReturns((count) => count + 1))),
    [hasPermission],
  );

  const requestAgain = useEffectEvent(() => void request());
  useEffect(() => (isInSettings ? onReturnToApp(() => requestAgain()) : undefined), [isInSettings]);

  return {
    hasPermission,
    requestPermission: () => void request(),
    /** The same, for those who go on when the user has answered. */
    waitForPermission: request,
    /** Asks again when the user is back, unless the screen has lost its interest by then. */
    handleSettingsListener: (isInterested = true) => setIsInSettings(isInterested),
  };
}

/** Calls shortly after the app has come back to the front, until the returned function is called. */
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
