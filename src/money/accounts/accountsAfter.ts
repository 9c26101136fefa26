import type { SyncedEntry } from '@/db/syncedEntries';
import { textOrNone } from '@/platform/json';

/** One half of a bank account, as the app keeps it … */
export interface AccountEntry extends SyncedEntry {
  bankAccountUniqueId: string;
}

/** … and as the server sends it. */
export interface AccountItem {
  bankAccountUniqueId: string;
  dataSyncStatus?: boolean;
  digest?: string;
}

/**
 * What is held of the accounts after an answer. It names every account that the user has; one that it
 * names without data stays as it is. So do all that it lacks when it has an item without an id: that
 * may be any of them. Of two rows of one account the first counts, of two items the later.
 */
export function accountsAfter<Item extends AccountItem, Entry extends AccountEntry>(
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
  for (const item of items.filter(carriesData)) {
    const held = entries.get(item.bankAccountUniqueId);
    entries.set(
      item.bankAccountUniqueId,
      held && held.digest === item.digest ? { ...held, lastUpdatedAt: time } : toEntry(item, time),
    );
  }
  return [...entries.values()];
}

export function carriesData({ bankAccountUniqueId, dataSyncStatus, digest }: AccountItem): boolean {
  return Boolean(textOrNone(bankAccountUniqueId) && dataSyncStatus && digest);
}
