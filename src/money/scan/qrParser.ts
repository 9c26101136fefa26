import { listOf, ownEntry } from '@/platform/json';
import { fetchMerchantVpaToTpapMapping } from '@/platform/remoteConfig/getters';
import { amountIn } from '@/platform/text/amountIn';
import { convertStringToTitleCase } from '@/platform/text/labels';
import { DEFAULT_MERCHANT_TITLE, type QRStringType } from '@/platform/text/paymentTexts';
import { bharatQrParser } from './bharatQr';
import { readOrReport, upiQrParser } from './upiUri';

/**
 * The payment that a code or another app requests. Amounts are in rupees, as they are written
 * there.
 */
export interface QrParsedData {
  /** Merchant category code; "0000" marks a person. */
  mcc?: string;
  amount?: string;
  /** The payee's UPI address. */
  vpa?: string;
  name?: string;
  remarks?: string;
  remarksDisabled?: boolean;
  minimumAmount?: string;
  purposeCode?: string;
  initiationMode?: string;
  amountDisabled?: boolean;
}

/** Reads a payment text. If it can't be read or names no payee, the result has no `vpa`. */
export function qrParser(text: string, type?: QRStringType): QrParsedData {
  const parsed =
    type === 'BHARAT_QR'
      ? readOrReport(text, readBharatQr, 'BHARAT_QR_PARSE_FAIL')
      : readOrReport(text, readUpiText, 'UPI_QR_PARSE_FAIL');
  return parsed ?? {};
}

function readUpiText(text: string): QrParsedData {
  const { mc, am, pa, pn, tn, mam, purpose, mode } = upiQrParser(text);
  return withNameAndLock({
    mcc: mc,
    amount: am,
    vpa: pa,
    name: pn,
    remarks: tn,
    remarksDisabled: Boolean(tn),
    minimumAmount: mam,
    purposeCode: purpose,
    initiationMode: mode,
  });
}

/** Tag 08 may hold the payee's UPI address, after this many characters of bank data. */
const BANK_DATA_LENGTH = 13;

function readBharatQr(text: string): QrParsedData {
  const fields = bharatQrParser(text);
  const upiData = fields['26'];
  return withNameAndLock({
    mcc: fields['52'],
    amount: fields['54'],
    vpa: upiData?.['01'] || fields['08']?.slice(BANK_DATA_LENGTH),
    name: fields['59'],
    remarksDisabled: false,
    minimumAmount: upiData?.['02'],
    purposeCode: fields['62']?.['08'],
    initiationMode: fields['01'],
  });
}

function withNameAndLock(data: QrParsedData): QrParsedData {
  const { name, vpa, mcc, amount, minimumAmount } = data;
  return {
    ...data,
    name: name ? convertStringToTitleCase(name) : getClientSideNameBasedOnVpa(vpa, mcc),
    amountDisabled: getDisabled(amount, minimumAmount),
  };
}

/**
 * A title for a payee without a name. A merchant is named after the payment app of its UPI address.
 */
function getClientSideNameBasedOnVpa(vpa = '', mcc?: string): string {
  if (mcc === '0000') {
    return '';
  }
  const [user = '', handle = '', ...others] = vpa.split('@');
  const rules = others.length === 0 && ownEntry(fetchMerchantVpaToTpapMapping(), handle);
  if (!rules) {
    return mcc ? DEFAULT_MERCHANT_TITLE : '';
  }
  const account = user.toLowerCase();
  const rule = listOf(rules).find(({ startsWith }) =>
    listOf(startsWith).some((start) => account.startsWith(start)),
  );
  return rule ? `${rule.merchantName} merchant` : DEFAULT_MERCHANT_TITLE;
}

/**
 * The user can't change the amount of a code, unless the code also gives a different minimum
 * amount. If the amount can't be read, such as "12,50", the user has to type it.
 */
function getDisabled(amount = '', minimumAmount = ''): boolean {
  const asked = Number(amountIn(amount));
  const least = parseFloat(minimumAmount);
  return Boolean(asked) && (!least || least === asked);
}
