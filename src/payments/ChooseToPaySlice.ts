import { createSlice } from '@reduxjs/toolkit';
import { ownEntry } from '@/platform/json';
import { fetchMaximumAmountAllowedConfig } from '@/platform/remoteConfig/getters';
import { userSignedOut } from '@/session/session';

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

/** Whether a merchant category is one that takes no credit cards; "0000" is a person. */
export function checkIfRiskyMcc(mcc: string): boolean {
  const { mccNotAcceptingCC } = fetchMaximumAmountAllowedConfig();
  return (ownEntry(mccNotAcceptingCC ?? {}, mcc) ?? '0000') !== '0000';
}
