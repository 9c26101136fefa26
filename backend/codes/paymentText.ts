import { amountIn } from '../../src/platform/text/amountIn.ts';

/**
 * The payment that a code or another app asks for. Amounts are rupees, as they are written there.
 */
export interface PaymentText {
  /** The payee's UPI address. */
  vpa?: string;
  /** The payee's name, as one line of plain text. */
  name?: string;
  amount?: string;
  minimumAmount?: string;
  /** The user may not change the amount. */
  amountDisabled: boolean;
  remarks?: string;
  /** The part of the app that has asked for the payment. */
  askedBy?: 'WEB_PAGE' | 'PARTNER_CARDS';
}

/**
 * Reads the text of a code or of another app by the same rules as the app's scanner. Otherwise the
 * app could show one payee, and this server pay another. Returns `undefined` if the text asks for
 * no payment, or if the payment didn't begin with such a text.
 */
export function readPaymentText(mode: unknown, text: string): PaymentText | undefined {
  if (mode !== 'SCAN' && mode !== 'INTENT') {
    return undefined;
  }
  if (/^(upi|zeni):\/\/pay/.test(text)) {
    return readLink(text);
  }
  return text.startsWith('000201') ? readBharatQr(text) : undefined;
}

/**
 * Returns the least and the most rupees that the payee accepts. For a fixed amount, the two are the
 * same.
 */
export function acceptedRupees({ amount = '', minimumAmount, amountDisabled }: PaymentText) {
  if (amountDisabled) {
    const fixed = Number(amountIn(amount));
    return { least: fixed, most: fixed };
  }
  const least = Number(minimumAmount) || 0;
  return { least, most: (least && Number(amount)) || Infinity };
}

/** Whether a text asks the user to agree to regular payments. */
export const isMandate = (text: string) => /^(upi|zeni):\/\/mandate/.test(text);

/** The parameters of a link. If one is given twice, the last value counts. */
export function parametersOf(link: string): Partial<Record<string, string>> {
  return Object.fromEntries(URL.parse(link)?.searchParams ?? []);
}

/**
 * Only plain characters are allowed. With an invisible or foreign letter, a stranger's address
 * could look like a well-known one.
 */
export const isUpiAddress = (text: string) => /^[a-z\d._-]+@[a-z\d._-]+$/i.test(text);

function readLink(link: string): PaymentText {
  const parameters = parametersOf(link);
  const { pa, pn, am, mam, tn, paymentInitSource } = parameters;
  const isForPartner = parameters['usw-pc'] === 'KVRA';
  return {
    vpa: pa,
    name: readName(pn),
    ...termsIn(am, mam),
    remarks: tn,
    askedBy: paymentInitSource ? 'WEB_PAGE' : isForPartner ? 'PARTNER_CARDS' : undefined,
  };
}

/** Tag 08 may contain the payee's address, after this many characters of bank data. */
const BANK_DATA_LENGTH = 13;

function readBharatQr(code: string): PaymentText {
  const fields = fieldsIn(code);
  const upiData = fieldsIn(fields['26']);
  return {
    vpa: upiData['01'] || fields['08']?.slice(BANK_DATA_LENGTH),
    name: readName(fields['59']),
    ...termsIn(fields['54'], upiData['02']),
  };
}

/** Names in codes that are longer than this are cut off. */
const LONGEST_NAME = 50;

/**
 * Reads a name that anybody may have written. Control characters and invisible ones are left out,
 * because they could change the order of the texts around the name. The two joiners stay, because
 * Indian scripts need them. Returns `undefined` if no letter or digit is left.
 */
function readName(text = ''): string | undefined {
  const name = text
    .replace(/\s+/g, ' ')
    .replace(/(?![\u200C\u200D])\p{C}/gu, '')
    .trim();
  return /[\p{L}\p{N}]/u.test(name)
    ? Array.from(name).slice(0, LONGEST_NAME).join('').trim()
    : undefined;
}

/**
 * Each field consists of a tag, the length of its value and the value. Reading stops at an unknown
 * tag.
 */
function fieldsIn(code = ''): Partial<Record<string, string>> {
  const fields: Partial<Record<string, string>> = {};
  let rest = code;
  while (isKnownTag(rest.slice(0, 2))) {
    const end = 4 + Number(/^\d*/.exec(rest.slice(2, 4))?.[0]);
    fields[rest.slice(0, 2)] = rest.slice(4, end);
    rest = rest.slice(end);
  }
  return fields;
}

const isKnownTag = (tag: string) => /^\d\d$/.test(tag) && tag <= '63' && tag !== '29';

/**
 * The amount of a code is fixed, unless the code also names a lower amount that the payee accepts.
 * If the amount can't be read, such as "12,50", the user types it.
 */
function termsIn(amount?: string, minimumAmount?: string) {
  const asked = Number(amountIn(amount ?? ''));
  const least = parseFloat(minimumAmount ?? '');
  return {
    amount,
    minimumAmount,
    amountDisabled: Boolean(asked) && (!least || least === asked),
  };
}
