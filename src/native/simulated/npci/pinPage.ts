import type { CredDetails } from '@/network/wire/npci';
import { newId } from '@/platform/chance';
import { CURRENCY, formattedAmount } from '@/platform/text/amounts';
import { digestOf } from '../surroundings';

/** The content of the library's PIN page, and the actions that the user has there. */
export interface PinPage {
  /**
   * Each page has its own id, so that a page that replaces another one starts with empty fields.
   */
  id: string;
  title: string;
  /** Why the PIN is needed, unless the title already tells that. */
  reason?: string;
  payee?: string;
  payeeAddress?: string;
  amount?: string;
  /** The account that the PIN belongs to. */
  account?: string;
  fields: PinField[];
  /** The senders of the OTPs for a new PIN. */
  otpSenders: OtpSender[];
  /** Missing if no OTP is needed. */
  resendOtp?: (sender: OtpSender) => void;
  /** Takes the digits of all fields except the repeated ones. */
  submit: (entries: string[]) => void;
  leave: () => void;
}

export interface PinField {
  label: string;
  length: number;
  /** If this is true, the field must have the same digits as the one before it. */
  isRepeated?: boolean;
}

/** The library's codes: "2" is the bank, and "4" is Aadhaar. */
export type OtpSender = '2' | '4';

type Steps = Required<Pick<PinPage, 'resendOtp' | 'submit' | 'leave'>>;

const SETS_PIN = 'setMpin';
const AADHAAR = 'aadhaar';
const reasons: Partial<Record<string, string>> = {
  pay: 'Paying',
  collect: 'Paying',
  mandate: 'Autopay for',
  balance: 'To see your balance',
};
const USUAL_LENGTH = 6;

export function pinPage(request: CredDetails, { resendOtp, ...steps }: Steps): PinPage {
  const { credType = [], note, payeeName, payeeAddr, payerAddr, payerAccount, txnAmount } = request;
  const [kind = ''] = credType;
  const isNew = kind === SETS_PIN && !request.nMPinLength;
  const isForPayee = !note && ['pay', 'collect', 'mandate'].includes(kind);
  const rupees = Number(txnAmount);
  return {
    id: newId(),
    title: kind === SETS_PIN ? `${isNew ? 'Set' : 'Change'} UPI PIN` : 'Enter UPI PIN',
    reason: note || reasons[kind],
    ...(isForPayee && {
      payee: payeeName || payeeAddr,
      payeeAddress: payeeName ? payeeAddr : undefined,
    }),
    // To change a wallet, the app makes a payment with the amount 0.
    amount: rupees > 0 ? `${CURRENCY}${formattedAmount(rupees)}` : undefined,
    account: [rupees > 0 && 'From', payerAccount ?? payerAddr].filter(Boolean).join(' '),
    fields: fieldsOf(request, isNew),
    otpSenders: isNew ? ['2', ...(credType.includes(AADHAAR) ? ['4' as const] : [])] : [],
    ...steps,
    ...(isNew && { resendOtp }),
  };
}

/** A new PIN has to be entered twice, because the digits are hidden. */
function fieldsOf({ mPinLength, nMPinLength }: CredDetails, isNew: boolean): PinField[] {
  const length = Number(mPinLength) || USUAL_LENGTH;
  const newLength = Number(nMPinLength) || USUAL_LENGTH;
  const current = { label: 'UPI PIN', length };
  if (isNew) {
    return [current, { label: 'Repeat UPI PIN', length, isRepeated: true }];
  }
  return nMPinLength
    ? [
        current,
        { label: 'New UPI PIN', length: newLength },
        { label: 'Repeat new UPI PIN', length: newLength, isRepeated: true },
      ]
    : [current];
}

/**
 * Returns the credential that is sent to the server instead of the PIN. It's only valid for this
 * transaction. If the user changes the PIN, it has a part for each of the two PINs.
 */
export async function credentialBlock(request: CredDetails, entries: string[]): Promise<string> {
  const transaction = request.txnId?.[0] ?? '';
  const texts = entries.map((entry) => `${transaction} ${entry}`);
  const parts = await Promise.all((texts.length > 0 ? texts : [transaction]).map(digestOf));
  return parts.join(' ');
}
