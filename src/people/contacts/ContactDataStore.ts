import { nativeModule } from '@/native/nativeModule';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { errorText, listOf, textOf } from '@/platform/json';

/**
 * Stores who can be invited. These people are marked in the table of the phone's contacts, which
 * only the phone's own module writes.
 */
export const ContactDataStore = {
  /** Replaces all marks, also if the list is empty. */
  async updateWhitelistedContact({
    whitelistedContacts,
  }: DataSyncResponse<'KVCBC__WHITELISTED_CONTACTS'>): Promise<void> {
    if (Array.isArray(whitelistedContacts)) {
      lastMarking = mark(listOf(whitelistedContacts));
      await lastMarking;
    }
  },

  /** Waits until the marks of the last list are set. Fails if the phone couldn't set them. */
  whenMarked: () => lastMarking,
};

let lastMarking: Promise<void> = Promise.resolve();

async function mark(
  people: readonly { mobileNumber?: string; kvUserId?: string }[],
): Promise<void> {
  const marks = people.flatMap(({ mobileNumber, kvUserId }) => {
    const sanitizedNumber = textOf(mobileNumber);
    const metadata = kvUserId ? { metadata: { kvUserId: textOf(kvUserId) } } : {};
    return sanitizedNumber ? [{ sanitizedNumber, isWhitelisted: true as const, ...metadata }] : [];
  });
  try {
    await nativeModule('ContactsModule').updateContacts(marks);
  } catch (error) {
    console.error('Error updating whitelisted contacts:', errorText(error));
    throw error;
  }
}
