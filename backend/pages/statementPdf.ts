import { createRequire } from 'node:module';
import { buffer } from 'node:stream/consumers';
import { fullDayOf } from '../builders/day.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { wordsFor } from './paymentWords.ts';

/** A PDF with the payments of these days. */
export async function writeStatement(
  payments: readonly Payment[],
  from = '2025-01-01',
  to = isoDay.format(Date.now()),
): Promise<Buffer> {
  // It takes long to load, and few ask for a statement.
  const { default: PDFDocument } = await import('pdfkit');
  const rows = rowsBetween(payments, from, to);
  const document = new PDFDocument({ size: 'A4', margin: 40, font });
  document
    .fontSize(16)
    .text(`Kavora: payments from ${nameOf(from)} to ${nameOf(to)}`)
    .moveDown();
  document.fontSize(10);
  if (rows.length > 0) {
    document.table({
      columnStyles: [70, '*', 80, 80],
      defaultStyle: { border: [0, 0, 0.5, 0], borderColor: '#EAECF0', padding: 6 },
      data: rows,
    });
  } else {
    document.text('There are none.');
  }
  document.end();
  return buffer(document);
}

const nameOf = (day: string) => fullDayOf(Date.parse(day));

/** The app's own font: those that are built into PDF have no rupee sign. */
const font = createRequire(import.meta.url).resolve(
  '@expo-google-fonts/anek-latin/400Regular/AnekLatin_400Regular.ttf',
);

/** What the statement says of each payment. Both days, such as "2026-12-25", are included. */
export function rowsBetween(payments: readonly Payment[], from: string, to: string): string[][] {
  return payments.flatMap((payment) => {
    const day = isoDay.format(payment.epochTimestamp);
    const { verb, preposition, other, sum } = wordsFor(payment);
    return day >= from && day <= to
      ? [
          [
            fullDayOf(payment.epochTimestamp),
            `${verb} ${preposition} ${other}`,
            sum,
            payment.upiRequestId,
          ],
        ]
      : [];
  });
}

// In this form days can be compared as texts.
const isoDay = new Intl.DateTimeFormat('en-CA', { dateStyle: 'short', timeZone: 'Asia/Kolkata' });
