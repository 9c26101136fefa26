import type {
  BankAccountSubType,
  PayerAccountDynamicSyncItem,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { addSamplePayments } from '../ledger/addSamplePayments.ts';
import { createLedger, type Ledger } from '../ledger/createLedger.ts';
import type { Party } from '../ledger/parties.ts';
import type { Payee } from './payees.ts';

/** What the server keeps for a user, and the phone a copy of. */
export interface UserRecords {
  ledger: Ledger;
  bankAccounts: BankAccount[];
  /** Addresses of payees whom the phone is to forget. */
  forgottenPayees: string[];
  /** Whose amount page the user has opened last. */
  payeeVisit?: { payee: Payee; time: number };
  /** Their UPI Lite wallet. */
  wallet?: { lrn: string; bankAccountUniqueId: string };
  /** Numbers of the contacts who can be invited. */
  invitable: string[];
  /** The last tab beside the home page that the user has fetched. */
  tabVisit?: { intent: 'CARD' | 'DEPOSIT'; time: number };
}

/** What lasts about an account, and what changes. */
export interface BankAccount {
  lasting: Lasting;
  changing: PayerAccountDynamicSyncItem;
  /** Rupees. */
  balance: number;
}

type Lasting = PayerAccountStaticSyncItem & { bankName: string; maskedAccountNumber: string };

export function createRecords(invitable: string[], bankAccounts: BankAccount[] = []): UserRecords {
  return { ledger: createLedger(), bankAccounts, forgottenPayees: [], invitable };
}

/** Of somebody who is new here, but not to their banks. */
export function createFirstRecords(): UserRecords {
  return createRecords(
    [],
    [
      bankAccount('B1', 'State Bank of India', '508548'),
      bankAccount('B4', 'Canara Bank', '607396', { upiPinSet: false }),
    ],
  );
}

/** Of somebody who has long been paying, from accounts of every kind. */
export function createSampleRecords(user: Party, invitable: string[]): UserRecords {
  const records = createRecords(invitable, [
    bankAccount('B1', 'State Bank of India', '508548'),
    bankAccount('B2', 'HDFC Bank', '607152'),
    bankAccount('B3', 'Kotak Bank', '607420', { bankStatus: 'MEDIUM_SUCCESS_RATE' }),
    bankAccount('B4', 'Canara Bank', '508532', { upiPinSet: false }),
    bankAccount('B5', 'Yes Bank', '607223', { bankStatus: 'LOW_SUCCESS_RATE' }),
    bankAccount('B6', 'IDFC Bank', '608116', {
      enabled: false,
      disableReason: 'Blocked by your bank',
    }),
    bankAccount('B7', 'Union Bank', '508500', { linked: false }),
    bankAccount('B8', 'Bank of India', '508505'),
    creditLine('C1', 'ICICI Bank', '508534'),
    creditLine('C2', 'Axis Bank', '607153', 'AXIS_UNSECURED'),
    creditLine('C3', 'RBL Bank', '175021', 'UPSWING_SECURED'),
  ]);
  addSamplePayments(records.ledger, payerOf(user, records));
  return records;
}

/** The user as one end of a payment, with their first account. */
export function payerOf(user: Party, { bankAccounts: [first] }: UserRecords): Party {
  return { ...user, ...first?.lasting };
}

/** The number in its id also ends the account's own. */
export function bankAccount(
  bankAccountUniqueId: string,
  bankName: string,
  bankCode: string,
  changing: Partial<PayerAccountDynamicSyncItem> = {},
): BankAccount {
  const number = Number(bankAccountUniqueId.slice(1));
  return {
    lasting: {
      bankAccountUniqueId,
      accountId: `A${number}`,
      bankName,
      bankCode,
      bankAccountType: 'SAVINGS',
      maskedAccountNumber: `XX${1000 + number}`,
      upiPinLength: 6,
      merchantDefault: false,
    },
    changing: {
      bankAccountUniqueId,
      enabled: true,
      linked: true,
      primary: number === 1,
      successRate: 99,
      bankStatus: 'UP',
      upiPinSet: true,
      ...changing,
    },
    balance: 24_500.75 * number,
  };
}

function creditLine(
  id: string,
  bankName: string,
  bankCode: string,
  bankAccountSubType?: BankAccountSubType,
): BankAccount {
  const { lasting, changing, balance } = bankAccount(id, bankName, bankCode, { primary: false });
  const number = Number(id.slice(1));
  return {
    lasting: {
      ...lasting,
      accountId: `L${number}`,
      bankAccountType: 'CREDIT',
      bankAccountSubType,
      maskedAccountNumber: `XX${2000 + number}`,
    },
    changing,
    balance,
  };
}
