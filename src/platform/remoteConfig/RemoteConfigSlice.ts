import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** The value of one remote setting. Its getter knows which type the setting has. */
export interface RemoteValue {
  asString: () => string;
  asBoolean: () => boolean;
  asNumber: () => number;
  /** Makes `JSON.stringify` write the setting as its text. */
  toJSON: () => string;
}

/** Remote settings by key. */
export type RemoteValues = Readonly<Partial<Record<string, RemoteValue>>>;

const trueTexts = new Set(['1', 'true', 't', 'yes', 'y', 'on']);

/** Converts a text by the same rules as the remote configuration service. */
export function remoteValue(text: string): RemoteValue {
  return {
    asString: () => text,
    asBoolean: () => trueTexts.has(text.toLowerCase()),
    asNumber: () => Number(text) || 0,
    toJSON: () => text,
  };
}

interface RemoteConfigState {
  /** Empty after each start of the app, until the first values are known. */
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
