import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import type { BackendState } from '../BackendState.ts';
import { version } from '../builders/page.ts';
import { answerLedgerRequest } from '../ledger/answerLedgerRequest.ts';
import { payeeOf, payeeWithNumber, type Payee } from './payees.ts';
import type { UserRecords } from './userRecords.ts';

/** Answers the requests for data that a phone adds to any call, to keep its copies up to date. */
export function answerDataSync(
  requests: readonly DataSyncRequest[],
  records: UserRecords,
  state: BackendState,
): DataSyncResponse[] {
  return requests.flatMap((request) => {
    const answer = answers[request.type] as Answer | undefined;
    return answer ? answer(request, records, state) : [];
  });
}

/** Some requests are answered with more than one record. */
type Answer<Type extends DataSyncType = DataSyncType> = (
  request: DataSyncRequest<Type>,
  records: UserRecords,
  state: BackendState,
) => DataSyncResponse | DataSyncResponse[];

const SECOND = 1000;
const MINUTE = 60 * SECOND;

const answers: { [Type in DataSyncType]?: Answer<Type> } = {
  // The phone deletes every account that is missing from the answer, so all accounts are in it.
  KVUPI__PAYER_ACCOUNT_STATIC: ({ type }, { bankAccounts }) => ({
    type,
    bankAccounts: bankAccounts.map(({ lasting }) => withDigest(lasting)),
  }),
  KVUPI__PAYER_ACCOUNT_DYNAMIC: ({ type }, { bankAccounts }) => ({
    type,
    bankAccounts: bankAccounts.map(({ changing }) => withDigest(changing, SECOND)),
  }),
  KVUPI__PAYEE_DETAILS_STATIC: answerPayeeDetails(staticDetails),
  KVUPI__PAYEE_DETAILS_DYNAMIC: answerPayeeDetails(dynamicDetails),
  // A phone that asks for the UPI address of a number is about to pay, and soon needs all details.
  KVUPI__PHONE_TO_VPA: ({ type, mobileNumber: mobile, digest }, records, state) => {
    const payee = payeeWithNumber(state, mobile);
    if (!payee) {
      return { type, mobile, dataSyncStatus: false };
    }
    const { vpa, name } = payee;
    return [
      { type, mobile, vpa, ...omitIfUnchanged(digest, { name }) },
      staticDetails(payee, records),
      dynamicDetails(payee, records),
    ];
  },
  KVUPI__UPI_LITE_DETAIL: ({ type }, { wallet }) =>
    wallet
      ? {
          type,
          upiLiteStatus: wallet.isOpen ? 'ACTIVE' : 'INACTIVE',
          ...omitIfUnchanged(undefined, {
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

/**
 * Answers with one kind of details about the payee at an address. An invalid address has no payee.
 */
function answerPayeeDetails(describePayee: typeof staticDetails) {
  return (
    { type, paymentAddress, digest }: PayeeRequest,
    records: UserRecords,
    state: BackendState,
  ): DataSyncResponse => {
    const payee = payeeOf(state, records, 'VPA', paymentAddress);
    return payee
      ? describePayee(payee, records, digest)
      : { type, vpa: paymentAddress, dataSyncStatus: false };
  };
}

function staticDetails(payee: Payee, records: UserRecords, heldDigest?: string): DataSyncResponse {
  const { vpa, name, mcc, merchantVerified, paymentMethodFilters } = payee;
  const fields = { name, mcc, merchantVerified, paymentMethodFilters };
  return {
    type: 'KVUPI__PAYEE_DETAILS_STATIC',
    vpa,
    ...(records.forgottenPayees.includes(vpa) ? forgotten : omitIfUnchanged(heldDigest, fields)),
  };
}

function dynamicDetails(payee: Payee, records: UserRecords, heldDigest?: string): DataSyncResponse {
  const { vpa, bankStatus } = payee;
  const fields = { successRate: bankStatus === 'UP' ? 99 : 60, bankStatus };
  return {
    type: 'KVUPI__PAYEE_DETAILS_DYNAMIC',
    vpa,
    ...(records.forgottenPayees.includes(vpa)
      ? forgotten
      : omitIfUnchanged(heldDigest, fields, SECOND)),
  };
}

const forgotten = { dataSyncStatus: true, invalidate: true };

function withDigest<Fields extends object>(fields: Fields, softTTL = MINUTE) {
  return { ...fields, digest: version(fields), ...lifetimes(softTTL) };
}

/** Leaves the fields out if the phone's digest shows that it has the same ones already. */
function omitIfUnchanged<Fields extends object>(
  heldDigest: string | undefined,
  fields: Fields,
  softTTL = MINUTE,
) {
  const entry = withDigest(fields, softTTL);
  const { digest } = entry;
  return digest === heldDigest
    ? { digest, hasDataChanged: false, ...lifetimes(softTTL) }
    : { ...entry, hasDataChanged: true };
}

const lifetimes = (softTTL: number) => ({
  dataSyncStatus: true,
  softTTL,
  hardTTL: 24 * 60 * MINUTE,
});
