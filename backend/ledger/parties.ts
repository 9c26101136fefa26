import type { TxnDetailsItem } from '@/network/wire/dataSync';

/** Who stands at one end of a payment, and with which account. */
export interface Party {
  name: string;
  vpa: string;
  mobileNumber?: string;
  bankName?: string;
  bankCode?: string;
  maskedAccountNumber?: string;
}

/** How people tell one of their accounts from another. */
export const accountName = ({ bankName, maskedAccountNumber }: Partial<Party>) =>
  `${bankName} ${maskedAccountNumber}`;

/** The name of the payee where money goes to another bank account of the user. */
export const SELF_PAY = 'Self pay';

/** What the app calls a UPI Lite wallet. */
export const WALLET_NAME = 'zeniUPI Plus';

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

/** What they get stays the user's own money, or pays their debt. */
export const depositsDesk: Party = { name: 'Kavora Deposits', vpa: 'deposits@kavora' };
export const cardBillsDesk: Party = { name: 'Credit card bills', vpa: 'cardbills@kavora' };

/** What a payment says of its two ends. */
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
