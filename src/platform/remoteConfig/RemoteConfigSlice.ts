import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** One remote setting; its reader knows which way to read it. */
export interface RemoteValue {
  asString: () => string;
  asBoolean: () => boolean;
  asNumber: () => number;
  /** Written as JSON, a setting is its text. */
  toJSON: () => string;
}

/** Remote settings by key. */
export type RemoteValues = Readonly<Partial<Record<string, RemoteValue>>>;

const textsOfTrue = new Set(['1', 'true', 't', 'yes', 'y', 'on']);

/** Reads texts as the remote configuration service itself does. */
export function remoteValue(text: string): RemoteValue {
  return {
    asString: () => text,
    asBoolean: () => textsOfTrue.has(text.toLowerCase()),
    asNumber: () => Number(text) || 0,
    toJSON: () => text,
  };
}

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
