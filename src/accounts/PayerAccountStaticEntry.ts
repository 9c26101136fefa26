import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type {
  BankAccountSubType,
  BankAccountType,
  PayerAccountStaticSyncItem,
} from '@/network/wire/dataSync';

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

/** What the server leaves out takes a usual value. */
export function createDefaultPayerAccountStaticDataToWrite(
  item: PayerAccountStaticSyncItem,
  lastUpdatedAt: number,
): PayerAccountStaticEntry {
  return {
    ...syncStateOf(item, lastUpdatedAt),
    bankAccountUniqueId: item.bankAccountUniqueId,
    bankName: item.bankName ?? '',
    accountId: item.accountId ?? undefined,
    bankCode: item.bankCode ?? '',
    bankAccountType: item.bankAccountType ?? 'SAVINGS',
    cbcCardId: item.cbcCardId ?? undefined,
    cardId: item.cardId ?? undefined,
    maskedAccountNumber: item.maskedAccountNumber ?? '',
    upiPinLength: item.upiPinLength ?? 6,
    merchantDefault: item.merchantDefault ?? false,
    bankAccountSubType: item.bankAccountSubType ?? undefined,
  };
}
