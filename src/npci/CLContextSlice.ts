import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type {
  PayerAccountDynamicSyncItem,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { userSignedOut } from '@/session/session';

export interface NPCIKeyRecord {
  key: string;
  /** Epoch milliseconds, as sent by the server. */
  expiry: number;
}

export interface NPCITokenRecord {
  token: string;
  /** Epoch milliseconds, as sent by the server. */
  expiry: number;
}

/**
 * A challenge from the NPCI library. Requests to the server carry it until the library has accepted
 * the token that the server sends in return.
 */
export interface CLChallenge {
  challenge: string;
  challengeType: string;
}

export interface CLStore {
  npciKeyStore?: NPCIKeyRecord;
  npciTokenStore?: NPCITokenRecord;
  challenge?: CLChallenge;
}

/** One of the user's bank accounts, with both its static and its dynamic data. */
export interface PayerBankAccount extends PayerAccountStaticSyncItem, PayerAccountDynamicSyncItem {
  disableReason?: string;
  /** Epoch milliseconds. */
  lastUsedAt?: number;
  lastUpdatedAt?: number;
}

/** The session with the NPCI library. This slice is kept in memory only. */
export interface CLContextState {
  clStore?: CLStore;
  /** True while the library's PIN page is open. */
  isCLScreenActive: boolean;
  /**
   * Ids of the accounts from which a payment has failed, mapped to themselves. `AmountInputV2Page`
   * clears them when another payment begins.
   */
  errorInCurrentSession: Record<string, string>;
  /** The account that pays, or has paid last. */
  txnContextInfo?: { allowCcPayment: boolean; bankUniqueId: string };
  /** The user's bank accounts. Missing until they are loaded, and empty if that has failed. */
  bankDetailsGlobal?: PayerBankAccount[];
}

const initialState: CLContextState = { isCLScreenActive: false, errorInCurrentSession: {} };

export const CLContextSlice = createSlice({
  name: 'CLSessionContext',
  initialState,
  reducers: {
    /** Changes only the fields that the payload has. */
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
