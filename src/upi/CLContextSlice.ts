import { createSlice } from '@reduxjs/toolkit';

/** What this run knows of the NPCI library's session; never stored with the other slices. */
export interface CLContextState {
  clStore?: {
    npciKeyStore?: { key: string; expiry: number };
    npciTokenStore?: { token: string; expiry: number };
    challenge?: { challenge: string; challengeType: string };
  };
  /** The library's credential screen is up. */
  isCLScreenActive: boolean;
  /** Accounts whose last payment in this run failed, each id mapped to itself. */
  errorInCurrentSession: Record<string, string>;
  txnContextInfo?: { allowCcPayment: boolean; bankUniqueId: string };
}

const initialState: CLContextState = { isCLScreenActive: false, errorInCurrentSession: {} };

export const CLContextSlice = createSlice({ name: 'CLSessionContext', initialState, reducers: {} });
