import { createSlice } from '@reduxjs/toolkit';
import { userSignedOut } from '@/session/userSignedOut';

export interface LastUsedBankDetails {
  allowCcPayment: boolean;
  bankUniqueId: string;
}

/** The account of the last payment, apart for payees that take credit cards and those that don't. */
export interface ChooseToPayState {
  allowedCC?: LastUsedBankDetails;
  notAllowedCC?: LastUsedBankDetails;
}

const initialState: ChooseToPayState = {};

export const ChooseToPaySlice = createSlice({
  name: 'ChooseToPay',
  initialState,
  reducers: {},
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});
