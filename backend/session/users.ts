import { randomUUID } from 'node:crypto';
import {
  createFirstRecords,
  createRecords,
  createSampleRecords,
  type UserRecords,
} from '../dataSync/userRecords.ts';
import { createBank, type Bank } from '../ledger/bank.ts';

interface Profile {
  accountId: string;
  mobileNumber: string;
  firstName: string;
  lastName: string;
  email: string;
  /** Whether the user's phone is bound to a SIM card, so that UPI works. */
  isUPISessionActive: boolean;
}

export interface User extends Profile {
  /** The name of the SIM card to which the user's phone was bound last, such as "Jio 4G". */
  simName?: string;
  records: UserRecords;
}

const asha: Profile = {
  accountId: '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b0001',
  mobileNumber: '9000000001',
  firstName: 'Asha',
  lastName: 'Rao',
  email: 'asha.rao@example.com',
  isUPISessionActive: true,
};

export const kabir: Profile = {
  accountId: '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b0002',
  mobileNumber: '9000000002',
  firstName: 'Kabir',
  lastName: 'Sen',
  email: 'kabir.sen@example.com',
  isUPISessionActive: false,
};

/** The users who have an account from the start. */
export const profiles: readonly Profile[] = [asha, kabir];

export function createUsers(bank = createBank()): User[] {
  const ashasContacts = ['9876500001', '9876500002', '9876500003'];
  return [
    { ...asha, records: createSampleRecords(bank, partyOf(asha), ashasContacts) },
    { ...kabir, records: createRecords(bank, partyOf(kabir), ['9876500004']) },
  ];
}

/** Creates the account of somebody who signs in for the first time. Only their number is known. */
export function createNewUser(bank: Bank, mobileNumber: string): User {
  const profile: Profile = {
    accountId: randomUUID(),
    mobileNumber,
    firstName: '',
    lastName: '',
    email: '',
    isUPISessionActive: false,
  };
  return { ...profile, records: createFirstRecords(bank, partyOf(profile)) };
}

/** The user as the payer or payee of a payment. */
export function partyOf({ firstName, lastName, mobileNumber }: Profile) {
  return {
    name: `${firstName} ${lastName}`.trim() || mobileNumber,
    vpa: `${mobileNumber}@kavora`,
    mobileNumber,
  };
}

/**
 * Reads a mobile number in any usual notation, and returns it without the country code. Returns
 * `undefined` if the text is no Indian mobile number. Without the "+", the number "+65 9123 4567"
 * would look like one.
 */
export function readMobileNumber(text: unknown): string | undefined {
  const digits = typeof text === 'string' ? text.replace(/[^\d+]/g, '') : '';
  return /^(?:\+?0{0,2}91|0)?([6-9]\d{9})$/.exec(digits)?.[1];
}
