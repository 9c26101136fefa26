import type { CredDetails } from '@/network/wire/npci';
import { button, create, openOverlay } from '../overlays';
import { digestOf } from '../surroundings';

/** The library's page for a PIN, as far as the person who holds the phone sees it. */
export interface PinPage {
  title: string;
  fields: { label: string; length: number }[];
  /** Missing where no OTP is involved. */
  resendOtp?: (sender: OtpSender) => void;
  submit: (entries: string[]) => void;
  leave: () => void;
}

/** Who sends the OTP, by the library's own codes. */
const otpSenders = { '2': "the bank's OTP", '4': 'the Aadhaar OTP' };
type OtpSender = keyof typeof otpSenders;

type Steps = Required<Pick<PinPage, 'resendOtp' | 'submit' | 'leave'>>;

const PAYMENTS = ['pay', 'collect'];
const USUAL_LENGTH = 6;

export function pinPage(request: CredDetails, { resendOtp, ...steps }: Steps): PinPage {
  const { credType, mPinLength, nMPinLength, payeeName, txnAmount } = request;
  const isPayment = PAYMENTS.includes(credType?.[0] ?? '');
  const fields = [{ label: 'UPI PIN', length: Number(mPinLength) || USUAL_LENGTH }];
  if (nMPinLength) {
    fields.push({ label: 'New UPI PIN', length: Number(nMPinLength) || USUAL_LENGTH });
  }
  return {
    title: isPayment ? `₹${txnAmount ?? ''} to ${payeeName ?? request.payeeAddr}` : 'Your UPI PIN',
    fields,
    ...steps,
    ...(isPayment ? undefined : { resendOtp }),
  };
}

/** What the server gets in place of the PIN; it fits this transaction alone. */
export async function credentialBlock(request: CredDetails, entries: string[]): Promise<string> {
  const transaction = request.txnId?.[0] ?? '';
  return await digestOf([transaction, ...entries].join(' '));
}

export function drawPinPage({ title, fields, resendOtp, submit, leave }: PinPage): () => void {
  const inputs = fields.map(({ label, length }) =>
    create('input', {
      type: 'password',
      inputMode: 'numeric',
      autocomplete: 'off',
      ariaLabel: label,
      placeholder: `${label} (${length} digits)`,
      required: true,
      pattern: `\\d{${length}}`,
      maxLength: length,
    }),
  );
  const form = create('form', {
    onsubmit: (event: SubmitEvent) => {
      event.preventDefault();
      submit(inputs.map(({ value }) => value));
    },
  });
  form.append(
    create('b', { textContent: title }),
    ...inputs,
    create('button', { textContent: 'Submit', className: 'main' }),
    ...(resendOtp ? otpButtons(resendOtp) : []),
    button('Cancel', leave),
  );
  return openOverlay('UPI PIN page', form, leave);
}

function otpButtons(resendOtp: (sender: OtpSender) => void): HTMLButtonElement[] {
  return (Object.keys(otpSenders) as OtpSender[]).map((sender) =>
    button(`Send ${otpSenders[sender]} again`, () => resendOtp(sender)),
  );
}
