import '@/app/features';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import type { SendMoneyRequestContext } from '@/network/wire/payment';
import { toPayeeStaticDetails } from '@/people/payees/PayeeStaticDetails';
import type { PayeeOnPage } from './amountPage';
import { fetchQrParsedDataBasedOnMode, isPayable } from './payeeByMode';
import {
  bankOfPayee,
  hasLostOrder,
  newestAnswer,
  payeeOnPage,
  paymentOnRoute,
  type PayeeKnowledge,
} from './payeeOnPage';

const terms = { amount: '5', editable: false, upiRequestId: 'r', mcc: '5411', payeeName: 'Power' };
const read = { amount: '5', amountDisabled: true, upiRequestId: 'r', mcc: '5411' };

test.each<[SendMoneyRequestContext, PayeeOnPage, boolean]>([
  [{ mode: 'VPA', paymentAddress: 'a@b', ...terms }, { vpa: 'a@b', ...read }, true],
  [{ mode: 'UPI_NUMBER', paymentAddress: '12345678' }, { vpa: '12345678' }, true],
  [
    { mode: 'CONTACT', paymentAddress: '+91 98765 00001', ...terms },
    { number: '9876500001' },
    true,
  ],
  [{ mode: 'MOBILE_NUMBER' }, { number: '' }, false],
  [
    { mode: 'BILLS', paymentAddress: 'a@b', description: 'May', ...terms },
    { name: 'Power', description: 'May', ...read },
    true,
  ],
  [
    { mode: 'SCAN', paymentAddress: 'upi://pay?pa=a@b&am=7', source: 'GALLERY', ...terms },
    { vpa: 'a@b', amount: '7', source: 'GALLERY' },
    true,
  ],
  [{ mode: 'INTENT', paymentAddress: 'upi://pay?am=7' }, { source: 'CAMERA' }, false],
  [{ mode: 'SCAN', paymentAddress: 'upi://mandate?pa=a@b' }, { source: 'CAMERA' }, false],
  [{ mode: 'SCAN', paymentAddress: 'a@b' }, { source: 'CAMERA' }, false],
  [{ mode: 'SCAN', paymentAddress: 'upi://pay?pa=a@b&pa=c@d' }, { source: 'CAMERA' }, false],
  [{ paymentAddress: 'a@b' }, {}, false],
])('%j names the payee %j', (context, expected, canBePaid) => {
  const payee = fetchQrParsedDataBasedOnMode(context);
  expect(payee).toMatchObject(expected);
  expect(isPayable(payee, context.mode)).toBe(canBePaid);
});

test.each([
  ['Gr.0-c_er@Kavora.1', true],
  ['gr\u043Ecer@kavora', false],
  ['grocer\u200B@kavora', false],
  ['\u202Egrocer@kavora', false],
  ['\u212Aavi@kavora', false],
  ['gro cer@kavora', false],
  ['grocer@kavora\n', false],
  ['grocer@bank@kavora', false],
  ['@kavora', false],
])('whether a code with the address %j can be paid: %s', (vpa, canBePaid) => {
  const paymentAddress = `upi://pay?pa=${encodeURIComponent(vpa)}&pn=Grocer`;
  const payee = fetchQrParsedDataBasedOnMode({ mode: 'SCAN', paymentAddress });
  expect(payee.vpa).toBe(canBePaid ? vpa : undefined);
  expect(isPayable(payee, 'SCAN')).toBe(canBePaid);
});

type Answer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_STATIC'>;
const type = 'KVUPI__PAYEE_DETAILS_STATIC';
const changed: Answer = {
  type,
  dataSyncStatus: true,
  hasDataChanged: true,
  digest: 'd2',
  vpa: 'a@b',
  name: 'New',
  mcc: '5411',
};
const unchanged: Answer = { type, dataSyncStatus: true, hasDataChanged: false };
const cached = toPayeeStaticDetails({ digest: 'd1', vpa: 'a@b', name: 'Known', mcc: '0000' }, 0);

test.each<
  [string, Partial<PayeeKnowledge>, string | undefined, string | null | undefined, boolean]
