import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { pageAfterRefusal, startedPayment } from './startedPayment';

let mockPage: Partial<PageRouteParams> | undefined;
jest.mock('@/navigation/place', () => ({ pageInFront: () => ({ params: mockPage }) }));

const bill = { mode: 'BILLS', paymentAddress: 'power@kavora', upiRequestId: 'r1' } as const;
const pay = (params: Record<string, unknown>): Action => ({
  type: 'KVUPI__SEND_MONEY_INIT_V2',
  params,
});
const onPage = { ...bill, payeeName: 'Power' };

test.each([
  ['what its amount page knows about the payee', { requestContext: onPage }, 'Power'],
  [
    'what that page knows from an earlier decline',
    { screenParams: { started: { context: onPage } } },
    'Power',
  ],
  [
    'its own order if the page is for another one',
    { requestContext: { ...onPage, upiRequestId: 'r2' } },
    undefined,
  ],
])('a started payment keeps %s', (_, page, payeeName) => {
  mockPage = page;
  const started = startedPayment(pay({ ...bill, amount: '299.00', note: 'May' }));
  expect(started).toMatchObject({ context: bill, amount: '299', note: 'May' });
  expect(started?.context.payeeName).toBe(payeeName);
});

test('an operation without a payee is no payment', () => {
  expect(startedPayment(pay({ bankAccountUniqueId: 'B1' }))).toBeUndefined();
});

test('a page that opens again after a refusal has what was typed, and no earlier decline', () => {
  const context = { from: 'B1' };
  const page = {
    url: '/a',
    requestParams: { requestContext: context, failedTxnResponseContext: {} },
  };
  const started = { context: bill, amount: '299', note: 'May' };
  expect(pageAfterRefusal(page, { retAction: pay(bill), screenParams: { started } })).toEqual({
    url: '/a',
    requestContext: context,
    screenParams: { started },
  });
  // The server fills the form that adds money to the wallet.
  expect(
    pageAfterRefusal(page, { retAction: pay({ amount: '100.00', autoLoadEnabled: true }) }),
  ).toEqual({
    url: '/a',
    requestContext: { ...context, amount: '100', autoLoadEnabled: true },
    screenParams: {},
  });
});
