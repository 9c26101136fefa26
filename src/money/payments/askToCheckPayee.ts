import { sayFailed } from '@/platform/ui/sayFailed';

/**
 * Tells the user to look at the payee's address. `isNew` means that their mobile number had another
 * one, so it may belong to somebody else now.
 */
export const askToCheckPayee = (isNew: boolean): void =>
  sayFailed(`${isNew ? 'This number has a new UPI ID. ' : ''}Please check the payee`);
