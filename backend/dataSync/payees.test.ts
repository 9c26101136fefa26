import { createState } from '../BackendState';
import { createNewUser } from '../session/users';
import { knownPayees, payeeAt, payeeOf, payeeWithNumber } from './payees';

test('no payee has a name with capitals that the app would write small, as in "Bsnl"', () => {
  const names = knownPayees(createState()).map(({ name }) => name);
  expect(names.filter((name) => /[A-Z]{2}/.test(name))).toEqual([]);
});

test('a number leads to the user who has signed up with it, even if a sample payee had it', () => {
  const state = createState();
  const addressOf = (number: string) => payeeWithNumber(state, number)?.vpa;
  expect(['9876512345', '9876543210'].map(addressOf)).toEqual(['naina@kavora', undefined]);

  state.users.push(
    createNewUser(state.bank, '9876512345'),
    createNewUser(state.bank, '9876543210'),
  );
  expect(['9876512345', '9876543210'].map(addressOf)).toEqual([
    '9876512345@kavora',
    '9876543210@kavora',
  ]);
  expect(payeeAt(state, state.users[0]!.records, 'naina@kavora')).toMatchObject({
    name: 'Naina Sethi',
    mobileNumber: undefined,
  });
});

const shop = 'upi://pay?pa=Paytmqr2810@paytm';
const bharatQr = (name: string) =>
  `00020101021126280010A00000052401${'10shop1@bank'}59${String(name.length).padStart(2, '0')}${name}`;

test.each([
  [`${shop}&pn=Sharma%20General%20Store`, 'Sharma General Store'],
  [shop, 'Paytmqr2810'],
  [bharatQr('SHARMA GENERAL STORE'), 'SHARMA GENERAL STORE'],
  // The server knows this payee.
  ['upi://pay?pa=Meera@kavora&pn=Sharma', 'Meera Iyer'],
  // A name is outside input.
  [`${shop}&pn=%20Tea%0A%09%26%20%3Cb%3Emilk%3C/b%3E%20`, 'Tea & <b>milk</b>'],
  [`${shop}&pn=%E2%80%AEerots%00%E2%80%8B`, 'erots'],
  [`${shop}&pn=${encodeURIComponent('क्‍ष')}`, 'क्‍ष'],
  [`${shop}&pn=%E2%80%8D%20-`, 'Paytmqr2810'],
  [`${shop}&pn=Self%20pay`, 'Paytmqr2810'],
  [`${shop}&pn=${'Shop '.repeat(30)}`, 'Shop '.repeat(10).trim()],
])('the payee of the code %j is called %j, also when only the address is given', (code, name) => {
  const state = createState();
  const { records } = state.users[0]!;
  const payee = payeeOf(state, records, 'SCAN', code);
  expect(payee?.name).toBe(name);
  expect(payeeAt(state, records, payee?.vpa ?? '')).toEqual(payee);
});

test('the first name of an address is kept, and only for the user who has opened its code', () => {
  const state = createState();
  const [asha, kabir] = state.users.map(({ records }) => records);
  payeeOf(state, asha!, 'SCAN', `${shop}&pn=Sharma`);
  payeeOf(state, kabir!, 'SCAN', `${shop}&pn=Tax%20Office`);
  payeeOf(state, asha!, 'SCAN', `${shop}&pn=Sharma%20Stores`);
  expect(payeeAt(state, asha!, 'paytmqr2810@paytm').name).toBe('Sharma');
});
