import { isUPILiteAsPreSelectedItem, getUPILiteAccountId } from '@/npci/upiLite';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import type { RankedPayerAccount } from './ranking';

/** The wallet on this phone, or one of the user's accounts. */
export type Payer =
  | { kind: 'WALLET'; id: string; balance: string | number }
  | { kind: 'ACCOUNT'; id: string; account: RankedPayerAccount };

/**
 * Decides who pays an amount if the user doesn't choose: the wallet if it can, otherwise the
 * preselected account if there is one. The card above "Pay" shows this payer, and "Pay" debits it.
 */
export function whoPays(
  amount: number,
  wallet: UPILiteState,
  preselected?: RankedPayerAccount,
): Payer | undefined {
  if (isUPILiteAsPreSelectedItem(wallet, amount)) {
    const { upiLiteCLState, upiLiteAccountDetail } = wallet;
    const balance = upiLiteCLState.header?.upiLiteBalance ?? '';
    return { kind: 'WALLET', id: getUPILiteAccountId(upiLiteAccountDetail), balance };
  }
  return (
    preselected && {
      kind: 'ACCOUNT',
      id: preselected.bankAccountUniqueId,
      account: preselected,
    }
  );
}
