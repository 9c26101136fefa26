import { createSlice } from '@reduxjs/toolkit';

import { sameText } from '@/platform/text/sameText';

export const UserIntent = sameText('UPI', 'CARD', 'DEPOSIT');
export type UserIntent = keyof typeof UserIntent;

export interface HomeIntentState {
  /** What the user came for last; the home camera opens by itself only for UPI. */
  homeQRIntent: UserIntent;
}

const initialState: HomeIntentState = { homeQRIntent: UserIntent.UPI };

export const HomeIntentSlice = createSlice({ name: 'HomeIntent', initialState, reducers: {} });
