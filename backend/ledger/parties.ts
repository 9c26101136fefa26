import type { TxnDetailsItem } from '@/network/wire/dataSync';

/** The payer or payee of a payment, with the account that they use for it. */
export interface Party {
  name: string;
  vpa: string;
  mobileNumber?: string;
  bankName?: string;
  bankCode?: string;
  maskedAccountNumber?: string;
}

/** The name by which users recognise one of their accounts. */
export const accountName = ({ bankName, maskedAccountNumber }: Partial<Party>) =>
  `${bankName} ${maskedAccountNumber}`;

/** The payee's name when users send money to another bank account of their own. */
export const SELF_PAY = 'Self pay';

/** The app's name for a UPI Lite wallet. */
export const WALLET_NAME = 'zeniUPI Plus';

/**
 * The wallet in place of a payer's or payee's bank account. It has a number of its own, because the
 * history can only be filtered by accounts with a number. Without a bank's code, the app shows its
 * own logo.
 */
export const walletAccount: Partial<Party> = {
  bankName: WALLET_NAME,
  bankCode: undefined,
  maskedAccountNumber: 'XX0001',
};

export const meera: Party = {
  name: 'Meera Iyer',
  vpa: 'meera@kavora',
  mobileNumber: '9876500002',
  bankName: 'HDFC Bank',
  bankCode: '607152',
  maskedAccountNumber: 'XX4410',
};

export const ravi: Party = {
  name: 'Ravi Menon',
  vpa: 'ravi@kavora',
  mobileNumber: '9876500001',
  bankName: 'State Bank of India',
  bankCode: '508548',
  maskedAccountNumber: 'XX7302',
};

/**
 * The payees of deposits and of credit card bills. Their money still belongs to the user, or pays
 * the user's debt, so these payments earn no gift.
 */
export const depositsDesk: Party = { name: 'Kavora Deposits', vpa: 'deposits@kavora' };
export const cardBillsDesk: Party = { name: 'Credit card bills', vpa: 'cardbills@kavora' };

/** The fields of a payment that describe its payer and its payee. */
export function between(payer: Party, payee: Party): Partial<TxnDetailsItem> {
  return {
    payerName: payer.name,
    payerVpa: payer.vpa,
    payerBankName: payer.bankName,
    payerBankCode: payer.bankCode,
    payerBankMaskedAccountNumber: payer.maskedAccountNumber,
    payeeName: payee.name,
    payeeVpa: payee.vpa,
    payeeContactNumber: payee.mobileNumber,
    payeeBankName: payee.bankName,
    payeeBankCode: payee.bankCode,
    payeeBankMaskedAccountNumber: payee.maskedAccountNumber,
  };
}
