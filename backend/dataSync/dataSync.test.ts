import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { dataChanges } from '../actions/changeData';
import { createState } from '../BackendState';
import type { User } from '../session/users';
import { answerDataSync } from './answerDataSync';

const state = createState();
const [asha, kabir] = state.users as [User, User];

const lasting = {
  dataSyncStatus: true,
  digest: expect.any(String),
  softTTL: 60_000,
  hardTTL: 86_400_000,
};
/** These details go stale after a second, so the next screen asks for them again. */
const changing = { ...lasting, softTTL: 1000 };
const hasDataChanged = true;
const meera = { paymentAddress: 'meera@kavora' };
const stranger = { paymentAddress: 'green.grocer@okbizaxis' };

test.each<[DataSyncRequest, object]>([
  [
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
    {
      bankAccounts: ['XX1001', 'XX1002', 'XX1003', 'XX1004', 'XX1005', 'XX1006', 'XX1007', 'XX1008']
        .concat('XX2001', 'XX2002', 'XX2003')
        .map((maskedAccountNumber) => ({ ...lasting, maskedAccountNumber })),
    },
  ],
  [
    // Only one account is out of date, but the phone would delete the accounts that aren't in the
    // answer.
    {
      type: 'KVUPI__PAYER_ACCOUNT_DYNAMIC',
      bankAccounts: [{ bankAccountUniqueId: 'B2', digest: 'old' }],
      mandatory: false,
    },
    {
      bankAccounts: ['B1', 'B2', 'B3', 'B4', 'B5', 'B6', 'B7', 'B8', 'C1', 'C2', 'C3'].map(
        (bankAccountUniqueId) => ({ ...changing, bankAccountUniqueId }),
      ),
    },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...meera },
    { ...lasting, hasDataChanged, name: 'Meera Iyer', mcc: '0000' },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', ...meera },
    { ...changing, hasDataChanged, bankStatus: 'UP' },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...stranger },
    { ...lasting, hasDataChanged, vpa: 'green.grocer@okbizaxis', name: 'Green Grocer' },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', paymentAddress: 'green grocer@kavora' },
    { dataSyncStatus: false },
  ],
  [{ type: 'KVUPI__PHONE_TO_VPA', mobileNumber: '9000000009' }, { dataSyncStatus: false }],
  [
    { type: 'KVUPI__TRANSACTION', policy: 'FRESH', orderBy: 'DESC', limit: 1, from: 'APP' },
    { dataSyncStatus: true, hasMoreData: true, txnDetailsData: [{ transactionId: 'KV200' }] },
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
])('the request %j is answered from the user’s records', (request, answer) => {
  expect(answerDataSync([request], asha.records, state)).toMatchObject([
    { type: request.type, ...answer },
  ]);
});

test('the answer with the UPI address of a number also contains all details of the payee', () => {
  const mobile = '9876500001';
  const vpa = 'ravi@kavora';
  const answers = answerDataSync(
    [{ type: 'KVUPI__PHONE_TO_VPA', mobileNumber: mobile }],
    asha.records,
    state,
  );
  expect(answers).toMatchObject([
    { ...lasting, hasDataChanged, type: 'KVUPI__PHONE_TO_VPA', mobile, vpa, name: 'Ravi Menon' },
    { ...lasting, hasDataChanged, type: 'KVUPI__PAYEE_DETAILS_STATIC', vpa, name: 'Ravi Menon' },
    { ...changing, hasDataChanged, type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', vpa },
  ]);
});

test.each<[DataSyncRequest, object]>([
  [
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...meera },
    { ...lasting, vpa: 'meera@kavora' },
  ],
  [
    { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', ...meera },
    { ...changing, vpa: 'meera@kavora' },
  ],
  [
    { type: 'KVUPI__PHONE_TO_VPA', mobileNumber: '9876500001' },
    { ...lasting, mobile: '9876500001', vpa: 'ravi@kavora' },
  ],
])('data that the phone has already is confirmed but not sent again: %j', (request, confirmed) => {
  const [first] = answerDataSync([request], asha.records, state) as [
    DataSyncResponse & { digest: string },
  ];
  const repeat = { ...request, digest: first.digest } as DataSyncRequest;
  expect(answerDataSync([repeat], asha.records, state)[0]).toEqual({
    type: request.type,
    hasDataChanged: false,
    ...confirmed,
  });
});

test('the user’s recent intent is the tab that they opened within the last minute, or else UPI', () => {
  const intentAfter = (minutes: number) => {
    const tabVisit = { intent: 'CARD', time: Date.now() - minutes * 60_000 } as const;
    const records = { ...kabir.records, tabVisit };
    return answerDataSync([{ type: 'KVUPI__USER_INTENT', mandatory: true }], records, state);
  };
  expect([intentAfter(0.5), intentAfter(1.5)]).toEqual([
    [{ type: 'KVUPI__USER_INTENT', recentUserIntent: 'CARD' }],
    [{ type: 'KVUPI__USER_INTENT', recentUserIntent: 'UPI' }],
  ]);
});

test('a user without accounts and payments gets empty lists', () => {
  const requests: DataSyncRequest[] = [
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
    { type: 'KVUPI__TRANSACTION', policy: 'FRESH', orderBy: 'ASC', limit: 30, from: 'APP' },
  ];
  expect(answerDataSync(requests, kabir.records, state)).toMatchObject([
    { bankAccounts: [] },
    { txnDetailsData: [], hasDataChanged: false, hasMoreData: false },
  ]);
});

test('changes at the server appear in the next answers', () => {
  const { records } = asha;
  Object.values(dataChanges).forEach((change) => change(asha, state));
  expect(
    answerDataSync(
      [
        { type: 'KVUPI__TRANSACTION', policy: 'FRESH', orderBy: 'DESC', limit: 10, from: 'APP' },
        { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
        { type: 'KVUPI__PAYEE_DETAILS_STATIC', ...meera },
      ],
      records,
      state,
    ),
  ).toMatchObject([
    {
      txnDetailsData: [
        { transactionId: 'KV201', amount: 250, payerName: 'Meera Iyer', payeeName: 'Asha Rao' },
        ...Array.from({ length: 9 }, () => ({ status: expect.not.stringMatching('PENDING') })),
      ],
    },
    {
      bankAccounts: [
        { bankName: 'State Bank of India' },
        { bankName: 'New Kotak Bank' },
        ...Array.from({ length: 8 }, () => ({})),
      ],
    },
    { dataSyncStatus: true, invalidate: true },
  ]);
});