>([
  ['only the code names them', {}, 'Code', 'Code', true],
  ['the phone has stored their details', { cached }, 'Known', 'Known', true],
  ['the server has newer details', { cached, answer: changed }, 'New', 'New', true],
  ['the server reports no change', { cached, answer: unchanged }, 'Known', 'Known', true],
  ['the server has no name for them', { answer: { ...changed, name: '' } }, 'Code', '', true],
  [
    'the server’s details have no version',
    { answer: { ...changed, digest: '' } },
    'Code',
    null,
    true,
  ],
  ['the payment is a bill', { mode: 'BILLS', cached }, 'Code', 'Known', true],
  [
    'their category takes no credit cards and nothing else is known',
    { isRisky: true },
    'Code',
    'Code',
    false,
  ],
  [
    'their category takes no credit cards, but the phone knows them',
    { isRisky: true, cached },
    'Known',
    'Known',
    true,
  ],
  [
    'their category takes no credit cards, but the server has confirmed them',
    { isRisky: true, answer: unchanged },
    'Code',
    'Code',
    true,
  ],
  ['the payment names no address', { payee: { name: 'Code' } }, undefined, null, false],
])('the page shows the right payee when %s', (_, known, name, ranked, isReady) => {
  const payee = { vpa: 'a@b', name: 'Code' };
  const shown = payeeOnPage({ payee, mode: 'SCAN', isRisky: false, ...known });
  expect([shown.payee.name, shown.details && shown.details.name, shown.isReady]).toEqual([
    name,
    ranked,
    isReady,
  ]);
});

test.each([
  ['the first answer counts', undefined, unchanged, unchanged],
  ['changed details replace an earlier answer', unchanged, changed, changed],
  ['an answer without changes doesn’t replace changed details', changed, unchanged, changed],
  [
    'a failure doesn’t replace changed details',
    changed,
    { ...changed, dataSyncStatus: false },
    changed,
  ],
  ['a failure doesn’t count', undefined, { ...changed, dataSyncStatus: false }, undefined],
])('%s', (_, before, answer, expected) => {
  expect(newestAnswer(before, answer)).toBe(expected);
});

test.each([
  ['a fresh bank status from the phone is used', true, undefined, 'UP'],
  ['an outdated bank status is ignored', false, undefined, undefined],
  [
    'an outdated bank status is used if the server confirms it',
    false,
    { hasDataChanged: false },
    'UP',
  ],
  [
    'a new bank status from the server replaces the stored one',
    true,
    { hasDataChanged: true, bankStatus: 'LOW_SUCCESS_RATE' },
    'LOW_SUCCESS_RATE',
  ],
] as const)('%s', (_, isFresh, answer, expected) => {
  const response = answer && { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC' as const, ...answer };
  expect(bankOfPayee({ bankStatus: 'UP', isFresh }, response)).toBe(expected);
});

const scan = { mode: 'SCAN', paymentAddress: 'upi://pay?pa=a@b', source: 'GALLERY' } as const;
const { source: _source, ...named } = scan;
const declined = { failedTxnResponseContext: {} };

test.each([
  ['the same payment stays', scan, undefined, 'GALLERY', 1],
  ['the payment stays after a decline', named, declined, 'GALLERY', 1],
  [
    'the payment stays when the user wants to pay less',
    named,
    { focusAmountField: true },
    'GALLERY',
    1,
  ],
  ['another visit for the same payee is a new payment', named, undefined, undefined, 2],
  [
    'the decline of another payee’s payment is a new payment',
    { ...named, paymentAddress: 'c@d' },
    declined,
    undefined,
    2,
  ],
])('on an open page, %s', (_, requestContext, requestParams, source, key) => {
  const before = paymentOnRoute({ requestContext: scan });
  const next = paymentOnRoute({ requestContext, requestParams }, before);
  expect([next.context.source, next.key]).toEqual([source, key]);
  expect(paymentOnRoute({ requestContext, requestParams }, next)).toBe(next);
});

test('a mobile number is recognised whether it comes as a number or as a text', () => {
  const to = (paymentAddress: unknown) => ({ requestContext: { mode: 'CONTACT', paymentAddress } });
  const before = paymentOnRoute(to(9876500001));
  const next = paymentOnRoute({ ...to('9876500001'), requestParams: declined }, before);
  expect(next.key).toBe(before.key);
});

const order = {
  mode: 'BILLS',
  paymentAddress: 'a@b',
  upiRequestId: 'r1',
  payeeName: 'Power',
} as const;
const otherOrder = { ...order, upiRequestId: 'r2' };
const bill = { mode: 'BILLS', paymentAddress: 'a@b' } as const;

test.each([
  ['its order', undefined, order, 'r1', 1],
  ['its order, even if the open page is for another one', otherOrder, order, 'r1', 2],
  ['no order if the app doesn’t know it', undefined, undefined, undefined, 1],
])('the page of a declined bill has %s', (_, onPage, context, upiRequestId, key) => {
  const before = onPage && paymentOnRoute({ requestContext: onPage });
  const started = context && { context, amount: '299', note: '' };
  const route = { requestContext: bill, requestParams: declined, screenParams: { started } };
  const next = paymentOnRoute(route, before);
  expect([next.context.upiRequestId, next.key]).toEqual([upiRequestId, key]);
  expect(next.entered?.amount).toBe(upiRequestId && '299');
  expect(hasLostOrder(next.context, declined)).toBe(!upiRequestId);
  expect(hasLostOrder(next.context, undefined)).toBe(false);
});
