import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type {
  BankAccountSubType,
  BankAccountType,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { textOrNone, withDefaults } from '@/platform/json';

/** The data of a bank account that rarely changes, such as its number. */
export interface PayerAccountStaticEntry extends SyncedEntry {
  /** The same in the static and the dynamic data of an account. */
  bankAccountUniqueId: string;
  bankName: string;
  accountId?: string;
  bankCode: string;
  bankAccountType: BankAccountType;
  cbcCardId?: string;
  cardId?: string;
  /** The account number as the user sees it. */
  maskedAccountNumber: string;
  upiPinLength: number;
  merchantDefault: boolean;
  bankAccountSubType?: BankAccountSubType;
}

/** Missing fields, and those of the wrong type, get a usual value. */
export function createDefaultPayerAccountStaticDataToWrite(
  item: PayerAccountStaticSyncItem,
  lastUpdatedAt: number,
): PayerAccountStaticEntry {
  return {
    ...syncStateOf(item, lastUpdatedAt),
    bankAccountUniqueId: item.bankAccountUniqueId,
    ...withDefaults(item, {
      bankName: '',
      bankCode: '',
      maskedAccountNumber: '',
      upiPinLength: 6,
      merchantDefault: false,
    }),
    accountId: textOrNone(item.accountId),
    bankAccountType: textOrNone(item.bankAccountType) ?? 'SAVINGS',
    cbcCardId: textOrNone(item.cbcCardId),
    cardId: textOrNone(item.cardId),
    bankAccountSubType: textOrNone(item.bankAccountSubType),
  };
}
