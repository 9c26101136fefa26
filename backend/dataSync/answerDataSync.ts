import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { version } from '../builders/page.ts';
import { answerLedgerRequest } from '../ledger/answerLedgerRequest.ts';
import { payeeOf, payeeWithNumber, type Payee } from './payees.ts';
import type { UserRecords } from './userRecords.ts';

/** Answers what a phone asks for beside a page or an action, to keep its copies current. */
export function answerDataSync(
  requests: readonly DataSyncRequest[],
  records: UserRecords,
): DataSyncResponse[] {
  return requests.flatMap((request) => {
    const answer = answers[request.type] as Answer | undefined;
    return answer ? answer(request, records) : [];
  });
}

/** What is asked about one thing may bring more than that. */
type Answer<Type extends DataSyncType = DataSyncType> = (
  request: DataSyncRequest<Type>,
  records: UserRecords,
) => DataSyncResponse | DataSyncResponse[];

const SECOND = 1000;
const MINUTE = 60 * SECOND;

const answers: { [Type in DataSyncType]?: Answer<Type> } = {
  // An account that isn't named is gone, so all are, whatever the phone holds.
  KVUPI__PAYER_ACCOUNT_STATIC: ({ type }, { bankAccounts }) => ({
    type,
    bankAccounts: bankAccounts.map(({ lasting }) => current(lasting)),
  }),
  KVUPI__PAYER_ACCOUNT_DYNAMIC: ({ type }, { bankAccounts }) => ({
    type,
    bankAccounts: bankAccounts.map(({ changing }) => current(changing, SECOND)),
  }),
  KVUPI__PAYEE_DETAILS_STATIC: halfOfPayee(lastingHalf),
  KVUPI__PAYEE_DETAILS_DYNAMIC: halfOfPayee(changingHalf),
  // Whoever asks for the address behind a number is about to pay.
  KVUPI__PHONE_TO_VPA: ({ type, mobileNumber: mobile, digest }, records) => {
    const payee = payeeWithNumber(mobile);
    if (!payee) {
      return { type, mobile, dataSyncStatus: false };
    }
    const { vpa, name } = payee;
    return [
      { type, mobile, vpa, ...unlessHeld(digest, { name }) },
      lastingHalf(payee, records),
      changingHalf(payee, records),
    ];
  },
  KVUPI__UPI_LITE_DETAIL: ({ type }, { wallet }) =>
    wallet
      ? {
          type,
          upiLiteStatus: wallet.isOpen ? 'ACTIVE' : 'INACTIVE',
          ...unlessHeld(undefined, {
            lrn: wallet.lrn,
            bankAccountUniqueId: wallet.bankAccountUniqueId,
          }),
        }
      : [],
  KVUPI__TRANSACTION: (request, { ledger }) => {
    const page = answerLedgerRequest(ledger, request);
    const hasDataChanged = page.txnDetailsData.length > 0;
    return { type: request.type, dataSyncStatus: true, hasDataChanged, ...page };
  },
  KVCBC__WHITELISTED_CONTACTS: ({ type }, { invitable }) => ({
    type,
    dataSyncStatus: true,
    whitelistedContacts: invitable.map((mobileNumber, index) => ({
      mobileNumber,
      kvUserId: `U${index + 1}`,
    })),
  }),
  KVUPI__USER_INTENT: ({ type }, { tabVisit }) => {
    const isRecent = tabVisit && Date.now() - tabVisit.time < MINUTE;
    return { type, recentUserIntent: isRecent ? tabVisit.intent : 'UPI' };
  },
};

type PayeeRequest = DataSyncRequest<'KVUPI__PAYEE_DETAILS_STATIC' | 'KVUPI__PAYEE_DETAILS_DYNAMIC'>;

/** A text that is no UPI address names nobody. */
function halfOfPayee(half: typeof lastingHalf) {
  return (
    { type, paymentAddress, digest }: PayeeRequest,
    records: UserRecords,
  ): DataSyncResponse => {
    const payee = payeeOf('VPA', paymentAddress);
    return payee
      ? half(payee, records, digest)
      : { type, vpa: paymentAddress, dataSyncStatus: false };
  };
}

function lastingHalf(payee: Payee, records: UserRecords, heldDigest?: string): DataSyncResponse {
  const { vpa, name, mcc, merchantVerified, paymentMethodFilters } = payee;
  const fields = { name, mcc, merchantVerified, paymentMethodFilters };
  return {
    type: 'KVUPI__PAYEE_DETAILS_STATIC',
    vpa,
    ...(records.forgottenPayees.includes(vpa) ? forgotten : unlessHeld(heldDigest, fields)),
  };
}

function changingHalf(payee: Payee, records: UserRecords, heldDigest?: string): DataSyncResponse {
  const { vpa, bankStatus } = payee;
  const fields = { successRate: bankStatus === 'UP' ? 99 : 60, bankStatus };
  return {
    type: 'KVUPI__PAYEE_DETAILS_DYNAMIC',
    vpa,
    ...(records.forgottenPayees.includes(vpa) ? forgotten : unlessHeld(heldDigest, fields, SECOND)),
  };
}

const forgotten = { dataSyncStatus: true, invalidate: true };

function current<Fields extends object>(fields: Fields, softTTL = MINUTE) {
  return { ...fields, digest: version(fields), ...currentFor(softTTL) };
}

/** Of what the phone has already, only that it still holds. */
function unlessHeld<Fields extends object>(
  heldDigest: string | undefined,
  fields: Fields,
  softTTL = MINUTE,
) {
  const entry = current(fields, softTTL);
  const { digest } = entry;
  return digest === heldDigest
    ? { digest, hasDataChanged: false, ...currentFor(softTTL) }
    : { ...entry, hasDataChanged: true };
}

const currentFor = (softTTL: number) => ({
  dataSyncStatus: true,
  softTTL,
  hardTTL: 24 * 60 * MINUTE,
});
