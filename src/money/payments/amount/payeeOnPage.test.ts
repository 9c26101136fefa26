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

const declined = { failedTxnResponseContext: {} };
const bill = { mode: 'BILLS', paymentAddress: 'a@b' } as const;
const order = { ...bill, upiRequestId: 'r1', payeeName: 'Power' };

test.each([
  ['its order', order, 'r1'],
  ['no order if the app doesn’t know it', undefined, undefined],
])('the page of a declined bill has %s', (_, context, upiRequestId) => {
  const started = context && { context, amount: '299', note: '' };
  const page = paymentOnRoute({ requestContext: bill, screenParams: { started } });
  expect(page.context.upiRequestId).toBe(upiRequestId);
  expect(page.entered?.amount).toBe(upiRequestId && '299');
  expect(hasLostOrder(page.context, declined)).toBe(!upiRequestId);
  expect(hasLostOrder(page.context, undefined)).toBe(false);
});
