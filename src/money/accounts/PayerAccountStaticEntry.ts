import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type {
  BankAccountSubType,
  BankAccountType,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';
import { textOrNone, withDefaults } from '@/platform/json';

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

/** What the server leaves out, or sends in another kind, takes a usual value. */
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
