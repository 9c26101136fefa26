import { createRequire } from 'node:module';
import { buffer } from 'node:stream/consumers';
import { fullDayOf } from '../builders/day.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { wordsFor } from './paymentWords.ts';

/** Writes a PDF that lists the payments from the first day to the last one. */
export async function writeStatement(
  payments: readonly Payment[],
  from = '2025-01-01',
  to = isoDay.format(Date.now()),
): Promise<Buffer> {
  // The library takes long to load and is rarely needed, so it is imported only here.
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

/** The app's own font, because the fonts that are built into PDF have no rupee sign. */
const font = createRequire(import.meta.url).resolve(
  '@expo-google-fonts/anek-latin/400Regular/AnekLatin_400Regular.ttf',
);

/** The rows of the statement. Both days are included, and written like "2026-12-25". */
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

// Days in this form, such as "2026-12-25", can be compared as strings.
const isoDay = new Intl.DateTimeFormat('en-CA', { dateStyle: 'short', timeZone: 'Asia/Kolkata' });
