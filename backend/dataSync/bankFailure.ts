import { setTimeout as wait } from 'node:timers/promises';
import type { BankStatusType } from '@/network/wire/dataSync';
import { changingTimes, type Payee } from './payees.ts';
import type { UserRecords } from './userRecords.ts';

/**
 * Remembers which payee's amount page the user has opened. Without a payee, the user has gone back
 * to the list of payees.
 */
export function visitPayee(records: UserRecords, payee?: Payee): void {
  records.payeeVisit = payee && { payee, time: Date.now() };
  setFirstBank(records, 'UP');
}

/**
 * Makes the bank of the user's first account fail while the user chooses how to pay "Changing
 * Times". The page itself still says that the bank works. Later requests for data are answered
 * after a pause, so that the user sees the change.
 */
export async function failFirstBank(records: UserRecords): Promise<void> {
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
