import type { System } from '@/testing/wholeApp';
import type { Rule } from '../../../../../backend/control/rules';
import { createPayer, type Payer } from '../faults/payer';

/** Something that the user starts and then leaves, because its answer is late. */
interface LateThing {
  start: (payer: Payer) => Promise<void>;
  /** The call whose answer is late. */
  call: Rule;
  /** The payments that are made although the user has left. */
  pays?: string[];
  /** What the user sees a while after pressing Back. */
  afterBack: RegExp;
}

const PAY_BUTTON = /^Pay ₹600$/;

async function payMeera(payer: Payer): Promise<void> {
  await payer.choosePayee('Meera Iyer', 600);
  await payer.seeLabel(/^Pay from State Bank/);
  await payer.tap('Pay ₹600');
}

async function haveWallet(payer: Payer): Promise<void> {
  if ((await payer.walletBalances()).phone < 300) {
    await payer.loadWallet();
  }
}

async function openRequests(payer: Payer): Promise<void> {
  await payer.control.push({ kind: 'Asks for money', to: '9000000001' } as never);
  payer.goTo('/txn/pending_requests');
  await payer.see(/^Ravi Menon asks for/);
}

const lateThings: Record<string, LateThing> = {
  'the start of a payment': {
    call: { action: 'KVUPI__SEND_MONEY_INIT_V2' },
    start: payMeera,
    afterBack: PAY_BUTTON,
  },
  'the sync of the wallet': {
    call: { action: 'KVUPI__CLIENT_INIT_SYNC_CL_ACTION' },
    start: async (payer) => {
      await haveWallet(payer);
      await payer.choosePayee('Meera Iyer', 61);
      await payer.seeLabel(/^Pay from zeniUPI Plus/);
      const library = payer.phone.modules.RiloUpiHandlerModule;
      const wallets = Object.entries(library.state.wallets).map(
        ([key, wallet]) => [key, wallet && { ...wallet, needs: 'SYNC_REQUIRED' }] as const,
      );
      library.change({ wallets: Object.fromEntries(wallets) as never });
      await payer.tap('Pay ₹61');
    },
    afterBack: /^Pay ₹61$/,
  },
  'a payment that is being sent': {
    call: { action: 'KVUPI__SEND_MONEY' },
    start: async (payer) => {
      await payMeera(payer);
      await payer.givePin();
    },
    pays: ['Meera Iyer ₹600'],
    afterBack: /^Paid to$/,
  },
  'a receipt': {
    call: { page: '/txn/details_v3' },
    start: async (payer) => {
      await payMeera(payer);
      await payer.givePin();
    },
    pays: ['Meera Iyer ₹600'],
    afterBack: /^Paid to$/,
  },
  'a request for money': {
    call: { action: 'KVUPI__ACCEPT_COLLECT_REQUEST_PAY' },
    start: async (payer) => {
      await openRequests(payer);
      await payer.tap('Pay');
    },
    afterBack: /^Hello, Asha$/,
  },
  'a request that is declined': {
    call: { action: 'KVUPI__DECLINE_COLLECT_REQUEST' },
    start: async (payer) => {
      await openRequests(payer);
      await payer.tap('Decline');
    },
    afterBack: /^Hello, Asha$/,
  },
  'a bill': {
    call: { action: 'DEV__PAY_BILL' },
    start: async (payer) => {
      payer.goTo('/bills/bill?id=B1');
      await payer.tap(/^Pay ₹/);
    },
    afterBack: /^Hello, Asha$/,
  },
  'a bank balance': {
    call: { action: 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE' },
    start: async (payer) => {
      payer.goTo('/upi/onboard/upi_accounts');
      await payer.tap('Check balance');
      await payer.givePin();
    },
    afterBack: /^Hello, Asha$/,
  },
  'the closing of the wallet': {
    call: { action: 'KVUPI__UPI_LITE_DEREGISTRATION_CRED_BLOCK' },
    start: async (payer) => {
      await haveWallet(payer);
      payer.goTo('/dev/pay');
      await payer.tap('Close UPI Lite');
    },

    afterBack: /./,
  },
};

interface NextThing {
  begin: (payer: Payer) => Promise<void>;
  /** All of these must still be on the screen after the late answer. */
  shows: (string | RegExp)[];
  end?: (payer: Payer) => Promise<void>;
  pays?: string[];
}

const nextThings: Record<string, NextThing> = {
  'pays somebody else': {
    begin: async (payer) => {
      await payer.choosePayee('Ravi Menon', 620);
      await payer.seeLabel(/^Pay from/);
    },
    shows: ['Ravi Menon', 'Pay ₹620'],
    end: async (payer) => {
      await payer.tap('Pay ₹620');
      await payer.givePin();
      await payer.see('Paid to');
    },
    pays: ['Ravi Menon ₹620'],
  },
  'adds money to the wallet': {
    begin: async (payer) => {
      payer.goTo('/upi_lite/addmoney');
      await payer.type('Amount in rupees', '100');
    },
    shows: ['Add money', /^zeniUPI Plus can hold/],
    end: async (payer) => {
      await payer.tap('Add money');
      await payer.givePin();
      await payer.see('Paid to');
    },
    pays: ['zeniUPI Plus ₹100'],
  },
  'checks a bank balance': {
    begin: async (payer) => {
      payer.goTo('/upi/onboard/upi_accounts');
      await payer.see('Check balance');
      await payer.pass(300);
      await payer.tap('Check balance');
      await payer.comesTo('PIN page');
    },
    shows: ['To see your balance'],
    end: async (payer) => {
      await payer.givePin();
      await payer.see('Balance');
    },
  },
  'types into a form': {
    begin: async (payer) => {
      payer.goTo('/upi/onboard/upi_accounts');
      await payer.tap('Set a UPI PIN');
      await payer.type('Last 6 digits of the debit card', '123456');
    },
    shows: ['Continue'],
  },
  'looks at the history': {
    begin: async (payer) => {
      payer.goTo('/txn/history_v3');
      await payer.see('Transactions');
    },
    shows: ['Transactions'],
  },
  'goes home': {
    begin: async (payer) => {
      payer.goTo('/homepage');
      await payer.see('Hello, Asha');
    },
    shows: ['Hello, Asha'],
  },
};

const LATE = 6000;

export function testLateAnswers(system: System): void {
  let payer: Payer;
  beforeAll(async () => {
    jest.spyOn(console, 'warn').mockReturnValue();
    payer = await createPayer(system);
  });

  const made = async () =>
    (await payer.payments()).map(({ payee, amount }) => `${payee} ${amount}`);

  async function leaveAlone({ start, call }: LateThing): Promise<void> {
    await payer.control.clearRules();
    await payer.start();
    await payer.see('Hello, Asha');
    const { balance } = { balance: 0 };
    void balance;
    await payer.control.addRule({ ...call, times: 1, delay: LATE });
    await start(payer);
    await payer.pass(300);
  }

  const pairs = Object.keys(lateThings).flatMap((late) =>
    Object.keys(nextThings).map((next) => [late, next] as const),
  );
  test.each(pairs)('while %s is late, the user %s', async (lateName, nextName) => {
    const late = lateThings[lateName]!;
    const next = nextThings[nextName]!;
    const before = (await made()).length;
    await leaveAlone(late);
    await next.begin(payer);
    await payer.pass(2 * LATE);
    const shown = payer.texts().join(' | ');
    for (const text of next.shows) {
      expect([shown, Boolean(payer.find(text))]).toEqual([shown, true]);
    }
    await next.end?.(payer);
    const all = (await made()).slice(before);
    expect(all.filter((x) => !/^zeniUPI Plus ₹500|^State/.test(x))).toEqual([
      ...(late.pays ?? []),
      ...(next.pays ?? []),
    ]);
  });

  test.each(Object.keys(lateThings))('while %s is late, the user goes back', async (lateName) => {
    const late = lateThings[lateName]!;
    const before = (await made()).length;
    await leaveAlone(late);
    if (system === 'android') {
      payer.phone.pressBack();
    }
    await payer.pass(2 * LATE);
    console.log(lateName, payer.sight(), payer.texts().slice(0, 5).join(' | '));
    expect((await made()).slice(before)).toEqual(late.pays ?? []);
  });
}
