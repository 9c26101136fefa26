import { createSlice } from '@reduxjs/toolkit';

export interface UPILiteState {
  /** The wallet as this device has it. */
  upiLiteCLState: {
    header: {
      isSupported: boolean;
      isBound: boolean;
      isSyncRequired: boolean;
      /** Rupees as the library reports them; "" when it has given none. */
      upiLiteBalance: string | number;
    };
    mobileNumber?: string;
    accountRef?: string;
  };
  liteBalanceUpdating: boolean;
  liteReactivating: boolean;
}

const initialState: UPILiteState = {
  upiLiteCLState: {
    header: { isSupported: false, isBound: false, isSyncRequired: false, upiLiteBalance: '' },
  },
  liteBalanceUpdating: false,
  liteReactivating: false,
};

/** Shares its slice name with the library's session; their action names differ. */
export const UPILiteSlice = createSlice({ name: 'CLSessionContext', initialState, reducers: {} });
