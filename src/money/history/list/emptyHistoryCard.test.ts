import { getFailCardData } from './emptyHistoryCard';

test.each([
  [undefined, 'No transactions yet!'],
  ['BILLS', 'No recharge history yet!'],
])('an empty history with the source %p says "%s"', (source, title) => {
  expect(getFailCardData(source).title.text).toBe(title);
});
