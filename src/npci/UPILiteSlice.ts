import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { sameText } from '@/platform/text/sameText';
import { userSignedOut } from '@/session/session';

/** The wallet as the NPCI library on this device has it. */
export interface UPILiteCLState {
  /** Always written whole. */
  header?: {
    isSupported: boolean;
    isBound: boolean;
    isSyncRequired: boolean;
    /** Rupees as the library reports them; "" when it has given none. */
    upiLiteBalance: string | number;
  };
  /** Under which the wallet was made; "" after a reset. */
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

/** The server's record of the wallet; it becomes active and inactive there. */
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
  /** An `UpiLiteAccountStatus`, as far as the app knows them all. */
  accountStatus?: string;
}

export interface UPILiteState {
  upiLiteCLState: UPILiteCLState;
  upiLiteAccountDetail?: UPILiteAccountDetail;
  /** Under way in this run: a refresh of the balance … */
  liteBalanceUpdating: boolean;
  /** … and binding a wallet again that the server holds as active; never while the phone has it. */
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

/** Shares its slice name with the library's session; their action names differ. */
export const UPILiteSlice = createSlice({
  name: 'CLSessionContext',
  initialState,
  reducers: {
    updateUPILiteCLState: (state, { payload }: PayloadAction<UPILiteCLState>) => {
      state.upiLiteCLState = payload;
      state.liteReactivating &&= !payload.header?.isBound;
    },
    /** Without a balance the old one stays. */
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
    // Whether the phone can hold a wallet is not the user's.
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
