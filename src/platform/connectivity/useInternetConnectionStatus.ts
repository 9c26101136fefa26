/*
 * Selects one flag from the Redux store, so a change of it re-renders the calling component.
 */
import { useSelector } from 'react-redux';
import type { DeviceInfo } from '@/platform/device/DeviceInfoSlice';

/** Whether the phone is online. */
export function useInternetConnectionStatus(): boolean {
  return useSelector((state: { Device: DeviceInfo }) => state.Device.activeInternetConnection);
}
