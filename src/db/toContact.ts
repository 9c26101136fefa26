import { ContactStatusUtils } from './ContactStatus';
import type { ContactTable } from './tables/ContactTable';

/** A row of the phone's contacts with what follows from it. */
export function toContact(row: typeof ContactTable.$inferSelect) {
  return {
    ...row,
    isActive: ContactStatusUtils.isActive(row.status),
    isDeleted: ContactStatusUtils.isDeleted(row.status),
    name: row.displayName.trim(),
  };
}
