import type { Rule } from '../../../../../backend/control/rules';
import type { Payer } from '../faults/payer';

/** Something that the user starts, and whose answer is late. */
export interface LateThing {
  /** Whether the user needs some money in the UPI Lite wallet for it. */
  needsWallet?: boolean;
  start: (payer: Payer) => Promise<void>;
  /** The call with the late answer. */
  call: Rule;
  /** Who gets money although the user has gone on to something else. */
  pays?: string;
  /** What the user sees in the end after pressing Back instead. */
  afterBack: string;
}

async function payMeera(payer: Payer): Promise<void> {
  await payer.choosePayee('Meera Iyer', 600);
  await payer.seeLabel(/^Pay from State Bank/);
  await payer.tap('Pay ₹600');
}

async function sendToMeera(payer: Payer): Promise<void> {
  await payMeera(payer);
  await payer.givePin();
}

async function openRequests(payer: Payer): Promise<void> {
  // The request itself counts, so it doesn't matter which phone gets the message about it.
  await payer.control.push({ kind: 'Asks for money', to: '9000000001', token: '' });
  payer.goTo('/txn/pending_requests');
}

const HOME = 'Hello, Asha';

export const lateThings: Record<string, LateThing> = {
  'the start of a payment': {
    start: payMeera,
    call: { action: 'KVUPI__SEND_MONEY_INIT_V2' },
    afterBack: 'Pay ₹600',
  },
  'the sync of the wallet for a payment': {
    needsWallet: true,
    start: async (payer) => {
      await payer.choosePayee('Meera Iyer', 61);
      await payer.seeLabel(/^Pay from zeniUPI Plus/);
      payer.changeWallet({ needs: 'SYNC_REQUIRED' });
      await payer.tap('Pay ₹61');
    },
    call: { action: 'KVUPI__CLIENT_INIT_SYNC_CL_ACTION' },
    afterBack: 'Pay ₹61',
  },
  'a payment that is being sent': {
    start: sendToMeera,
    call: { action: 'KVUPI__SEND_MONEY' },
    pays: 'Meera Iyer',
    afterBack: 'Paid to',
  },
  'the receipt of a payment': {
    start: sendToMeera,
    call: { page: '/txn/details_v3' },
    pays: 'Meera Iyer',
    afterBack: 'Paid to',
  },
  'the page to pay a request for money': {
    start: async (payer) => {
      await openRequests(payer);
      await payer.tap('Pay');
    },
    call: { action: 'KVUPI__ACCEPT_COLLECT_REQUEST_PAY' },
    afterBack: HOME,
  },
  'the decline of a request for money': {
    start: async (payer) => {
      await openRequests(payer);
      await payer.tap('Decline');
    },
    call: { action: 'KVUPI__DECLINE_COLLECT_REQUEST' },
    afterBack: HOME,
  },
  'the page to pay a bill': {
    start: async (payer) => {
      payer.goTo('/bills/bill?id=B1');
      await payer.tap(/^Pay ₹/);
    },
    call: { action: 'DEV__PAY_BILL' },
    afterBack: HOME,
  },
  'the page to pay a recharge': {
    start: async (payer) => {
      payer.goTo('/dev/recharge');
      await payer.tap('Ravi Menon');
      await payer.tapLabel(/^View details.*₹299/);
      await payer.tap('Recharge ₹299');
    },
    call: { action: 'DEV__RECHARGE' },
    afterBack: 'Airtel, Karnataka',
  },
  'a bank balance': {
    start: async (payer) => {
      payer.goTo('/upi/onboard/upi_accounts');
      await payer.tap('Check balance');
      await payer.givePin();
    },
    call: { action: 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE' },
    afterBack: HOME,
  },
  'the closing of the wallet': {
    needsWallet: true,
    start: async (payer) => {
      payer.goTo('/dev/pay');
      await payer.tap('Close UPI Lite');
    },
    call: { action: 'KVUPI__UPI_LITE_DEREGISTRATION_CRED_BLOCK' },
    pays: 'State Bank of India XX1001',
    afterBack: 'Paid to',
  },
};

/** What the user does in the meantime. */
export interface NextThing {
  begin: (payer: Payer) => Promise<void>;
  /** Must still be on the screen after the late answer. */
  shows: readonly string[];
  /** Brings it to its end. */
  end?: (payer: Payer) => Promise<void>;
  pays?: string;
}

const payAndSee =
  (button: string, result: string): NextThing['end'] =>
  async (payer) => {
    await payer.tap(button);
    await payer.givePin();
    await payer.see(result);
  };

export const nextThings: Record<string, NextThing> = {
  'pays somebody else': {
    begin: async (payer) => {
      await payer.choosePayee('Ravi Menon', 620);
      await payer.seeLabel(/^Pay from State Bank/);
    },
    shows: ['Ravi Menon', 'Pay ₹620'],
    end: payAndSee('Pay ₹620', 'Paid to'),
    pays: 'Ravi Menon',
  },
  'adds money to the wallet': {
    begin: async (payer) => {
      payer.goTo('/upi_lite/addmoney');
      await payer.type('Amount in rupees', '100');
    },
    shows: ['zeniUPI Plus can hold up to ₹2,000'],
    end: payAndSee('Add money', 'Paid to'),
    pays: 'zeniUPI Plus',
  },
  'types the PIN for a balance': {
    begin: async (payer) => {
      payer.goTo('/upi/onboard/upi_accounts');
      await payer.tap('Check balance');
      await payer.comesTo('PIN page');
    },
    shows: ['To see your balance'],
    end: async (payer) => {
      await payer.givePin();
      await payer.see('Balance');
    },
  },
  'fills in the form for a UPI PIN': {
    begin: async (payer) => {
      payer.goTo('/upi/onboard/upi_accounts');
      await payer.tap('Set a UPI PIN');
      await payer.type('Last 6 digits of the debit card', '123456');
    },
    shows: ['Continue'],
  },
  'reads the history': {
    begin: async (payer) => payer.goTo('/txn/history_v3'),
    shows: ['Transactions'],
  },
  'goes home': {
    begin: async (payer) => payer.goTo('/homepage'),
    shows: [HOME],
  },
};
