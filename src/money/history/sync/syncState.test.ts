import { endAfter } from './syncState';

test('the last payment of an answer is the end, unless the server has more', () => {
  const answer = (hasMoreData: boolean, ...times: number[]) => ({
    type: 'KVUPI__TRANSACTION' as const,
    txnDetailsData: times.map((time) => ({ transactionId: `T${time}`, epochTimestamp: time })),
    hasMoreData,
  });
  expect(endAfter(answer(true, 4, 3), 5)).toBe('UNKNOWN');
  expect(endAfter(answer(false, 4, 3), 5)).toBe(3);
  expect(endAfter(answer(false), 5)).toBe(5);
  expect(endAfter(answer(false), undefined)).toBeUndefined();
});
