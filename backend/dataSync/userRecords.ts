import type {
  PayerAccountDynamicSyncItem,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { addSamplePayments } from '../ledger/addSamplePayments.ts';
import { createLedger, type Ledger } from '../ledger/createLedger.ts';
import { meera, ravi, type Party } from '../ledger/parties.ts';

/** What the server keeps for a user, and the phone a copy of. */
export interface UserRecords {
  ledger: Ledger;
  bankAccounts: BankAccount[];
  /** Whom the user may pay. */
  payees: Party[];
  /** Numbers of the contacts who can be invited. */
  invitable: string[];
  /** The last tab beside the home page that the user has fetched. */
  tabVisit?: { intent: 'CARD' | 'DEPOSIT'; time: number };
}

/** What lasts about an account, and what changes. */
export interface BankAccount {
  lasting: PayerAccountStaticSyncItem & { bankName: string; maskedAccountNumber: string };
  changing: PayerAccountDynamicSyncItem;
  /** Rupees. */
  balance: number;
}

export function createRecords(invitable: string[], bankAccounts: BankAccount[] = []): UserRecords {
  return { ledger: createLedger(), bankAccounts, payees: [meera, ravi], invitable };
}

/** Of somebody who is new here, but not to their banks. */
export function createFirstRecords(): UserRecords {
  return createRecords(
    [],
    [
      bankAccount(1, 'State Bank of India', '508548'),
      bankAccount(4, 'Canara Bank', '607396', { upiPinSet: false }),
    ],
  );
}

/** Of somebody who has long been paying from three accounts. */
export function createSampleRecords(user: Party, invitable: string[]): UserRecords {
  const records = createRecords(invitable, [
    bankAccount(1, 'State Bank of India', '508548'),
    bankAccount(2, 'HDFC Bank', '607152'),
    bankAccount(3, 'Kotak Bank', '607420'),
  ]);
  addSamplePayments(records.ledger, payerOf(user, records));
  return records;
}

/** The user as one end of a payment, with their first account. */
export function payerOf(user: Party, { bankAccounts: [first] }: UserRecords): Party {
  return { ...user, ...first?.lasting };
}

function bankAccount(
  number: number,
  bankName: string,
  bankCode: string,
  changing: Partial<PayerAccountDynamicSyncItem> = {},
): BankAccount {
  const bankAccountUniqueId = `B${number}`;
  return {
    lasting: {
      bankAccountUniqueId,
      accountId: `A${number}`,
      bankName,
      bankCode,
      bankAccountType: 'SAVINGS',
      maskedAccountNumber: `XX100${number}`,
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
