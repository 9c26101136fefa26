import { useEffect } from 'react';
import { store } from '@/app/store';
import { PaymentSource } from '@/db/columns';
import { createLedgerList } from '@/money/history/list/ledgerList';
import { TransactionRepository } from '@/money/history/TransactionRepository';
import { nativeModule } from '@/native/nativeModule';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { readWhitelistedContacts } from '@/people/contacts/contactRows';
import { getContacts, updateContacts, type DeviceContact } from '@/people/contacts/ContactsSlice';
import { useContacts } from '@/people/contacts/useContacts';
import { tenDigitsOf } from '@/platform/text/numbers';

const { writeTransactionsToDb } = TransactionRepository;

/** How many payments the app requests from the server at once. */
const ANSWER_SIZE = 49;

/**
 * The functions that `npm run bench:stores` calls. Most of them measure something in milliseconds.
 */
const measured = {
  fillLedger: (size: number) => writeTransactionsToDb(newPayments(size)),
  fillContacts,
  readPayments: () => timeOf(() => readFirstPage()),
  readRecharges: () => timeOf(() => readFirstPage(PaymentSource.BILLS)),
  writeAnswer: () => timeOf(() => writeTransactionsToDb(newPayments(ANSWER_SIZE))),
  /** The time from the end of the write until the newest payment is painted. */
  paintPayment: () => paint(1),
  paintAnswer: () => paint(ANSWER_SIZE),
  loadContacts,
  readInvitable: () => timeOf(readWhitelistedContacts),
};
Object.assign(globalThis, { measured });

declare global {
  interface Window {
    measured: typeof measured;
  }
}

/** Renders nothing, because the page beside it shows the data. */
export function MeasuredStores() {
  const { fetchAndStoreContacts } = useContacts(() => undefined, false, false);
  useEffect(() => {
    fetchContacts = fetchAndStoreContacts;
  }, [fetchAndStoreContacts]);
  return null;
}

function readFirstPage(source?: string): Promise<void> {
  const list = createLedgerList(source);
  return new Promise((resolve) => {
    list.subscribe(resolve);
    list.readMore();
  });
}

/** The payments from the server are older than this. */
const start = Date.now();
let count = 0;

/**
 * Creates payments that are newer than all earlier ones. The last one is the newest. One in ten is
 * a recharge.
 */
function newPayments(size: number): TxnDetailsItem[] {
  return Array.from({ length: size }, () => {
    count += 1;
    return {
      transactionId: `T${count}`,
      amount: count,
      currency: 'INR',
      status: 'SUCCESS',
      entryType: count % 3 ? 'DEBIT' : 'CREDIT',
      epochTimestamp: start + count * 1000,
      transactionType: 'PAY',
      paymentMethodType: 'SAVINGS',
      paymentSource: count % 10 ? 'UPI' : PaymentSource.BILLS,
      payeeVpa: `payee${count % 90}@kavora`,
      payeeName: `Payee ${count % 90}`,
      payeeContactNumber: `98765${String(count % 90).padStart(5, '0')}`,
      payeeBankName: 'HDFC Bank',
      payeeBankCode: '607152',
      payeeBankMaskedAccountNumber: `XX44${count % 90}`,
      payerVpa: '9000000001@kavora',
      payerName: 'Asha Rao',
      payerBankName: 'State Bank of India',
      payerBankCode: '508548',
      payerBankMaskedAccountNumber: 'XX1001',
      rewardsCashback: 0,
      remarks: 'Lunch',
      upiRequestId: `KV${count}`,
      upiReferenceId: `6355${count}`,
      statusCode: '00',
      purposeCode: '00',
    };
  });
}

/**
 * Stores the phone's contacts in the app's table, and marks some of them as known to the server.
 */
async function fillContacts(size: number, invitable: number): Promise<void> {
  const { Permissions, ContactsModule } = window.phone.modules;
  Permissions.change({ results: { 'android.permission.READ_CONTACTS': 'granted' } });
  ContactsModule.change({ size });
  const module = nativeModule('ContactsModule');
  await module.syncContacts();
  const contacts = JSON.parse(await module.fetchUserContacts(true)) as DeviceContact[];
  const numbers = new Set(contacts.flatMap(({ number }) => tenDigitsOf(number) ?? []));
  await module.updateContacts(
    [...numbers]
      .slice(0, invitable)
      .map((sanitizedNumber) => ({ sanitizedNumber, isWhitelisted: true })),
  );
}

let fetchContacts: () => void;

/** The time from the phone's answer until the contacts are in the state. */
async function loadContacts(): Promise<number> {
  const contacts = await nativeModule('ContactsModule').fetchUserContacts(true);
  const answer = Promise.withResolvers<string>();
  window.phone.answer('ContactsModule', 'fetchUserContacts', answer.promise);
  // The state ignores contacts that it already holds.
  store.dispatch(updateContacts([]));
  const held = () => getContacts(store.getState()).contacts;
  const before = held();
  const loaded = new Promise<void>((resolve) => {
    const stop = store.subscribe(() => {
      if (held() !== before) {
        stop();
        resolve();
      }
    });
  });
  fetchContacts();
  return timeOf(() => {
    answer.resolve(contacts);
    return loaded;
  });
}

async function timeOf(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

async function paint(size: number): Promise<number> {
  const answer = newPayments(size);
  const newest = `₹${answer.at(-1)?.amount}`;
  let end: number | undefined;
  void writeTransactionsToDb(answer).then(() => (end = performance.now()));
  // Frames are also requested during the write, because an idle browser would start the next one at
  // once.
  while (!document.body.textContent.includes(newest)) {
    await new Promise(requestAnimationFrame);
  }
  // The frame is painted before the next task.
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - (end ?? NaN);
}
