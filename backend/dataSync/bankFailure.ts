import { setTimeout as wait } from 'node:timers/promises';
import type { BankStatusType } from '@/network/wire/dataSync';
import { changingTimes, type Payee } from './payees.ts';
import type { UserRecords } from './userRecords.ts';

/** The user has opened the amount page of a payee, or left it for the list of payees. */
export function visitPayee(records: UserRecords, payee?: Payee): void {
  records.payeeVisit = payee && { payee, time: Date.now() };
  setFirstBank(records, 'UP');
}

/**
 * The bank of the user's first account fails while they choose how to pay "Changing Times". The page
 * itself still hears that it works; what is asked later is answered late, so that they see the change.
 */
export async function failMeanwhile(records: UserRecords): Promise<void> {
  const visit = records.payeeVisit;
  if (visit?.payee !== changingTimes || Date.now() - visit.time < 1000) {
    return;
  }
  await wait(3000);
  if (records.payeeVisit === visit) {
    setFirstBank(records, 'LOW_SUCCESS_RATE');
  }
}

function setFirstBank({ bankAccounts: [first] }: UserRecords, bankStatus: BankStatusType): void {
  if (first) {
    first.changing.bankStatus = bankStatus;
  }
}
