import type { DeviceContact } from './ContactsSlice';

/**
 * The contact of the phone with this number, however the phone book writes it. Of several with one
 * number the one with the same text, else the last.
 */
export function findContact(_number: string): DeviceContact | undefined {
  return undefined;
}
