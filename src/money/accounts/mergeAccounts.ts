import type { SyncedEntry } from '@/db/syncedEntries';
import { textOrNone } from '@/platform/json';

/** The static or dynamic data of a bank account, as the app keeps it. */
export interface AccountEntry extends SyncedEntry {
  bankAccountUniqueId: string;
}

/** The static or dynamic data of a bank account, as the server sends it. */
export interface AccountItem {
  bankAccountUniqueId: string;
  dataSyncStatus?: boolean;
  digest?: string;
}

/**
 * Returns the accounts to keep after an answer of the server. The answer names every account that
 * the user has, so the others are removed. An account that is named without data stays as it is.
 *
 * If an item has no id, it may stand for any account, so none is removed. If an account has several
 * rows, the first counts. If it has several items, the last counts.
 */
export function mergeAccounts<Item extends AccountItem, Entry extends AccountEntry>(
  rows: readonly Entry[],
  items: readonly Item[],
  toEntry: (item: Item, time: number) => Entry,
  time: number,
): Entry[] {
  const named = new Set(items.map(({ bankAccountUniqueId }) => textOrNone(bankAccountUniqueId)));
  const namesAll = !named.has(undefined);
  const entries = new Map<string, Entry>();
  for (const row of rows) {
    if (
      (!namesAll || named.has(row.bankAccountUniqueId)) &&
      !entries.has(row.bankAccountUniqueId)
    ) {
      entries.set(row.bankAccountUniqueId, row);
    }
  }
  for (const item of items.filter(hasData)) {
    const held = entries.get(item.bankAccountUniqueId);
    entries.set(
      item.bankAccountUniqueId,
      held && held.digest === item.digest ? { ...held, lastUpdatedAt: time } : toEntry(item, time),
    );
  }
  return [...entries.values()];
}

export function hasData({ bankAccountUniqueId, dataSyncStatus, digest }: AccountItem): boolean {
  return Boolean(textOrNone(bankAccountUniqueId) && dataSyncStatus && digest);
}
