import { useEffect, useState } from 'react';
import { PaymentSource } from '@/db/columns';
import { database } from '@/db/database';
import type { Transaction } from '@/db/tables';
import { TransactionRepository } from '@/history/TransactionRepository';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { StoreLine } from './stores/StoreSection';

const { readTransactionsFromDb, readTransactionsFromDbQuery, writeTransactionsToDb } =
  TransactionRepository;

/** As many payments as the history shows, and asks the server for, at once. */
const PAGE = 20;
const ANSWER = 49;

/** What `npm run bench:stores` does with the stores. Each gives the milliseconds that it took. */
const measured = {
  fillLedger: (size: number) => timeOf(() => writeTransactionsToDb(newPayments(size))),
  readPayments: () => timeOf(() => readTransactionsFromDb(PAGE, 0)),
  readRecharges: () =>
    timeOf(() => readTransactionsFromDb(PAGE, 0, 'paymentSource', PaymentSource.BILLS)),
  writeAnswer: () => timeOf(() => writeTransactionsToDb(newPayments(ANSWER))),
  /** From the end of the write until its newest payment is painted. */
  paintAnswer: async () => (await paintAnswer()).time,
  /** The same in frames: 1 is the next one. */
  framesToAnswer: async () => (await paintAnswer()).frames,
};
Object.assign(globalThis, { measured });

declare global {
  interface Window {
    measured: typeof measured;
  }
}

/** The newest payments, as a history shows them. */
export function MeasuredStores() {
  const [payments, setPayments] = useState<readonly Transaction[]>([]);
  useEffect(
    () => database.liveQuery(readTransactionsFromDbQuery(PAGE, 0), setPayments, console.log),
    [],
  );
  return payments.map((payment) => <StoreLine key={payment.id}>{lineOf(payment)}</StoreLine>);
}

const lineOf = ({ payeeName, amount }: Transaction) => `₹${amount} to ${payeeName}`;

let count = 0;

/** Newer than all before them, the newest last. One in ten is a recharge. */
function newPayments(size: number): TxnDetailsItem[] {
  return Array.from({ length: size }, () => {
    count += 1;
    return {
      transactionId: `T${count}`,
      amount: count,
      currency: 'INR',
      status: 'SUCCESS',
      entryType: count % 3 ? 'DEBIT' : 'CREDIT',
      epochTimestamp: 1_700_000_000_000 + count * 3_600_000,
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

async function timeOf(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

async function paintAnswer(): Promise<{ time: number; frames: number }> {
  const answer = newPayments(ANSWER);
  const newest = lineOf(answer.at(-1) ?? {});
  let end: number | undefined;
  void writeTransactionsToDb(answer).then(() => (end = performance.now()));
  // Frames run on meanwhile: an idle browser would give one at once.
  let frames = 0;
  while (!document.body.textContent.includes(newest)) {
    await new Promise(requestAnimationFrame);
    frames += end === undefined ? 0 : 1;
  }
  // The frame is painted before the next task.
  await new Promise((resolve) => setTimeout(resolve));
  return { time: performance.now() - (end ?? NaN), frames };
}
