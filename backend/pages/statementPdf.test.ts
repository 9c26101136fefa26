import { createBank } from '../ledger/bank';
import { createLedger } from '../ledger/createLedger';
import { writeStatement } from './statementPdf';

test('a statement lists the payments of its days, as many pages as that takes', () => {
  const ledger = createLedger(createBank());
  const times = [
    '2026-12-01T18:29Z',
    '2026-12-01T18:31Z',
    '2026-12-03T18:29Z',
    '2026-12-03T18:31Z',
  ];
  times.forEach((time) =>
    ledger.add({ status: 'SUCCESS', payeeName: 'Café (old)', epochTimestamp: Date.parse(time) }),
  );
  const listed = (pdf: string) => pdf.match(/KV\d+/g);
  const file = writeStatement(ledger.list(), '2026-12-02', '2026-12-03').toString('latin1');
  expect(listed(file)).toEqual(['KV3', 'KV2']);
  expect(file).toContain('(Paid to Café \\(old\\))');

  const many = Array.from({ length: 100 }, () => ledger.list()[1]!);
  const long = writeStatement(many, '2026-12-02', '2026-12-03').toString('latin1');
  expect(listed(long)).toHaveLength(100);
  expect(long).toContain('/Count 3');
  // Viewers find each object by its place in the file.
  const places = [...long.matchAll(/^(\d{10}) 00000 n /gm)].map(([, place]) => Number(place));
  expect(places.map((place) => Number.parseInt(long.slice(place), 10))).toEqual(
    places.map((_, index) => index + 1),
  );
});
