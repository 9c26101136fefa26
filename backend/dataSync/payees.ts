import type { BankStatusType } from '@/network/wire/dataSync';
import type { PaymentMethodFilter } from '@/network/wire/payment';
import type { BackendState } from '../BackendState.ts';
import { billers } from '../bills/billers.ts';
import { isUpiAddress, readPaymentText } from '../codes/paymentText.ts';
import { cardBillsDesk, depositsDesk, meera, ravi, SELF_PAY } from '../ledger/parties.ts';
import { operators } from '../recharges/operators.ts';
import { partyOf, type User } from '../session/users.ts';
import type { UserRecords } from './userRecords.ts';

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

/** The payees who don't use this server themselves. */
const outsiders: readonly Payee[] = [
  ...samplePayees,
  payee(ravi.name, ravi.vpa, { mobileNumber: ravi.mobileNumber }),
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
 * Everybody whom this server knows. Somebody may sign up with the mobile number of an outsider, who
 * then loses it.
 */
export function knownPayees({ users }: Pick<BackendState, 'users'>): Payee[] {
  const numbers = new Set(users.map(({ mobileNumber }) => mobileNumber));
  return [
    ...users.map(partyOf).map(({ name, vpa, mobileNumber }) => payee(name, vpa, { mobileNumber })),
    ...outsiders.map((outsider) =>
      outsider.mobileNumber && numbers.has(outsider.mobileNumber)
        ? { ...outsider, mobileNumber: undefined }
        : outsider,
    ),
  ];
}

/**
 * Returns the payee at an address. An unknown address belongs to a person or shop whose name comes
 * from the first code with this address that the user has opened, or else from the address itself.
 * Capital letters make no difference, because a phone's keyboard and some codes begin an address
 * with one.
 */
export function payeeAt(state: PayeeState, { namesInCodes }: UserRecords, text: string): Payee {
  const address = text.toLowerCase();
  return (
    knownPayees(state).find(({ vpa }) => vpa === address) ??
    payee(namesInCodes.get(address) ?? nameIn(address), address)
  );
}

type PayeeState = Pick<BackendState, 'users'>;

/**
 * Returns the payee whom a payment names by an address, a mobile number, a link or a code. The name
 * in a link or code is remembered, because the phone's later requests contain only the address.
 */
export function payeeOf(
  state: PayeeState,
  records: UserRecords,
  mode: unknown,
  paymentAddress: string,
): Payee | undefined {
  if (mode === 'CONTACT' || mode === 'MOBILE_NUMBER') {
    return payeeWithNumber(state, paymentAddress);
  }
  const text = readPaymentText(mode, paymentAddress);
  const address = text ? text.vpa : paymentAddress;
  if (!address || !isUpiAddress(address)) {
    return undefined;
  }
  const key = address.toLowerCase();
  // The first name stays, because the phone goes on showing the one that it has stored.
  if (!records.namesInCodes.has(key)) {
    // The app takes a payment to "Self pay" for one between the user's own accounts.
    const isOwn = text?.name === SELF_PAY;
    records.namesInCodes.set(key, (!isOwn && text?.name) || nameIn(address));
  }
  return payeeAt(state, records, address);
}

/** The people whom the user has paid, beginning with the latest. */
export function paidPeople(state: PayeeState, user: User): Payee[] {
  const own = partyOf(user).vpa;
  const paid = user.records.ledger
    .list()
    .filter(({ entryType, status }) => entryType === 'DEBIT' && status === 'SUCCESS')
    .flatMap(({ payeeVpa }) => payeeVpa ?? []);
  return [...new Set(paid)]
    .filter((vpa) => vpa !== own)
    .map((vpa) => payeeAt(state, user.records, vpa))
    .filter(({ mcc }) => mcc === PERSON);
}

export const payeeWithNumber = (state: Pick<BackendState, 'users'>, mobileNumber: unknown) =>
  knownPayees(state).find((one) => one.mobileNumber && one.mobileNumber === mobileNumber);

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
