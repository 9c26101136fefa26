import { createAsyncThunk, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { DeviceInfoManager } from './DeviceInfoManager';
import type { SimCardData } from './simCards';

interface DeviceInfo {
  /** The user agent. While it is missing, code that needs it has to ask `DeviceInfoManager`. */
  riloUA: string | undefined;
  /** Whether the phone is online; true until the first connectivity record. */
  activeInternetConnection: boolean;
  simCardData: SimCardData | undefined;
  /**
   * True once the app knows where this launch leads. Until then, reported links are ignored,
   * because the launch reads its own link.
   */
  isAppOpened: boolean | undefined;
  /** Whether the phone offers biometrics. `undefined` until it has answered in this launch. */
  hasBiometrics: boolean | undefined;
  deviceId: string | undefined;
  /** Mixed into the key of the payload cipher. */
  dexcRandomizer: string | undefined;
}

const initialState: DeviceInfo = {
  riloUA: undefined,
  activeInternetConnection: true,
  simCardData: undefined,
  isAppOpened: undefined,
  hasBiometrics: undefined,
  deviceId: undefined,
  dexcRandomizer: undefined,
};

/** Fetches the user agent, once per launch. */
export const fetchDeviceInfo = createAsyncThunk('Device/fetchDeviceInfo', async () => {
  reportEvent('APP_LAUNCH_EVENT', EVENT_TYPE.DEVICE_INFO, ['Relic'], {
    msg: 'RiloUA fetch started',
  });
  return { riloUA: await DeviceInfoManager.fetchUserAgent() };
});

export const DeviceInfoSlice = createSlice({
  name: 'Device',
  initialState,
  reducers: {
    setDeviceInfo: (state, { payload }: PayloadAction<{ riloUA: string }>) => {
      state.riloUA = payload.riloUA;
    },
    updateInternetConnection: (state, { payload }: PayloadAction<boolean>) => {
      state.activeInternetConnection = payload;
    },
    updateDeviceId: (state, { payload }: PayloadAction<string>) => {
      state.deviceId = payload;
    },
    updateSimSlotInfo: (state, { payload }: PayloadAction<SimCardData>) => {
      state.simCardData = payload;
    },
    updateAppOpenedFlag: (state, { payload }: PayloadAction<boolean>) => {
      state.isAppOpened = payload;
    },
    updateBiometrics: (state, { payload }: PayloadAction<boolean>) => {
      state.hasBiometrics = payload;
    },
    setDexcRandomizer: (state, { payload }: PayloadAction<string>) => {
      state.dexcRandomizer = payload;
    },
  },
  extraReducers: (builder) => {
    builder.addCase(fetchDeviceInfo.fulfilled, (state, { payload }) => {
      state.riloUA = payload.riloUA;
    });
  },
});

export const {
  setDeviceInfo,
  updateInternetConnection,
  updateDeviceId,
  updateSimSlotInfo,
  updateAppOpenedFlag,
  updateBiometrics,
  setDexcRandomizer,
} = DeviceInfoSlice.actions;

export const selectDevice = (state: { Device: DeviceInfo }) => state.Device;

/** Whether the phone is online. */
export function useInternetConnectionStatus(): boolean {
  return useSelector((state: { Device: DeviceInfo }) => state.Device.activeInternetConnection);
}

/** Whether the app knows where this launch leads. */
export const useAppOpened = (): boolean =>
  useSelector((state: { Device: DeviceInfo }) => state.Device.isAppOpened === true);

export const useBiometrics = (): boolean =>
  useSelector((state: { Device: DeviceInfo }) => state.Device.hasBiometrics === true);
