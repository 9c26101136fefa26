import type {
  BankAccountSubType,
  PayerAccountDynamicSyncItem,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { createSampleBills, type Bill } from '../bills/bills.ts';
import { createSampleDeposits, type Deposit } from '../deposits/deposits.ts';
import { addSamplePayments } from '../ledger/addSamplePayments.ts';
import type { Account, Bank } from '../ledger/bank.ts';
import { createLedger, type Ledger, type Payment } from '../ledger/createLedger.ts';
import type { Party } from '../ledger/parties.ts';
import type { AutoLoad, Wallet } from '../ledger/wallets.ts';
import type { Payee } from './payees.ts';

/** All data that the server stores for a user. The phone keeps copies of some of it. */
export interface UserRecords {
  ledger: Ledger;
  bankAccounts: BankAccount[];
  deposits: Deposit[];
  /** Requests that the user has neither paid nor declined yet, newest first. */
  moneyRequests: MoneyRequest[];
  /** The payment whose gift the user has opened last. */
  openedGift?: Payment;
  /** The user's own bills, and the bills that the user has looked up. */
  bills: Bill[];
  /** The UPI addresses of payees whose details the phone has to delete. */
  forgottenPayees: string[];
  /** The names of unknown payees in the codes and links that the user has opened, by UPI address. */
  namesInCodes: Map<string, string>;
  /** The payee whose amount page the user has opened last. */
  payeeVisit?: { payee: Payee; time: number };
  wallet?: Wallet;
  autoLoad: AutoLoad;
  /** The mobile numbers of contacts who can be invited. */
  invitable: string[];
  /** The last tab other than home that the user has opened. */
  tabVisit?: { intent: 'CARD' | 'DEPOSIT'; time: number };
  /** The chat service finds the user's conversations by this id. */
  chatRestoreId?: string;
  /** How many times the news on the split page have changed. */
  newsCount?: number;
}

/** A request by somebody who wants money from the user. */
export interface MoneyRequest {
  id: string;
  from: Party;
  /** The amount in rupees. */
  amount: number;
  /** The purpose of the payment. */
  note: string;
}

/**
 * A bank account of a user. The phone asks separately for the details that last and for those that
 * change.
 */
export interface BankAccount {
  lasting: Lasting;
  changing: PayerAccountDynamicSyncItem;
  /** The account at the simulated bank that holds the money. */
  money: Account;
}

/** A bank account that hasn't been opened at the simulated bank yet. */
type AccountFacts = Omit<BankAccount, 'money'>;

type Lasting = PayerAccountStaticSyncItem & { bankName: string; maskedAccountNumber: string };

export function createRecords(
  bank: Bank,
  user: Party,
  invitable: string[],
  accounts: AccountFacts[] = [],
): UserRecords {
  return {
    ledger: createLedger(bank),
    bankAccounts: accounts.map((account) => openAccount(bank, user, account)),
    deposits: [],
    moneyRequests: [],
    bills: [],
    forgottenPayees: [],
    namesInCodes: new Map(),
    autoLoad: { state: 'OFF', trigger: 200_00, amount: 500_00 },
    invitable,
  };
}

/** Opens a bank account. Savings accounts start with some money, credit cards with some debt. */
export function openAccount(bank: Bank, user: Party, account: AccountFacts): BankAccount {
  const { bankAccountUniqueId, bankName, maskedAccountNumber, bankAccountType } = account.lasting;
  const number = Number(bankAccountUniqueId.slice(1));
  const money = bank.open({
    id: `${user.mobileNumber}/${bankAccountUniqueId}`,
    name: `${user.name}, ${bankName} ${maskedAccountNumber}`,
    ...(bankAccountType === 'CREDIT'
      ? { balance: -1_200_00 * number, limit: 1_00_000_00 }
      : { balance: 24_500_75 * number }),
  });
  return { ...account, money };
}

/** Creates the records of a new user, who already has accounts at two banks. */
export function createFirstRecords(bank: Bank, user: Party): UserRecords {
  return createRecords(
    bank,
    user,
    [],
    [
      bankAccount('B1', 'State Bank of India', '508548'),
      bankAccount('B4', 'Canara Bank', '508532', { upiPinSet: false }),
    ],
  );
}

/**
 * Creates the records of a user who has made payments for years, and has accounts of every kind.
 */
export function createSampleRecords(bank: Bank, user: Party, invitable: string[]): UserRecords {
  const records = createRecords(bank, user, invitable, [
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
  records.deposits = createSampleDeposits(bank, user);
  records.bills.push(...createSampleBills());
  addSamplePayments(records.ledger, payerOf(user, records));
  return records;
}

/** The user as the payer or payee of a payment, with their first account. */
export function payerOf(user: Party, { bankAccounts: [first] }: UserRecords): Party {
  return { ...user, ...first?.lasting };
}

/** The masked account number ends with the same digit as the id. */
export function bankAccount(
  bankAccountUniqueId: string,
  bankName: string,
  bankCode: string,
  changing: Partial<PayerAccountDynamicSyncItem> = {},
): AccountFacts {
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
  };
}

function creditLine(
  id: string,
  bankName: string,
  bankCode: string,
  bankAccountSubType?: BankAccountSubType,
): AccountFacts {
  const { lasting, changing } = bankAccount(id, bankName, bankCode, { primary: false });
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
  };
}
