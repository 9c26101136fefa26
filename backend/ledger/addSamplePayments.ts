import { electricity } from '../bills/billers.ts';
import type { Ledger, NewPayment } from './createLedger.ts';
import {
  between,
  meera,
  ravi,
  SELF_PAY,
  type Party,
  WALLET_NAME,
  walletAccount,
} from './parties.ts';

const DAY = 24 * 60 * 60_000;

const shop = (name: string, vpa: string): Party => ({ name, vpa, bankName: 'Canara Bank' });
const cityPower = shop(electricity.name, electricity.vpa);
const cityMusic = shop('City Music', 'city.music@kavora');
const cityMobile = shop('City Mobile', 'city.mobile@kavora');
const cafe = shop('Lake Café', 'lake.cafe@kavora');
const grocer = shop('Green Grocer', 'green.grocer@kavora');
const zubin = shop('Zubin Xerxes', 'zubin.xerxes@kavora');
const landlord = shop('Landlord', 'landlord@kavora');

const secondAccount = {
  bankName: 'HDFC Bank',
  bankCode: '607152',
  maskedAccountNumber: 'XX1002',
};

/**
 * Adds two years of payments, the newest an hour old. Most are everyday payments, and there are one
 * or two of every other kind.
 */
export function addSamplePayments(ledger: Ledger, user: Party): void {
  const start = Date.now() - DAY / 24;
  const everyday = everydayPayments(user);
  const others = otherPayments(user);
  for (let place = COUNT; place >= 1; place -= 1) {
    // One payment has the same time as the next newer payment.
    const age = place === TWIN ? TWIN - 1 : place;
    ledger.add({
      ...common,
      ...everyday[place % everyday.length],
      ...others[place],
      epochTimestamp: start - (age - 1) * 3.65 * DAY,
    });
  }
}

/**
 * Adds this many payments before all others, 300 for each month. None of them is with Meera, so the
 * number of her payments stays known. One of them is the only payment to its payee.
 */
export function addOldPayments(ledger: Ledger, user: Party, count: number): void {
  const everyday = everydayPayments(user).filter(
    ({ payerVpa, payeeVpa }) => payerVpa !== meera.vpa && payeeVpa !== meera.vpa,
  );
  const end = ledger.list().at(-1)?.epochTimestamp ?? Date.now();
  const lone = Math.floor(count * 0.8);
  for (let place = 1; place <= count; place += 1) {
    ledger.addBefore({
      ...common,
      ...everyday[place % everyday.length],
      ...(place === lone && { ...between(user, zubin), entryType: 'DEBIT' }),
      epochTimestamp: end - (place * 30 * DAY) / 300,
    });
  }
}

/** The number of sample payments. */
const COUNT = 200;
/** The position of the payment that has the same time as its neighbour. */
const TWIN = 61;

const common = {
  currency: 'INR',
  status: 'SUCCESS',
  statusCode: '00',
  entryType: 'DEBIT',
  transactionType: 'PAY',
  paymentMethodType: 'SAVINGS',
  purposeCode: '00',
  rewardsCashback: 0,
} satisfies Partial<NewPayment>;

/** These nine payments repeat in this order. Two of them are with Meera. */
function everydayPayments(user: Party): Partial<NewPayment>[] {
  const fromSecondAccount = { ...user, ...secondAccount };
  return [
    { ...between(user, cafe), amount: 180, remarks: 'Coffee' },
    { ...between(user, meera), amount: 350, remarks: 'Lunch' },
    { ...between(user, cityPower), amount: 1240 },
    { ...between(ravi, user), amount: 500, entryType: 'CREDIT', remarks: 'Tickets' },
    { ...between(user, cafe), amount: 95.5, rewardsCashback: 5 },
    { ...between(fromSecondAccount, grocer), amount: 742 },
    { ...between(meera, user), amount: 120, entryType: 'CREDIT' },
    { ...between(fromSecondAccount, ravi), amount: 260, remarks: 'Cab' },
    { ...between(user, grocer), amount: 88 },
  ];
}

/** The special payments by their position. The newest payment is at position 1. */
function otherPayments(user: Party): Record<number, Partial<NewPayment>> {
  const wallet = { ...user, ...walletAccount, name: WALLET_NAME };
  const recharge: Partial<NewPayment> = {
    ...between(user, cityMobile),
    paymentSource: 'BILLS',
    remarks: 'Recharge of 98765 00002',
  };
  return {
    2: { ...between(user, ravi), amount: 60, status: 'PENDING', statusCode: undefined },
    // Banks often write names in capitals.
    3: { ...between({ ...ravi, name: 'RAVI MENON' }, user), amount: 500, entryType: 'CREDIT' },
    4: {
      ...between({ ...user, ...secondAccount }, cafe),
      status: 'FAILED',
      statusCode: 'U30',
      failureReason: 'Your bank did not answer, so no money was taken',
    },
    5: { ...between(user, cityPower), amount: 820, status: 'PENDING', statusCode: undefined },
    7: {
      ...between(user, cityMusic),
      amount: 199,
      transactionType: 'MANDATE',
      remarks: 'Monthly plan',
    },
    8: {
      ...between(user, { ...user, ...secondAccount, name: SELF_PAY }),
      amount: 5000,
    },
    9: { ...between({ ...user, ...walletAccount }, ravi), amount: 40, purposeCode: '44' },
    11: { ...between(user, wallet), amount: 1000, purposeCode: '41' },
    // The user has asked for this money. Requests to the user are in `moneyRequests` instead.
    12: { ...between(ravi, user), entryType: 'CREDIT', status: 'REQUESTED', statusCode: undefined },
    13: { ...between(user, ravi), entryType: 'REQUESTED', status: 'DECLINED' },
    14: { ...between(user, ravi), entryType: 'REQUESTED', status: 'EXPIRED' },
    16: { rewardsCashback: 20 },
    17: { rewardsCashback: 5, rewardsCashbackPercent: true },
    // More than a page of other payments lies between the recharges, so a search for them needs
    // several pages.
    40: { ...recharge, amount: 299 },
    110: { ...recharge, amount: 239 },
    [COUNT]: { ...between(user, landlord), amount: 12_000, remarks: 'Rent' },
  };
}
