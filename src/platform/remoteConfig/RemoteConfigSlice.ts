import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { RemoteValues } from './remoteValue';

interface RemoteConfigState {
  /** Empty until the first values are known, in every run of the app. */
  configStore: RemoteValues;
}

const initialState: RemoteConfigState = { configStore: {} };

export const RemoteConfigSlice = createSlice({
  name: 'RemoteConfig',
  initialState,
  reducers: {
    updateConfigStore: (_, { payload }: PayloadAction<RemoteValues>) => ({ configStore: payload }),
    deleteConfigStore: () => initialState,
  },
});

export const { updateConfigStore, deleteConfigStore } = RemoteConfigSlice.actions;
