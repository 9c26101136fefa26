import type { SyncedEntry } from '@/db/syncedEntries';
import type { BankAccountSubType, BankAccountType } from '@/network/wire/dataSync';

/** What lasts about one of the user's bank accounts. */
export interface PayerAccountStaticEntry extends SyncedEntry {
  /** Joins both halves of an account. */
  bankAccountUniqueId: string;
  bankName: string;
  accountId?: string;
  bankCode: string;
  bankAccountType: BankAccountType;
  cbcCardId?: string;
  cardId?: string;
  /** As the user sees it. */
  maskedAccountNumber: string;
  upiPinLength: number;
  merchantDefault: boolean;
  bankAccountSubType?: BankAccountSubType;
}
