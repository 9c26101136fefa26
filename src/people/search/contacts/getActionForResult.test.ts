/*
 * Checks the action that choosing a contact returns, for each type of provider and three kinds of
 * action: a payment, recharge plans and one of neither kind. A spy on the timer shows whether the
 * choice also starts measuring a payment. Further tests cover payees named by a card, the forms of
 * a number, contacts without a real name and providers without an action.
 */
import type { Action } from '@/network/wire/action';
import { SearchDataProviderType } from '@/network/wire/search';
import { TimeTracker } from '@/platform/analytics/TimeTracker';
import type { ContactDetails } from './ContactDetails';
import { getActionForResult } from './getActionForResult';

/**
 * The spy is on the prototype, so it sees the calls on whichever instance the code uses. The calls
 * are cleared before each test because the tests compare the whole list of them.
 */
const startTimer = jest.spyOn(TimeTracker.prototype, 'initializeEvent');
beforeEach(() => startTimer.mockClear());

/**
 * `old` marks the parameters that came with an action. Where it is missing from an expected
 * result, the parameters were replaced and not extended.
 */
const actions = {
  pay: { type: 'NAVIGATION', url: '/amount', screenType: 'AmountInputV2', params: { old: 1 } },
  plans: {
    type: 'NAVIGATION',
    screenType: 'Recharge',
    params: { old: 1, requestContext: { type: 'KVBILLS__RECHARGE_PLAN_PAGE', circle: 'KA' } },
  },
  other: { type: 'INVITE', params: { old: 1 } },
} satisfies Record<string, Action>;

/**
 * Every provider gets the same action, so differences between the results come from the contact's
 * type alone.
 */
const providers = (searchAction?: Action) =>
  Object.values(SearchDataProviderType).map((type) => ({ type, searchAction }));

/**
 * The spaces around the name and the country code are there on purpose: the results must hold
 * "Ravi Menon" and the bare ten digits.
 */
const ravi: ContactDetails = { id: '1', name: ' Ravi Menon ', number: '+91 98765 00001' };
const number = '9876500001';
const payee = (mode: string) => ({ type: 'KVUPI__SEND_MONEY', mode, paymentAddress: number });
const plansOfRavi = {
  requestContext: {
    type: 'KVBILLS__RECHARGE_PLAN_PAGE',
    circle: 'KA',
    name: 'Ravi Menon',
    mobileNumber: number,
  },
};
const named = { mode: 'CONTACT', paymentAddress: number, mobileNumber: number };

// Each entry holds the expected parameters and then the mode with which the timer starts. Without
// a second item, the timer must not start. A contact without a type must give the same results as
// a local one.
describe.each([
  ...([undefined, 'LOCAL', 'LOCAL_REGEX', 'HYBRID_CONTACT_SEARCH'] as const).map((type) => ({
    type,
    pay: [{ requestContext: payee('CONTACT'), mobileNumber: number }, 'CONTACT'],
    plans: [plansOfRavi],
    other: [{ old: 1, ...named }],
  })),
  {
    type: 'SERVER',
    pay: [{ requestContext: payee('MOBILE_NUMBER') }, 'MOBILE_NUMBER'],
    plans: [{ old: 1, ...plansOfRavi, mode: 'MOBILE_NUMBER', paymentAddress: number }],
    other: [{ old: 1, mode: 'MOBILE_NUMBER', paymentAddress: number }],
  },
  {
    type: 'PRE_FETCHED',
    pay: [{ old: 1, mode: 'PRE_FETCHED', requestContext: payee('CONTACT') }, 'PRE_FETCHED'],
    plans: [plansOfRavi, 'PRE_FETCHED'],
    other: [{ old: 1, mode: 'PRE_FETCHED' }, 'PRE_FETCHED'],
  },
  {
    type: 'CLIENT_CONTACT_PREFETCHED',
    pay: [{ old: 1, mode: 'PRE_FETCHED', requestContext: payee('CONTACT') }, 'PRE_FETCHED'],
    plans: [
      {
        old: 1,
        mode: 'PRE_FETCHED',
        requestContext: { ...actions.plans.params.requestContext, mode: 'CONTACT' },
      },
      'PRE_FETCHED',
    ],
    other: [{ old: 1, mode: 'PRE_FETCHED', requestContext: { mode: 'CONTACT' } }, 'PRE_FETCHED'],
  },
] as const)('the action for a contact from the provider $type', ({ type, ...expected }) => {
  test.each(['pay', 'plans', 'other'] as const)('has the right parameters for "%s"', (name) => {
    const [params, timedAs] = expected[name];
    const searchAction = actions[name];
    expect(getActionForResult({ ...ravi, type }, providers(searchAction))).toEqual({
      ...searchAction,
      params,
    });
    // Comparing the full list of calls also catches a timer that starts twice, or one that starts
    // for an action that pays nobody.
    expect(startTimer.mock.calls).toEqual(
      timedAs ? [['TRANSACTION_TIME_TRACKER', { mode: timedAs }]] : [],
    );
  });
});

// A result from the server keeps the provider's action and takes only the request context from the
// contact. A prefetched card runs its own action instead, and the last case changes the mode in it
// from "VPA" to "CONTACT".
test('a payment goes to the payee whom the card names', () => {
  const requestContext = { mode: 'VPA', paymentAddress: 'ravi@kavora' };
  const own = { type: 'OWN', params: { requestContext } };
  const choose = (contact: ContactDetails) =>
    getActionForResult({ ...ravi, ...contact }, providers(actions.pay));

  expect(choose({ type: 'SERVER', requestContext, action: own })?.params).toEqual({
    requestContext,
  });
  expect(choose({ type: 'PRE_FETCHED', action: own })).toEqual({
    type: 'OWN',
    params: { mode: 'PRE_FETCHED', requestContext },
  });
  expect(choose({ type: 'CLIENT_CONTACT_PREFETCHED', action: own })).toEqual({
    type: 'OWN',
    params: { mode: 'PRE_FETCHED', requestContext: { ...requestContext, mode: 'CONTACT' } },
  });
});

// Only what can be read as a ten-digit number is shortened to that. Otherwise just "+91" and the
// outer spaces go, so the number with an extension keeps its inner spaces, and a UPI address stays
// whole.
test.each([
  ['098765 00001', number],
  ['+44 7911 123456', '+44 7911 123456'],
  ['+91 98765 00006 ext. 12', '98765 00006 ext. 12'],
  ['ravi.9876500001@kavora', 'ravi.9876500001@kavora'],
  [undefined, ''],
])('the number %j is paid as %j', (written, paid) => {
  const action = getActionForResult({ number: written }, providers(actions.pay));
  expect(action?.params).toMatchObject({
    requestContext: { paymentAddress: paid },
    mobileNumber: paid,
  });
});

test.each([undefined, null, ' ', 'New number', 'new Number'])(
  'recharge plans for a number with the name %j are fetched without a name',
  (name) => {
    const action = getActionForResult({ number, name }, providers(actions.plans));
    expect(action?.params?.requestContext).toMatchObject({ name: null, mobileNumber: number });
  },
);

// The first call has no providers at all, and the second has providers without an action. Both
// must return before the timer is touched.
test('choosing a contact does nothing if their provider has no action', () => {
  expect(getActionForResult(ravi, undefined)).toBeUndefined();
  expect(getActionForResult(ravi, providers())).toBeUndefined();
  expect(startTimer).not.toHaveBeenCalled();
});
