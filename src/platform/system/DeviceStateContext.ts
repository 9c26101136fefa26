import { createContext, useContext } from 'react';

/** The window's size in points. */
export interface DeviceState {
  width: number;
  height: number;
}

export const DeviceStateContext = createContext<DeviceState | undefined>(undefined);

/** Follows rotations and resizes, unlike the sizes of `scaling`. */
export function useDeviceContext(): DeviceState | undefined {
  return useContext(DeviceStateContext);
}
