/*
 * Passes the contact's column names to sameText, so each is written once.
 */
import { sameText } from '@/platform/text/sameText';

export const ContactSchemaConstants = sameText(
  'number',
  'displayName',
  'photoUri',
  'updatedAt',
  'syncedAt',
  'isWhitelisted',
  'status',
  'metadata',
  'sanitizedNumber',
);
