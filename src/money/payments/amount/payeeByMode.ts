import { qrParser } from '@/money/scan/qrParser';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import { MobileToVpaDataStore } from '@/people/payees/MobileToVpaDataStore';
import { PayeeDetailsDataStore } from '@/people/payees/PayeeDetailsDataStore';
import { limitWait } from '@/platform/async';
import { ownEntry, textOf } from '@/platform/json';
import { tenDigitsOf } from '@/platform/text/numbers';
import { getQrType } from '@/platform/text/paymentTexts';
import type { PayeeOnPage } from './amountPage';

/** The payee as named by a scanned code, a UPI address, a mobile number or a bill. */
export function fetchQrParsedDataBasedOnMode(context: SendMoneyRequestContext): PayeeOnPage {
  return ownEntry(payeeByMode, textOf(context.mode))?.(context) ?? {};
}

/**
 * Whether the payment names a payee. A bill needn't, because the server knows who gets the money.
 */
export const isPayable = ({ vpa, number }: PayeeOnPage, mode?: SendMoneyMode) =>
  mode === 'BILLS' || Boolean(vpa || number);

type ReadPayee = (context: SendMoneyRequestContext) => PayeeOnPage;

const fromText: ReadPayee = ({ paymentAddress, source = 'CAMERA' }) => {
  const text = textOf(paymentAddress);
  const type = getQrType(text);
  const payee = type && type !== 'MANDATE' ? qrParser(text, type) : {};
  const isUnclear = type === 'UPI_QR' && payee.vpa !== undefined && namesTwoPayees(text);
  return isPlainAddress(payee.vpa) && !isUnclear ? { ...payee, source } : { source };
};

/**
 * If a link has two addresses, the page would show one of them while the server may pay the other.
 */
const namesTwoPayees = (link: string) => new URL(link).searchParams.getAll('pa').length > 1;

/** An invisible or foreign letter could make a stranger's address look like a well-known one. */
const isPlainAddress = (vpa = '') => /^[a-z\d._-]+@[a-z\d._-]+$/i.test(vpa);

const byAddress: ReadPayee = (context) => ({
  ...conditionsOf(context),
  vpa: textOf(context.paymentAddress),
});
const byNumber: ReadPayee = (context) => {
  const number = textOf(context.paymentAddress);
  return { ...conditionsOf(context), number: tenDigitsOf(number) ?? number };
};

const payeeByMode: { readonly [Mode in SendMoneyMode]?: ReadPayee } = {
  SCAN: fromText,
  INTENT: fromText,
  VPA: byAddress,
  UPI_NUMBER: byAddress,
  MOBILE_NUMBER: byNumber,
  CONTACT: byNumber,
  BILLS: (context) => ({
    ...conditionsOf(context),
    name: textOrUndefined(context.payeeName),
    description: textOrUndefined(context.description),
  }),
};

/** The conditions of a payment, such as a fixed amount or its order. */
function conditionsOf(context: SendMoneyRequestContext): PayeeOnPage {
  const { amount, editable, upiRequestId, purposeCode, initiationMode, mcc } = context;
  return {
    amount: textOrUndefined(amount),
    amountDisabled: editable === false,
    upiRequestId: textOrUndefined(upiRequestId),
    purposeCode: textOrUndefined(purposeCode),
    initiationMode: textOrUndefined(initiationMode),
    mcc: textOrUndefined(mcc),
  };
}

const textOrUndefined = (value: unknown) => textOf(value) || undefined;

/** The stored details of the payee that rarely change, such as the name. */
export const fetchCachedDataBasedOnMode = recordOf(
  (number) => MobileToVpaDataStore.readStaticVpaDetailsByMobileNumber(number),
  (vpa) => PayeeDetailsDataStore.readStaticPayeeDetails(vpa),
);

/** The stored status of the payee's bank. */
export const fetchDynamicBankDataBasedOnMode = recordOf(
  (number) => MobileToVpaDataStore.readDynamicVpaDetailsByMobileNumber(number),
  (vpa) => PayeeDetailsDataStore.readDynamicPayeeDetails(vpa),
);

/** Reads a record by the mobile number if the payment has one, otherwise by the UPI address. */
function recordOf<Details>(
  byNumber: (number: string) => Promise<Details | undefined>,
  byAddress: (vpa: string) => Promise<Details | undefined>,
) {
  return async ({ vpa, number }: PayeeOnPage): Promise<Details | undefined> =>
    number ? byNumber(number) : vpa ? byAddress(vpa) : undefined;
}

/**
 * The requests for details about the payee. If the database doesn't answer in time, the app asks
 * for everything.
 */
export async function payeeRequests({ vpa, number }: PayeeOnPage): Promise<DataSyncRequest[]> {
  if (number) {
    return limitWait(MobileToVpaDataStore.mobileToVpaDataSyncRequest(number, true)).catch(() => [
      { type: 'KVUPI__PHONE_TO_VPA', mobileNumber: number, mandatory: true },
    ]);
  }
  if (vpa) {
    return limitWait(PayeeDetailsDataStore.prepareDataSyncRequests(vpa, true)).catch(() => [
      { type: 'KVUPI__PAYEE_DETAILS_STATIC', paymentAddress: vpa, mandatory: true },
      { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', paymentAddress: vpa, mandatory: true },
    ]);
  }
  return [];
}
