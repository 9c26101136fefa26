/*
 * Tests when the on-device wallet counts as activated, when it is preselected for an amount, and
 * when a page fetch asks for its record. Most tests describe only how their case differs from a
 * wallet that can pay, and setUpStore fills in the rest. The others cover changes of the balance,
 * the conversion of the server's record and the text for events.
 */
import { configureStore } from '@reduxjs/toolkit';
import {
  RemoteConfigSlice,
  updateConfigStore,
  remoteValue,
} from '@/platform/remoteConfig/RemoteConfigSlice';
import { holdStore } from '@/platform/storeRef';
import {
  convertToUPILiteAccountDetail,
  getUPILiteAccountId,
  getLitePaymentDetails,
  getUPILiteAccountDataRequest,
  isUPILiteActivated,
  isUPILiteAsPreSelectedItem,
} from './upiLite';
import {
  updateUPILiteAccountDetail,
  updateUPILiteBalance,
  updateUPILiteCLState,
  UPILiteSlice,
  type UPILiteCLState,
} from './UPILiteSlice';

type Header = NonNullable<UPILiteCLState['header']>;

/**
 * What a case changes in a wallet that can pay. Whatever is left out keeps its default.
 */
interface Situation {
  header?: Partial<Header> | null;
  /** Null if the server has sent no record of the wallet. */
  status?: string | null;
  isEnabled?: boolean;
}

const active: Header = {
  isSupported: true,
  isBound: true,
  isSyncRequired: false,
  upiLiteBalance: '300.5',
};

/**
 * The defaults replace only undefined. A null therefore gets through and means that the header or
 * the server's record is absent.
 */
function setUpStore({ header, status = 'ACTIVE', isEnabled = true }: Situation = {}) {
  const store = configureStore({
    reducer: { UPILiteStore: UPILiteSlice.reducer, RemoteConfig: RemoteConfigSlice.reducer },
    middleware: (getDefaultMiddleware) => getDefaultMiddleware({ serializableCheck: false }),
  });
  // The tested functions that take no wallet as an argument read it from the held store.
  holdStore(store as never);
  // The empty object sets no limit of its own, so the default of 500 for a payment applies.
  store.dispatch(
    updateConfigStore({
      upi_lite_configs: remoteValue('{}'),
      upi_lite_enabled: remoteValue(String(isEnabled)),
    }),
  );
  store.dispatch(
    updateUPILiteCLState({
      header: header === null ? undefined : { ...active, ...header },
      mobileNumber: '9',
    }),
  );
  if (status) {
    store.dispatch(updateUPILiteAccountDetail({ accountStatus: status }));
  }
  return { store, wallet: () => store.getState().UPILiteStore.upiLiteCLState };
}

// After the first row, each row breaks a single condition, which shows that every one of them is
// needed.
test.each<[Situation, boolean]>([
  [{}, true],
  [{ isEnabled: false }, false],
  [{ header: null }, false],
  [{ header: { isBound: false } }, false],
  [{ header: { isSyncRequired: true } }, false],
  [{ status: null }, false],
  [{ status: 'PENDING_ACTIVATION' }, false],
])('with %j the wallet is activated: %p', (situation, isActivated) => {
  const { store } = setUpStore(situation);
  expect(isUPILiteActivated(store.getState().UPILiteStore)).toBe(isActivated);
});

test.each<[string | number | undefined, string | number, boolean]>([
  ['300.5', '300.5', true],
  ['300.51', '300.5', false],
  [500, 800, true],
  [500.01, 800, false],
  ['0', '', true],
  [1, '', false],
  [0, '300', false],
  ['', '300', false],
  [undefined, '300', false],
  ['ten', '300', false],
  [10, 'unknown', false],
])('the amount %p with the balance %p preselects the wallet: %p', (amount, balance, isChosen) => {
  const { store } = setUpStore({ header: { upiLiteBalance: balance } });
  expect(isUPILiteAsPreSelectedItem(store.getState().UPILiteStore, amount)).toBe(isChosen);
});

// A page has to match a configured one as a whole, so an added query gives no request. A wallet
// that needs a sync is requested on an unlisted page too.
test.each<[string, boolean, number]>([
  ['/homepage', false, 1],
  ['/txn/amt?source=%s', false, 1],
  ['/homepage?a=b', false, 0],
  ['/elsewhere', true, 1],
])(
  'a fetch of the page %p (sync required: %p) contains %p requests for the wallet',
  (page, isSyncRequired, count) => {
    setUpStore({ header: { isSyncRequired } });
    const request = { type: 'KVUPI__UPI_LITE_DETAIL', mandatory: true };
    expect(getUPILiteAccountDataRequest(page)).toEqual(Array(count).fill(request));
  },
);

test('a new balance changes nothing else, and a missing one keeps the old balance', () => {
  const { store, wallet } = setUpStore();
  // The steps share one store, so each starts from the balance that the step before has left. An
  // empty text is a balance of its own and not a missing one.
  for (const [balance, after] of [
    [undefined, '300.5'],
    ['7', '7'],
    ['', ''],
  ]) {
    store.dispatch(updateUPILiteBalance(balance));
    expect(wallet()).toEqual({
      header: { ...active, upiLiteBalance: after },
      mobileNumber: '9',
    });
  }
});

test('the server’s record of the wallet is converted, and gives the id of the account', () => {
  const item = {
    type: 'KVUPI__UPI_LITE_DETAIL',
    upiLiteStatus: 'ACTIVE',
    bankAccountUniqueId: 'bank',
    lrn: 'lrn',
    digest: 'd',
  } as const;
  const detail = convertToUPILiteAccountDetail(item);
  // The type isn't carried over. Fields that the item lacks come out as undefined, which toEqual
  // ignores.
  expect(detail).toEqual({
    accountStatus: 'ACTIVE',
    bankAccountUniqueId: 'bank',
    lrn: 'lrn',
    digest: 'd',
  });
  expect([getUPILiteAccountId(detail), getUPILiteAccountId()]).toEqual(['bank|lrn', '']);
});

test('events can say why the wallet was offered', () => {
  // JSON.stringify drops a property that is undefined, so the expected text shows no header at
  // all.
  setUpStore({ header: null });
  expect(getLitePaymentDetails('5')).toBe(
    [
      'amount: 5 isLiteEnabled: true',
      'accountDetails: {"accountStatus":"ACTIVE"}',
      'upiLiteCLState: {"mobileNumber":"9"}',
      'perTransactionLimit: 500',
    ].join('\n'),
  );
});
