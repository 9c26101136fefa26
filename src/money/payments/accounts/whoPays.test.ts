/*
 * Checks when whoPays picks the wallet and when it falls back to the preselected account. Each row
 * varies the amount, the wallet's status or its balance around the point where the wallet stops
 * paying.
 */
import type { UPILiteState } from '@/npci/UPILiteSlice';
import { holdRemoteSettings } from '@/testing/remoteSettings';
import { whoPays } from './whoPays';

const preselected = { bankAccountUniqueId: 'B1', disabled: false };

const walletWith = (upiLiteBalance: string, accountStatus: string): UPILiteState => ({
  upiLiteCLState: {
    header: { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance },
  },
  upiLiteAccountDetail: { accountStatus, bankAccountUniqueId: 'B1', lrn: 'LRN1' },
  liteBalanceUpdating: false,
  liteReactivating: false,
});

// The wallet has the id "B1|LRN1", and the bank account "B1".
test.each([
  [500, 'ACTIVE', '800', 'B1|LRN1'],
  [500.01, 'ACTIVE', '800', 'B1'],
  [300, 'ACTIVE', '299.99', 'B1'],
  [300, 'INACTIVE', '800', 'B1'],
  [0, 'ACTIVE', '800', 'B1'],
])('₹%d with an %s wallet of ₹%s is paid by %s', (amount, accountStatus, balance, id) => {
  holdRemoteSettings();
  const wallet = walletWith(balance, accountStatus);
  expect(whoPays(amount, wallet, preselected)?.id).toBe(id);
  // Without a preselected account there is nothing to fall back to, so a wallet that can't pay
  // leaves no payer.
  expect(whoPays(amount, wallet)?.id).toBe(id === 'B1' ? undefined : id);
});
