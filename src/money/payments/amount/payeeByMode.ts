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

/** The payee as a payment was asked for: by a code, an address, a number or a bill. */
export function fetchQrParsedDataBasedOnMode(context: SendMoneyRequestContext): PayeeOnPage {
  return ownEntry(payeeByMode, textOf(context.mode))?.(context) ?? {};
}

/** Whether somebody is named who can be paid. Whose bill it is, the server knows. */
export const isPayable = ({ vpa, number }: PayeeOnPage, mode?: SendMoneyMode) =>
  mode === 'BILLS' || Boolean(vpa || number);

type ReadPayee = (context: SendMoneyRequestContext) => PayeeOnPage;

const inText: ReadPayee = ({ paymentAddress, source = 'CAMERA' }) => {
  const text = textOf(paymentAddress);
  const type = getQrType(text);
  const payee = type && type !== 'MANDATE' ? qrParser(text, type) : {};
  const isUnclear = type === 'UPI_QR' && payee.vpa !== undefined && namesTwoPayees(text);
  return isPlainAddress(payee.vpa) && !isUnclear ? { ...payee, source } : { source };
};

/** If a link has two addresses, the page would show one of them while the server may pay the other. */
const namesTwoPayees = (link: string) => new URL(link).searchParams.getAll('pa').length > 1;

/** An invisible or foreign letter could make a stranger's address look like a well-known one. */
const isPlainAddress = (vpa = '') => /^[a-z\d._-]+@[a-z\d._-]+$/i.test(vpa);

const byAddress: ReadPayee = (context) => ({
  ...termsOf(context),
  vpa: textOf(context.paymentAddress),
});
const byNumber: ReadPayee = (context) => {
  const number = textOf(context.paymentAddress);
  return { ...termsOf(context), number: tenDigitsOf(number) ?? number };
};

const payeeByMode: { readonly [Mode in SendMoneyMode]?: ReadPayee } = {
  SCAN: inText,
  INTENT: inText,
  VPA: byAddress,
  UPI_NUMBER: byAddress,
  MOBILE_NUMBER: byNumber,
  CONTACT: byNumber,
  BILLS: (context) => ({
    ...termsOf(context),
    name: given(context.payeeName),
    description: given(context.description),
  }),
};

/** What a payment is tied to, apart from its payee. */
function termsOf(context: SendMoneyRequestContext): PayeeOnPage {
  const { amount, editable, upiRequestId, purposeCode, initiationMode, mcc } = context;
  return {
    amount: given(amount),
    amountDisabled: editable === false,
    upiRequestId: given(upiRequestId),
    purposeCode: given(purposeCode),
    initiationMode: given(initiationMode),
    mcc: given(mcc),
  };
}

const given = (value: unknown) => textOf(value) || undefined;

/** What lasts about the payee, as far as the phone knows it. */
export const fetchCachedDataBasedOnMode = recordOf(
  (number) => MobileToVpaDataStore.readStaticVpaDetailsByMobileNumber(number),
  (vpa) => PayeeDetailsDataStore.readStaticPayeeDetails(vpa),
);

/** How the payee's bank fared when the phone last heard of it. */
export const fetchDynamicBankDataBasedOnMode = recordOf(
  (number) => MobileToVpaDataStore.readDynamicVpaDetailsByMobileNumber(number),
  (vpa) => PayeeDetailsDataStore.readDynamicPayeeDetails(vpa),
);

/** Who was given by a number is known by that. */
function recordOf<Details>(
  byNumber: (number: string) => Promise<Details | undefined>,
  byAddress: (vpa: string) => Promise<Details | undefined>,
) {
  return async ({ vpa, number }: PayeeOnPage): Promise<Details | undefined> =>
    number ? byNumber(number) : vpa ? byAddress(vpa) : undefined;
}

/** What the server is to be asked about the payee. A silent database costs only what it holds. */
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
