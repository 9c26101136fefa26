import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { sameText } from '@/platform/text/sameText';
import { userSignedOut } from '@/session/session';

export const UserIntent = sameText('UPI', 'CARD', 'DEPOSIT');
export type UserIntent = keyof typeof UserIntent;

interface HomeIntentState {
  /**
   * The reason for the user's last visit: a `UserIntent`, or another text that only the server
   * knows. The camera on the home page opens by itself only for "UPI".
   */
  homeQRIntent: string;
}

const initialState: HomeIntentState = { homeQRIntent: UserIntent.UPI };

export const HomeIntentSlice = createSlice({
  name: 'HomeIntent',
  initialState,
  reducers: {
    setHomeQrIntentContext: (state, { payload }: PayloadAction<string>) => {
      state.homeQRIntent = payload;
    },
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { setHomeQrIntentContext } = HomeIntentSlice.actions;

export const selectHomeQRIntentState = ({ homeIntent }: { homeIntent: HomeIntentState }) =>
  homeIntent.homeQRIntent;

/** Requests what the user came for last, if the page is the home page. */
export function getIntentDataRequest(pageUri: string): DataSyncRequest<'KVUPI__USER_INTENT'>[] {
  return pageUri === '/homepage' ? [{ type: 'KVUPI__USER_INTENT', mandatory: true }] : [];
}
