import { useSelector } from 'react-redux';

import { selectDevice } from '@/platform/device/DeviceInfoSlice';

/** Whether the phone is online. */
export function useInternetConnectionStatus(): boolean {
  return useSelector(
    (state: Parameters<typeof selectDevice>[0]) => selectDevice(state).activeInternetConnection,
  );
}
