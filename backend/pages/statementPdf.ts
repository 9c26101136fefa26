import type { Payment } from '../ledger/createLedger.ts';
import { wordsFor } from './paymentWords.ts';

/** A PDF with the payments of these days, both included, each as "2026-12-25". */
export function writeStatement(payments: readonly Payment[], from = '', to = ''): Buffer {
  const rows = payments.flatMap((payment) => {
    const day = isoDay.format(payment.epochTimestamp);
    return day >= from && day <= to ? [rowOf(day, payment)] : [];
  });
  const heading = [[`Kavora: payments from ${from} to ${to}`], []];
  return writePdf([...heading, ...(rows.length > 0 ? rows : [['There are none']])]);
}

function rowOf(day: string, payment: Payment): string[] {
  const { verb, preposition, other, sum } = wordsFor(payment);
  return [day, `${verb} ${preposition} ${other}`, sum, payment.upiRequestId];
}

// In this form days can be compared as texts.
const isoDay = new Intl.DateTimeFormat('en-CA', { dateStyle: 'short', timeZone: 'Asia/Kolkata' });

/** Where the columns begin, on a page of 595 × 842 points. */
const columns = [40, 110, 400, 490];
const ROWS_ON_PAGE = 45;

/** The simplest file that viewers open: texts in a font that all of them have. */
function writePdf(rows: readonly string[][]): Buffer {
  const pages = Array.from({ length: Math.ceil(rows.length / ROWS_ON_PAGE) }, (_, index) =>
    rows.slice(index * ROWS_ON_PAGE, (index + 1) * ROWS_ON_PAGE),
  );
  const numberOf = (page: number) => 4 + 2 * page;
  const kids = pages.map((_, page) => `${numberOf(page)} 0 R`).join(' ');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${kids}] /Count ${pages.length} >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...pages.flatMap((page, index) => {
      const content = page.flatMap(drawRow).join('\n');
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${numberOf(index) + 1} 0 R /Resources << /Font << /F1 3 0 R >> >> >>`,
        `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
      ];
    }),
  ];

  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}`;
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file + table + end, 'latin1');
}

const drawRow = (row: string[], line: number) =>
  row.map((text, column) => {
    const place = `${columns[column]} ${790 - line * 16}`;
    return `BT /F1 10 Tf ${place} Td (${printable(text)}) Tj ET`;
  });

/** The font has neither the sign of the rupee nor letters from outside of Western Europe. */
const printable = (text: string) =>
  text
    .replace('₹', 'Rs ')
    .replace(/[^ -~\u00A0-\u00FF]/g, '?')
    .replace(/[\\()]/g, '\\$&');
