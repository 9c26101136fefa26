import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { dataChanges } from '../actions/changeData';
import { createUsers, type User } from '../session/users';
import { answerDataSync } from './answerDataSync';

const [asha, kabir] = createUsers() as [User, User];

const current = {
  dataSyncStatus: true,
  digest: expect.any(String),
  softTTL: 1_800_000,
  hardTTL: 43_200_000,
};
const changed = { ...current, hasDataChanged: true };
const forgotten = { dataSyncStatus: true, invalidate: true };
const meera = { paymentAddress: 'meera@kavora' };
const stranger = { paymentAddress: 'nobody@kavora' };

test.each<[DataSyncRequest, object]>([
  [
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
    {
      bankAccounts: [
        { ...current, bankName: 'State Bank of India', maskedAccountNumber: 'XX1001' },
        { ...current, bankName: 'HDFC Bank', maskedAccountNumber: 'XX1002' },
        { ...current, bankName: 'Kotak Bank', maskedAccountNumber: 'XX1003' },
      ],
    },
  ],
  [
    // Only one is stale, but an account that isn't named would be gone.
    {
      type: 'KVUPI__PAYER_ACCOUNT_DYNAMIC',
      bankAccounts: [{ bankAccountUniqueId: 'B2', digest: 'old' }],
      mandatory: false,
    },
    {
      bankAccounts: ['B1', 'B2', 'B3'].map((bankAccountUniqueId) => ({
        ...current,
        bankAccountUniqueId,
        bankStatus: 'UP',
      })),
    },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...meera },
    { ...changed, name: 'Meera Iyer' },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', ...meera },
    { ...changed, bankStatus: 'UP' },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...stranger },
    { vpa: 'nobody@kavora', ...forgotten },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', ...stranger },
    { vpa: 'nobody@kavora', ...forgotten },
  ],
  [
    { type: 'KVUPI__PHONE_TO_VPA', mobileNumber: '9876500001' },
    { ...changed, mobile: '9876500001', vpa: 'ravi@kavora', name: 'Ravi Menon' },
  ],
  [{ type: 'KVUPI__PHONE_TO_VPA', mobileNumber: '9000000009' }, { dataSyncStatus: false }],
  [
    { type: 'KVUPI__TRANSACTION', policy: 'FRESH', orderBy: 'DESC', limit: 1, from: 'APP' },
    { dataSyncStatus: true, hasMoreData: true, txnDetailsData: [{ transactionId: 'T200' }] },
  ],
  [
    { type: 'KVCBC__WHITELISTED_CONTACTS', phoneNo: asha.mobileNumber },
    {
      whitelistedContacts: [
        { mobileNumber: '9876500001', kvUserId: 'U1' },
        { mobileNumber: '9876500002', kvUserId: 'U2' },
        { mobileNumber: '9876500003', kvUserId: 'U3' },
      ],
    },
  ],
])('%j', (request, answer) => {
  expect(answerDataSync([request], asha.records)).toMatchObject([
    { type: request.type, ...answer },
  ]);
});

test.each<DataSyncRequest>([
  { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...meera },
  { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', ...meera },
  { type: 'KVUPI__PHONE_TO_VPA', mobileNumber: '9876500001' },
])('what the phone holds is confirmed: %j', (request) => {
  const [first] = answerDataSync([request], asha.records) as [
    DataSyncResponse & { digest: string },
  ];
  const repeat = { ...request, digest: first.digest } as DataSyncRequest;
  expect(answerDataSync([repeat], asha.records)).toEqual([{ ...first, hasDataChanged: false }]);
});

test('what the user came for last is the tab of the last minute, else UPI', () => {
  const intentAfter = (minutes: number) => {
    const tabVisit = { intent: 'CARD', time: Date.now() - minutes * 60_000 } as const;
    return answerDataSync([{ type: 'KVUPI__USER_INTENT', mandatory: true }], {
      ...kabir.records,
      tabVisit,
    });
  };
  expect([intentAfter(0.5), intentAfter(1.5)]).toEqual([
    [{ type: 'KVUPI__USER_INTENT', recentUserIntent: 'CARD' }],
    [{ type: 'KVUPI__USER_INTENT', recentUserIntent: 'UPI' }],
  ]);
});

test('who has no account and no payments gets empty lists', () => {
  const requests: DataSyncRequest[] = [
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
    { type: 'KVUPI__TRANSACTION', policy: 'FRESH', orderBy: 'ASC', limit: 30, from: 'APP' },
  ];
  expect(answerDataSync(requests, kabir.records)).toMatchObject([
    { bankAccounts: [] },
    { txnDetailsData: [], hasDataChanged: false, hasMoreData: false },
  ]);
});

test('what happens at the server shows in the next answers', () => {
  const { records } = asha;
  Object.values(dataChanges).forEach((change) => change(asha));
  expect(
    answerDataSync(
      [
        { type: 'KVUPI__TRANSACTION', policy: 'FRESH', orderBy: 'DESC', limit: 10, from: 'APP' },
        { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
        { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...meera },
      ],
      records,
    ),
  ).toMatchObject([
    {
      txnDetailsData: [
        { transactionId: 'T201', amount: 250, payerName: 'Meera Iyer', payeeName: 'Asha Rao' },
        ...Array.from({ length: 9 }, () => ({ status: expect.not.stringMatching('PENDING') })),
      ],
    },
    { bankAccounts: [{ bankName: 'State Bank of India' }, { bankName: 'New Kotak Bank' }] },
    forgotten,
  ]);
});
