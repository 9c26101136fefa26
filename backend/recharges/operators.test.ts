import { createState } from '../BackendState';
import { createNewUser } from '../session/users';
import { circles, networkOf } from './operators';

test.each([
  ['AIRTEL', 'Airtel'],
  ['Jio 4G', 'Jio'],
  ['Vi India', 'Vi'],
  // Without a name that says something, the operator follows from the number.
  ['Android', 'Jio'],
  [undefined, 'Jio'],
])('a user with the SIM card %j is a customer of %s', (simName, name) => {
  const state = createState();
  state.users.push({ ...createNewUser(state.bank, '9876512345'), simName });
  expect(networkOf(state, '9876512345')).toMatchObject({ operator: { name } });
});

test('every number has a circle, and an operator that works there', () => {
  const state = createState();
  for (let ending = 10; ending < 110; ending += 1) {
    const { operator, circle } = networkOf(state, `98765000${String(ending).slice(-2)}`);
    expect(circles).toContain(circle);
    expect(['Airtel', 'Jio', 'Vi']).toContain(operator.name);
  }
});
