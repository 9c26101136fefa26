import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { sameText } from '@/platform/text/sameText';
import { userSignedOut } from '@/session/session';

/** The UPI Lite wallet in the NPCI library on this device. */
export interface UPILiteCLState {
  /** All these fields are always written together. */
  header?: {
    isSupported: boolean;
    isBound: boolean;
    isSyncRequired: boolean;
    /** The balance in rupees as reported by the library, or "" if it has reported none. */
    upiLiteBalance: string | number;
  };
  /** The number for which the wallet was created, or "" after a reset. */
  mobileNumber?: string;
  accountRef?: string;
}

export const UpiLiteAccountStatus = sameText(
  'CREATED',
  'PENDING_ACTIVATION',
  'ACTIVE',
  'PENDING_INACTIVATION',
  'INACTIVE',
);
export type UpiLiteAccountStatus = keyof typeof UpiLiteAccountStatus;

type AccountDetailItem = DataSyncResponse<'KVUPI__UPI_LITE_DETAIL'>;

/** The server's record of the wallet. Only the server can activate or deactivate the wallet. */
export interface UPILiteAccountDetail extends Pick<
  AccountDetailItem,
  | 'lrn'
  | 'bankAccountUniqueId'
  | 'softTTL'
  | 'hardTTL'
  | 'hasDataChanged'
  | 'dataSyncStatus'
  | 'digest'
> {
  /** An `UpiLiteAccountStatus`, or a status that the app doesn't know yet. */
  accountStatus?: string;
}

export interface UPILiteState {
  upiLiteCLState: UPILiteCLState;
  upiLiteAccountDetail?: UPILiteAccountDetail;
  /** True while the balance is being refreshed. */
  liteBalanceUpdating: boolean;
  /**
   * True while a wallet that the server holds as active is being bound to this phone again. Always
   * false once the phone has the wallet.
   */
  liteReactivating: boolean;
}

const emptyHeader = {
  isSupported: false,
  isBound: false,
  isSyncRequired: false,
  upiLiteBalance: '',
};

const initialState: UPILiteState = {
  upiLiteCLState: { header: emptyHeader },
  liteBalanceUpdating: false,
  liteReactivating: false,
};

/** `CLContextSlice` has the same slice name, but none of its actions has the same name. */
export const UPILiteSlice = createSlice({
  name: 'CLSessionContext',
  initialState,
  reducers: {
    updateUPILiteCLState: (state, { payload }: PayloadAction<UPILiteCLState>) => {
      state.upiLiteCLState = payload;
      state.liteReactivating &&= !payload.header?.isBound;
    },
    /** If the payload is missing, the old balance stays. */
    updateUPILiteBalance: (
      { upiLiteCLState },
      { payload }: PayloadAction<string | number | null | undefined>,
    ) => {
      const { header } = upiLiteCLState;
      upiLiteCLState.header = {
        isSupported: header?.isSupported ?? false,
        isBound: header?.isBound ?? false,
        isSyncRequired: header?.isSyncRequired ?? false,
        upiLiteBalance: payload ?? header?.upiLiteBalance ?? '',
      };
    },
    updateUPILiteAccountDetail: (state, { payload }: PayloadAction<UPILiteAccountDetail>) => {
      state.upiLiteAccountDetail = payload;
    },
    deleteUPILiteAccountDetail: (state) => {
      delete state.upiLiteAccountDetail;
    },
    setLiteBalanceUpdating: (state, { payload }: PayloadAction<boolean>) => {
      state.liteBalanceUpdating = payload;
    },
    setLiteReactivating: (state, { payload }: PayloadAction<boolean>) => {
      state.liteReactivating = payload && !state.upiLiteCLState.header?.isBound;
    },
  },
  extraReducers: (builder) => {
    // `isSupported` is kept, because it describes the phone and not the user.
    builder.addCase(userSignedOut, ({ upiLiteCLState: { header } }) => ({
      ...initialState,
      upiLiteCLState: {
        header: { ...emptyHeader, isSupported: header?.isSupported ?? false },
        mobileNumber: '',
        accountRef: '',
      },
    }));
  },
});

export const {
  updateUPILiteCLState,
  updateUPILiteBalance,
  updateUPILiteAccountDetail,
  deleteUPILiteAccountDetail,
  setLiteBalanceUpdating,
  setLiteReactivating,
} = UPILiteSlice.actions;

interface WithUPILite {
  UPILiteStore: UPILiteState;
}

export const getLiteCLState = ({ UPILiteStore }: WithUPILite) => UPILiteStore.upiLiteCLState;
export const getLiteAccountDetail = ({ UPILiteStore }: WithUPILite) =>
  UPILiteStore.upiLiteAccountDetail;
export const selectLiteBalanceUpdate = ({ UPILiteStore }: WithUPILite) =>
  UPILiteStore.liteBalanceUpdating;
export const selectLiteReactivating = ({ UPILiteStore }: WithUPILite) =>
  UPILiteStore.liteReactivating;
