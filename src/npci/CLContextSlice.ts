import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type {
  PayerAccountDynamicSyncItem,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { userSignedOut } from '@/session/session';

/** Expiries are in epoch milliseconds, as the server sent them. */
export interface NPCIKeyRecord {
  key: string;
  expiry: number;
}

export interface NPCITokenRecord {
  token: string;
  expiry: number;
}

/** A challenge of the library; requests carry it until the server's token has been accepted. */
export interface CLChallenge {
  challenge: string;
  challengeType: string;
}

export interface CLStore {
  npciKeyStore?: NPCIKeyRecord;
  npciTokenStore?: NPCITokenRecord;
  challenge?: CLChallenge;
}

/** One of the user's bank accounts, its lasting and its changing half in one. */
export interface PayerBankAccount extends PayerAccountStaticSyncItem, PayerAccountDynamicSyncItem {
  disableReason?: string;
  /** Epoch milliseconds. */
  lastUsedAt?: number;
  lastUpdatedAt?: number;
}

/** What this run knows of the NPCI library's session; never stored with the other slices. */
export interface CLContextState {
  clStore?: CLStore;
  /** The library's credential screen is up. */
  isCLScreenActive: boolean;
  /** Accounts whose last payment in this run failed, each id mapped to itself. */
  errorInCurrentSession: Record<string, string>;
  /** The payment in progress. */
  txnContextInfo?: { allowCcPayment: boolean; bankUniqueId: string };
  /** Absent until they have been loaded; empty when that failed. */
  bankDetailsGlobal?: PayerBankAccount[];
}

const initialState: CLContextState = { isCLScreenActive: false, errorInCurrentSession: {} };

export const CLContextSlice = createSlice({
  name: 'CLSessionContext',
  initialState,
  reducers: {
    /** Takes over what the payload has; never clears a field. */
    updateCLStore: (state, { payload }: PayloadAction<CLStore>) => {
      const held = state.clStore;
      state.clStore = held
        ? {
            npciKeyStore: payload.npciKeyStore ?? held.npciKeyStore,
            npciTokenStore: payload.npciTokenStore ?? held.npciTokenStore,
            challenge: payload.challenge ?? held.challenge,
          }
        : payload;
    },
    deleteCLStore: (state) => {
      delete state.clStore;
    },
    deleteCLTokenStore: ({ clStore }) => {
      delete clStore?.npciTokenStore;
    },
    deleteNPCIKeyStore: ({ clStore }) => {
      delete clStore?.npciKeyStore;
    },
    updateCLChallengeStore: (state, { payload }: PayloadAction<CLChallenge>) => {
      state.clStore = { ...state.clStore, challenge: payload };
    },
    deleteCLChallengeStore: ({ clStore }) => {
      delete clStore?.challenge;
    },
    updateCLScreenState: (state) => {
      state.isCLScreenActive = true;
    },
    deleteCLScreenState: (state) => {
      state.isCLScreenActive = false;
    },
    updateErrorInCurrentSession: (state, { payload }: PayloadAction<Record<string, string>>) => {
      Object.assign(state.errorInCurrentSession, payload);
    },
    clearErrorInCurrentSession: (state) => {
      state.errorInCurrentSession = {};
    },
    setTxnContextInfo: (
      state,
      { payload }: PayloadAction<NonNullable<CLContextState['txnContextInfo']>>,
    ) => {
      state.txnContextInfo = payload;
    },
    setBankDetailsGlobal: (state, { payload }: PayloadAction<PayerBankAccount[]>) => {
      state.bankDetailsGlobal = payload;
    },
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const {
  updateCLStore,
  deleteCLStore,
  deleteCLTokenStore,
  deleteNPCIKeyStore,
  updateCLChallengeStore,
  deleteCLChallengeStore,
  updateCLScreenState,
  deleteCLScreenState,
  updateErrorInCurrentSession,
  clearErrorInCurrentSession,
  setTxnContextInfo,
  setBankDetailsGlobal,
} = CLContextSlice.actions;

interface WithCLStore {
  CLStore: CLContextState;
}

export const selectClStoreState = ({ CLStore }: WithCLStore) => CLStore.clStore;
export const getBankIdsWithLastFailed = ({ CLStore }: WithCLStore) => CLStore.errorInCurrentSession;
export const getBankDetailsGlobal = ({ CLStore }: WithCLStore) => CLStore.bankDetailsGlobal;
