/*
 * Feeds mergeAccounts from a table in which the rows before, the server's items and the expected
 * rows are written in one notation and read by one parser. The "!" in the last column shows which
 * accounts the answer confirmed.
 */
import { mergeAccounts } from './mergeAccounts';

const NOW = 9;
/** "B1:a" is account B1 with the digest "a", last confirmed at 1; "B1:a!" was confirmed now. */
const accounts = (text: string) =>
  text.split(' ').flatMap((account) => {
    // The empty text splits into one empty string, which doesn't match the pattern, so it stands
    // for no accounts instead of one without an id.
    const [, bankAccountUniqueId, digest, isNew] = /^(\w+):(\w*)(!?)$/.exec(account) ?? [];
    const lastUpdatedAt = isNew ? NOW : 1;
    return bankAccountUniqueId
      ? { bankAccountUniqueId, digest: digest ?? '', lastUpdatedAt, softTTL: 0, hardTTL: 0 }
      : [];
  });

test.each([
  ['new accounts come last', 'B1:a', 'B2:b B1:a', 'B1:a! B2:b!'],
  ['changed accounts keep their place', 'B1:a B2:b', 'B2:b B1:c', 'B1:c! B2:b!'],
  ['accounts that the answer lacks are removed', 'B1:a B2:b B3:c', 'B2:b', 'B2:b!'],
  ['an empty answer removes all accounts', 'B1:a B2:b', '', ''],
  [
    'an account that is named without data stays as it is',
    'B1:a B2:b',
    'B1: B2:b B3:',
    'B1:a B2:b!',
  ],
  ['the first of two rows for one account counts', 'B1:a B1:b B2:c', 'B1: B2:c', 'B1:a B2:c!'],
  ['the last of two items for one account counts', 'B1:a', 'B1:b B2:c B1:d B2:e', 'B1:d! B2:e!'],
])('%s', (_, before, answer, after) => {
  const items = accounts(answer).map((item) => ({ ...item, dataSyncStatus: true }));
  const toEntry = ({ dataSyncStatus: _status, ...item }: (typeof items)[number], time: number) => ({
    ...item,
    lastUpdatedAt: time,
  });
  expect(mergeAccounts(accounts(before), items, toEntry, NOW)).toEqual(accounts(after));
});
