import type { BankStatusType } from '@/network/wire/dataSync';
import type { PaymentMethodFilter } from '@/network/wire/payment';
import { billers } from '../bills/billers.ts';
import { isUpiAddress, readPaymentText } from '../codes/paymentText.ts';
import { cardBillsDesk, depositsDesk, meera, ravi } from '../ledger/parties.ts';
import { operators } from '../recharges/operators.ts';
import { partyOf, profiles, type User } from '../session/users.ts';

/** A person or business that can be paid. */
export interface Payee {
  name: string;
  vpa: string;
  mobileNumber?: string;
  /** The merchant category code. */
  mcc: string;
  merchantVerified: boolean;
  paymentMethodFilters: PaymentMethodFilter[];
  /** How well the payee's bank works at the moment. */
  bankStatus: BankStatusType;
  /** How the payee's bank handles a payment. Without this, it accepts the money at once. */
  answer?: 'LATE' | 'RETURNS' | 'RETURNS_AT_ONCE' | 'DECLINES';
}

/** The merchant category code of people. */
const PERSON = '0000';

/** While the user pays this payee, the user's own bank begins to fail. */
export const changingTimes = payee('Changing Times', 'changing@kavora');

/** One payee for each case that an amount page has to handle. */
export const samplePayees: readonly Payee[] = [
  payee(meera.name, meera.vpa, { mobileNumber: meera.mobileNumber }),
  payee('Green Grocer', 'grocer@kavora', {
    mcc: '5411',
    merchantVerified: true,
    paymentMethodFilters: ['ALLOW_CC'],
  }),
  payee('Corner Cafe', 'cafe@kavora', { mcc: '5814', paymentMethodFilters: ['ALLOW_CC_UNDER_2K'] }),
  payee('Tailor', 'tailor@kavora', {
    mcc: '5697',
    paymentMethodFilters: ['ALLOW_CC', 'REJECT_CC'],
  }),
  payee('Broker', 'broker@kavora', { mcc: '6211', paymentMethodFilters: ['ALLOW_CC'] }),
  payee('Clinic', 'clinic@kavora', { mcc: '8011' }),
  payee('Weak Bank', 'weak@kavora', { bankStatus: 'MEDIUM_SUCCESS_RATE' }),
  changingTimes,
  payee('Slow Bank', 'slow@kavora', { answer: 'LATE' }),
  payee('Returning Bank', 'returns@kavora', { answer: 'RETURNS' }),
  payee('Declining Bank', 'declines@kavora', { answer: 'DECLINES' }),
];

export const payees: readonly Payee[] = [
  ...samplePayees,
  ...[ravi, ...profiles.map(partyOf)].map(({ name, vpa, mobileNumber }) =>
    payee(name, vpa, { mobileNumber }),
  ),
  ...operators.map(({ payeeName, vpa }) => payee(payeeName, vpa, { mcc: '4814' })),
  ...billers.map(({ name, vpa, mcc }) => payee(name, vpa, { mcc, merchantVerified: true })),
  // These payees are in nobody's contacts.
  payee('Naina Sethi', 'naina@kavora', { mobileNumber: '9876512345' }),
  payee('Om Puri', 'om@kavora', { mobileNumber: '9876512346' }),
  payee('City Music', 'city.music@kavora', { mcc: '5733' }),
  payee('City Mobile', 'city.mobile@kavora', { mcc: '4814' }),
  payee('Green Grocer', 'green.grocer@kavora', { mcc: '5411' }),
  ...[depositsDesk, cardBillsDesk].map(({ name, vpa }) => payee(name, vpa, { mcc: '6012' })),
  payee('Partner Cards', 'cards@kavora', { mcc: '6012', merchantVerified: true }),
  payee('Lake Café', 'lake.cafe@kavora', { mcc: '5814' }),
  payee('Acme Stores', 'shop.acme@okbizaxis', { mcc: '5413' }),
];

/**
 * Returns the payee at an address. An unknown address belongs to a person whose name is read from
 * the address itself. Capital letters make no difference, because a phone's keyboard and some codes
 * begin an address with one.
 */
export function payeeAt(text: string): Payee {
  const address = text.toLowerCase();
  return payees.find(({ vpa }) => vpa === address) ?? payee(nameIn(address), address);
}

/** Returns the payee whom a payment names by an address, a mobile number, a link or a code. */
export function payeeOf(mode: unknown, paymentAddress: string): Payee | undefined {
  if (mode === 'CONTACT' || mode === 'MOBILE_NUMBER') {
    return payeeWithNumber(paymentAddress);
  }
  const text = readPaymentText(mode, paymentAddress);
  const address = text ? text.vpa : paymentAddress;
  return address && isUpiAddress(address) ? payeeAt(address) : undefined;
}

/** The people whom the user has paid, beginning with the latest. */
export function paidPeople(user: User): Payee[] {
  const own = partyOf(user).vpa;
  const paid = user.records.ledger
    .list()
    .filter(({ entryType, status }) => entryType === 'DEBIT' && status === 'SUCCESS')
    .flatMap(({ payeeVpa }) => payeeVpa ?? []);
  return [...new Set(paid)]
    .filter((vpa) => vpa !== own)
    .map(payeeAt)
    .filter(({ mcc }) => mcc === PERSON);
}

export const payeeWithNumber = (mobileNumber: unknown) =>
  payees.find((one) => one.mobileNumber && one.mobileNumber === mobileNumber);

function payee(name: string, vpa: string, others: Partial<Payee> = {}): Payee {
  return {
    name,
    vpa,
    mcc: PERSON,
    merchantVerified: false,
    paymentMethodFilters: [],
    bankStatus: 'UP',
    ...others,
  };
}

function nameIn(address: string): string {
  const [user = ''] = address.split('@');
  return user.replace(/[._-]+/g, ' ').replace(/\b[a-z]/g, (letter) => letter.toUpperCase());
}
