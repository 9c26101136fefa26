import type { CredDetails } from '@/network/wire/npci';
import { newId } from '@/platform/chance';
import { CURRENCY, formattedAmount } from '@/platform/text/amounts';
import { convertStringToTitleCase } from '@/platform/text/labels';
import { digestOf } from '../surroundings';

/** The library's page for a PIN, as far as the person who holds the phone sees it. */
export interface PinPage {
  /** A page that takes the place of another begins without digits. */
  id: string;
  title: string;
  /** What the PIN is asked for, unless the title says it all. */
  reason?: string;
  payee?: string;
  payeeAddress?: string;
  amount?: string;
  /** The account that the PIN belongs to. */
  account?: string;
  fields: PinField[];
  /** Who has sent an OTP for a new PIN. */
  otpSenders: OtpSender[];
  /** Missing where no OTP is involved. */
  resendOtp?: (sender: OtpSender) => void;
  /** Takes the digits of each field that repeats no other. */
  submit: (entries: string[]) => void;
  leave: () => void;
}

export interface PinField {
  label: string;
  length: number;
  /** Has to hold the same digits as the field before it. */
  isRepeated?: boolean;
}

/** By the library's own codes: the bank and Aadhaar. */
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
  const { credType = [], payeeName, payeeAddr, payerAddr, payerAccount, txnAmount } = request;
  const [kind = ''] = credType;
  const isNew = kind === SETS_PIN && !request.nMPinLength;
  const isForPayee = ['pay', 'collect', 'mandate'].includes(kind);
  const rupees = Number(txnAmount);
  return {
    id: newId(),
    title: kind === SETS_PIN ? `${isNew ? 'Set' : 'Change'} UPI PIN` : 'Enter UPI PIN',
    reason: reasons[kind],
    ...(isForPayee && {
      payee: payeeName ? convertStringToTitleCase(payeeName) : payeeAddr,
      payeeAddress: payeeName ? payeeAddr : undefined,
      // Renewing the keys of a wallet is a payment of nothing.
      amount: rupees > 0 ? `${CURRENCY}${formattedAmount(rupees)}` : undefined,
    }),
    account: [isForPayee && 'From', payerAccount ?? payerAddr].filter(Boolean).join(' '),
    fields: fieldsOf(request, isNew),
    otpSenders: isNew ? ['2', ...(credType.includes(AADHAAR) ? ['4' as const] : [])] : [],
    ...steps,
    ...(isNew && { resendOtp }),
  };
}

/** Whoever sets a PIN types it twice: nobody can see what was typed. */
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

/** What the server gets in place of the PIN; it fits this transaction alone. */
export async function credentialBlock(request: CredDetails, entries: string[]): Promise<string> {
  const transaction = request.txnId?.[0] ?? '';
  return await digestOf([transaction, ...entries].join(' '));
}
