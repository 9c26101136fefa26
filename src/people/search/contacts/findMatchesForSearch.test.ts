/*
 * Searches thirty simulated contacts and compares the names found, in the order of the phone book,
 * with the expected ones.
 */
import { phoneBook } from '@/native/simulated/contacts/phoneBook';
import { findMatchesForSearch } from './findMatchesForSearch';

const contacts = phoneBook(30);
const everybody = contacts.map(({ name }) => name);

test.each([
  ['of land', ['Office Landline', 'Land Office']],
  ['  MEERA  iy ', ['Meera Iyer']],
  ['मीरा', ['मीरा देवी']],
  ['office 98', []],
  ['98765', everybody.filter((name) => !/Jane|Landline|Bank|李|Kabir|Asha/.test(name))],
  ['+91-98765-00001', ['Ravi Menon']],
  ['91 98765 00001', ['Ravi Menon']],
  ['098765\u00A000001', ['Ravi Menon']],
  ['9876500017', ['Анна Петрова']],
  ['+65 9876500001', []],
  ['+91', everybody],
  ['  ', []],
  ['*#', []],
])('the text %j finds the contacts %j', (query, names) => {
  expect(findMatchesForSearch(query, contacts).map(({ name }) => name)).toEqual(names);
});

// A missing name is read as an empty text, which contains no word, and a missing number gives no
// digits. So each contact is found only by the part it has.
test('contacts may lack a name or a number', () => {
  const unnamed = { number: '9876500001' };
  const unnumbered = { name: 'Ravi' };
  expect(findMatchesForSearch('a', [unnamed, unnumbered])).toEqual([unnumbered]);
  expect(findMatchesForSearch('9', [unnamed, unnumbered])).toEqual([unnamed]);
});
