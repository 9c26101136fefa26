import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { sameText } from '@/platform/text/sameText';
import { userSignedOut } from '@/session/userSignedOut';

export const UserIntent = sameText('UPI', 'CARD', 'DEPOSIT');
export type UserIntent = keyof typeof UserIntent;

export interface HomeIntentState {
  /**
   * What the user came for last, a `UserIntent` as far as the app knows them all. The home camera
   * opens by itself only for UPI.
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
