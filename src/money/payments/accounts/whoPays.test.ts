import type { UPILiteState } from '@/npci/UPILiteSlice';
import { holdRemoteSettings } from '@/testing/remoteSettings';
import { whoPays } from './whoPays';

const preselected = { bankAccountUniqueId: 'B1', disabled: false };

const walletWith = (upiLiteBalance: string, accountStatus = 'ACTIVE'): UPILiteState => ({
  upiLiteCLState: {
    header: { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance },
  },
  upiLiteAccountDetail: { accountStatus, bankAccountUniqueId: 'B1', lrn: 'LRN1' },
  liteBalanceUpdating: false,
  liteReactivating: false,
});

test.each([
  [500, walletWith('800'), 'B1|LRN1'],
  [500.01, walletWith('800'), 'B1'],
  [300, walletWith('299.99'), 'B1'],
  [300, walletWith('800', 'INACTIVE'), 'B1'],
  [0, walletWith('800'), 'B1'],
])('₹%d with the wallet %j is paid by the account %s', (amount, wallet, id) => {
  holdRemoteSettings();
  expect(whoPays(amount, wallet, preselected)?.id).toBe(id);
  expect(whoPays(amount, wallet)?.id).toBe(id === 'B1' ? undefined : id);
});
