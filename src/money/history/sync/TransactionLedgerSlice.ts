import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { getBottomTabConfig } from '@/navigation/bottomTabConfig';
import { userSignedOut } from '@/session/session';

/** Tells the screens of the ledger whether transactions from the server are being written. */
interface TransactionLedgerState {
  /** Older transactions are being written. */
  txnDBWritestatus: boolean;
  /** Newer transactions are being written. */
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
  reducers: {
    updateOldTxnWriteState: (state, { payload }: PayloadAction<boolean>) => {
      state.txnDBWritestatus = payload;
    },
    updateNewTxnWriteState: (state, { payload }: PayloadAction<boolean>) => {
      state.newTxnDBWritestatus = payload;
    },
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, initialState);
  },
});

export const { updateOldTxnWriteState, updateNewTxnWriteState } = TransactionLedgerSlice.actions;
