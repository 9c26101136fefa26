import { payees } from './payees';

test('no payee has a name with capitals that the app would write small, as in "Bsnl"', () => {
  expect(payees.map(({ name }) => name).filter((name) => /[A-Z]{2}/.test(name))).toEqual([]);
});
