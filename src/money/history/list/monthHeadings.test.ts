import { formatTxnList } from './monthHeadings';

test('the first transaction of each month has a heading above it', () => {
  const [january, december] = [{ title: "January '25" }, { title: "December '24" }];
  const row = (id: string, month: number) => ({
    id,
    epochTimestamp: new Date(2025, month, 5).getTime(),
  });
  const [c, b, a] = [row('c', 0), row('b', 0), row('a', -1)];
  expect(formatTxnList([c, b, a])).toEqual([january, c, b, december, a]);
  expect(formatTxnList([])).toEqual([]);
});
