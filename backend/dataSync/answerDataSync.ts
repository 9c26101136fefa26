import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { version } from '../builders/page.ts';
import { answerLedgerRequest } from '../ledger/answerLedgerRequest.ts';
import type { UserRecords } from './userRecords.ts';

/** Answers what a phone asks for beside a page or an action, to keep its copies current. */
export function answerDataSync(
  requests: readonly DataSyncRequest[],
  records: UserRecords,
): DataSyncResponse[] {
  return requests.flatMap((request) => {
    const answer = answers[request.type] as Answer | undefined;
    return answer ? [answer(request, records)] : [];
  });
}

type Answer<Type extends DataSyncType = DataSyncType> = (
  request: DataSyncRequest<Type>,
  records: UserRecords,
) => DataSyncResponse<Type>;

const MINUTE = 60_000;

const answers: { [Type in DataSyncType]?: Answer<Type> } = {
  // An account that isn't named is gone, so all are, whatever the phone holds.
  KVUPI__PAYER_ACCOUNT_STATIC: ({ type }, { bankAccounts }) => ({
    type,
    bankAccounts: bankAccounts.map(({ lasting }) => current(lasting)),
  }),
  KVUPI__PAYER_ACCOUNT_DYNAMIC: ({ type }, { bankAccounts }) => ({
    type,
    bankAccounts: bankAccounts.map(({ changing }) => current(changing)),
  }),
  KVUPI__PAYEE_DETAILS_STATIC: ({ type, paymentAddress: vpa, digest }, { payees }) => {
    const payee = payees.find((one) => one.vpa === vpa);
    if (!payee) {
      return { type, vpa, dataSyncStatus: true, invalidate: true };
    }
    const kind = { mcc: '0000', merchantVerified: false, paymentMethodFilters: [] };
    return { type, ...unlessHeld(digest, { vpa, name: payee.name, ...kind }) };
  },
  KVUPI__PAYEE_DETAILS_DYNAMIC: ({ type, paymentAddress: vpa, digest }, { payees }) =>
    payees.some((one) => one.vpa === vpa)
      ? { type, ...unlessHeld(digest, { vpa, successRate: 99, bankStatus: 'UP' }) }
      : { type, vpa, dataSyncStatus: true, invalidate: true },
  KVUPI__PHONE_TO_VPA: ({ type, mobileNumber: mobile, digest }, { payees }) => {
    const payee = payees.find((one) => one.mobileNumber === mobile);
    return payee
      ? { type, ...unlessHeld(digest, { mobile, vpa: payee.vpa, name: payee.name }) }
      : { type, mobile, dataSyncStatus: false };
  },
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

function current<Fields extends object>(fields: Fields) {
  return {
    ...fields,
    digest: version(fields),
    dataSyncStatus: true,
    softTTL: 30 * MINUTE,
    hardTTL: 12 * 60 * MINUTE,
  };
}

function unlessHeld<Fields extends object>(heldDigest: string | undefined, fields: Fields) {
  const entry = current(fields);
  return { ...entry, hasDataChanged: entry.digest !== heldDigest };
}
