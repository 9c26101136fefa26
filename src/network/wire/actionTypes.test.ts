import { isKnownActionType } from './actionTypes';

test.each([
  ['KVUPI__SELF_PAY', true],
  ['KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT', true],
  ['CL_CHECK_BALANCE', true],
  ['kvupi__self_pay', false],
  ['constructor', false],
  [undefined, false],
])('the type %p is a known action type: %p', (type, expected) => {
  expect(isKnownActionType(type)).toBe(expected);
});
