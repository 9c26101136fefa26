/*
 * Keeps three flags and the name of a bottom tab in Redux. One factory makes the state, both at
 * the start and at sign-out, the one action handled here.
 */
import { createSlice } from '@reduxjs/toolkit';
import { getBottomTabConfig } from '@/navigation/bottomTabConfig';
import { userSignedOut } from '@/session/session';

/** Tells the ledger's screens while rows of a server answer are being written. */
interface TransactionLedgerState {
  txnDBWritestatus: boolean;
  newTxnDBWritestatus: boolean;
  nativeJobTriggered: boolean;
  bottomTabPressed: string;
}

const initialState = (): TransactionLedgerState => ({
  txnDBWritestatus: false,
  newTxnDBWritestatus: false,
  nativeJobTriggered: false,
  bottomTabPressed: getBottomTabConfig().items[0]?.name ?? '',
});

export const TransactionLedgerSlice = createSlice({
  name: 'TxnLedgerContext',
  initialState,
  reducers: {},
  extraReducers: (builder) => {
    // The factory serves as case reducer: it ignores its arguments, and the fresh object it
    // returns replaces the whole state.
    builder.addCase(userSignedOut, initialState);
  },
});
