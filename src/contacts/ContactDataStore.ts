import { nativeModule } from '@/native/nativeModule';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { errorText, listOf, textOf } from '@/platform/json';

/** Keeps who can be invited: as marks on the phone's contacts, which only the phone writes. */
export const ContactDataStore = { updateWhitelistedContact };

/** The list takes the place of all marks; an empty one does too. */
async function updateWhitelistedContact({
  whitelistedContacts,
}: DataSyncResponse<'KVCBC__WHITELISTED_CONTACTS'>): Promise<void> {
  if (!Array.isArray(whitelistedContacts)) {
    return;
  }
  const marks = listOf(whitelistedContacts).flatMap(({ mobileNumber, kvUserId }) => {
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
