/*
 * Runs accountsAfter on a table of short texts: the rows held before, the items of the answer and
 * the rows expected after. One parser reads all three, so the result can be compared with toEqual,
 * which checks the order of the accounts too.
 */
import { accountsAfter } from './accountsAfter';

const NOW = 9;
/** "B1:a" is account B1 with the digest "a", last confirmed at 1; "B1:a!" one confirmed now. */
const accounts = (text: string) =>
  text.split(' ').flatMap((account) => {
    const [, bankAccountUniqueId, digest, isNew] = /^(\w+):(\w*)(!?)$/.exec(account) ?? [];
    const lastUpdatedAt = isNew ? NOW : 1;
    return bankAccountUniqueId
      ? { bankAccountUniqueId, digest: digest ?? '', lastUpdatedAt, softTTL: 0, hardTTL: 0 }
      : [];
  });

test.each([
  ['new accounts come last', 'B1:a', 'B2:b B1:a', 'B1:a! B2:b!'],
  ['changed ones keep their place', 'B1:a B2:b', 'B2:b B1:c', 'B1:c! B2:b!'],
  ['those that the answer lacks go', 'B1:a B2:b B3:c', 'B2:b', 'B2:b!'],
  ['an empty answer empties the half', 'B1:a B2:b', '', ''],
  ['one that is named without data stays as it is', 'B1:a B2:b', 'B1: B2:b B3:', 'B1:a B2:b!'],
  ['of two rows the first counts', 'B1:a B1:b B2:c', 'B1: B2:c', 'B1:a B2:c!'],
  ['of two items the later counts', 'B1:a', 'B1:b B2:c B1:d B2:e', 'B1:d! B2:e!'],
])('%s', (_, before, answer, after) => {
  // With dataSyncStatus set on all items, only an empty digest, as in "B1:", makes an item name
  // its account without bringing data.
  const items = accounts(answer).map((item) => ({ ...item, dataSyncStatus: true }));
  const toEntry = ({ dataSyncStatus: _status, ...item }: (typeof items)[number], time: number) => ({
    ...item,
    lastUpdatedAt: time,
  });
  expect(accountsAfter(accounts(before), items, toEntry, NOW)).toEqual(accounts(after));
});
