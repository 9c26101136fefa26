import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { userSignedOut } from '@/session/session';

export interface LastUsedBankDetails {
  allowCcPayment: boolean;
  bankUniqueId: string;
}

/** The account that paid last, kept apart for payments that a credit card could have made. */
export interface ChooseToPayState {
  allowedCC?: LastUsedBankDetails;
  notAllowedCC?: LastUsedBankDetails;
}

const initialState: ChooseToPayState = {};

export const ChooseToPaySlice = createSlice({
  name: 'ChooseToPay',
  initialState,
  reducers: {
    updateLastUsedBankDetails: (state, { payload }: PayloadAction<LastUsedBankDetails>) => {
      state[payload.allowCcPayment ? 'allowedCC' : 'notAllowedCC'] = payload;
    },
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { updateLastUsedBankDetails } = ChooseToPaySlice.actions;

export const lastPaymentConfig = ({ ChooseToPay }: { ChooseToPay: ChooseToPayState }) =>
  ChooseToPay;
