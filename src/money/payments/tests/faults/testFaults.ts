import { faultAt } from '../../../../../backend/panel/page/paymentFaults';
import { ASKING_APP_WAITS, createPayer, type Payer, type Sight } from './payer';

/** A way to pay. */
interface Way {
  rupees: number;
  /** The page with the "Pay" button. The app leads back to it if nothing was paid. */
  from: Sight;
  /** Whether the payment asks for the UPI PIN. The wallet pays without it. */
  hasPin: boolean;
  /** Whether another app waits for the result. */
  isAskedFor?: boolean;
  /** Opens the page with the "Pay" button. */
  open: (payer: Payer) => Promise<void>;
}

const ways = {
  'from the bank': {
    rupees: 600,
    from: 'amount',
    hasPin: true,
    open: async (payer) => {
      await payer.choosePayee('Meera Iyer', 600);
      await payer.seeLabel(/^Pay from State Bank/);
    },
  },
  'by credit card': {
    rupees: 600,
    from: 'choice of an account',
    hasPin: true,
    open: async (payer) => {
      await payer.choosePayee('Green Grocer', 600);
      await payer.tapLabel(/^Pay from/);
      await payer.tap('ICICI Bank CC XX2001');
    },
  },
  'from UPI Lite': {
    rupees: 100,
    from: 'amount',
    hasPin: false,
    open: async (payer) => {
      if ((await payer.walletBalances()).phone < 200) {
        await payer.loadWallet();
      }
      await payer.choosePayee('Meera Iyer', 100);
      await payer.seeLabel(/^Pay from zeniUPI Plus/);
    },
  },
  'for another app': {
    rupees: 600,
    from: 'amount',
    hasPin: true,
    isAskedFor: true,
    open: async (payer) => {
      await payer.start('upi://pay?pa=meera@kavora&am=600');
      await payer.seeLabel(/^Pay from State Bank/);
    },
  },
} satisfies Record<string, Way>;

/** A payee whom no other app wants to be paid. */
const RAVI = 'Ravi Menon';

type Step = (payer: Payer, way: Way) => unknown;

const tapPay: Step = (payer, { rupees }) => payer.tap(`Pay ₹${rupees}`);
const givePin: Step = (payer, { hasPin }) => hasPin && payer.givePin();
const pay: Step = async (payer, way) => {
  await tapPay(payer, way);
  await givePin(payer, way);
};
const refresh: Step = (payer) => payer.tap('Refresh');
const back: Step = (payer) => payer.phone.pressBack();
const restart: Step = (payer) => payer.start();
const asUsual: Step = (payer) => payer.control.clearRules();
const see =
  (sight: Sight): Step =>
  (payer) =>
    payer.comesTo(sight);
const hear =
  (message: string): Step =>
  (payer) =>
    payer.see(message);
const wait =
  (milliseconds: number): Step =>
  (payer) =>
    payer.pass(milliseconds);
const meet =
  (...fault: Parameters<typeof faultAt>): Step =>
  (payer) =>
    payer.control.addRule(faultAt(...fault));
const network =
  (state: 'offline' | 'wifi'): Step =>
  (payer) =>
    payer.phone.modules.Connectivity.change({ network: state });
/** Expects this page at once. For the sight of a stage, the test waits. */
const isShown =
  (sight: Sight): Step =>
  (payer) =>
    expect(payer.sight()).toBe(sight);
/** The result that the asking app would get if nothing else happened. */
const otherAppWouldHear =
  (result: object): Step =>
  (payer) =>
    expect(payer.phone.modules.UPIPayHandlerModule.state).toMatchObject({
      pending: { result },
      received: [],
    });
const library =
  (state: Partial<Payer['phone']['modules']['RiloUpiHandlerModule']['state']>): Step =>
  (payer) =>
    payer.phone.modules.RiloUpiHandlerModule.change(state);

/** Expects this number of calls of an action since the last such check, or since the case began. */
const asked =
  (action: string, times: number): Step =>
  async (payer) => {
    const calls = (await payer.control.requests()).filter(
      ({ body }) => (body as Asked | undefined)?.actionRequestContext?.type === action,
    );
    expect(calls).toHaveLength(times);
    // The server recognises a repeated call by its request id.
    expect(new Set(calls.map(({ headers }) => headers['x-request-id'])).size).toBe(1);
    await payer.control.clearRequests();
  };
interface Asked {
  actionRequestContext?: { type: string };
}
const START = 'KVUPI__SEND_MONEY_INIT_V2';
const PAY = 'KVUPI__SEND_MONEY';

const FAILED = 'Transaction failed, please try again';

/**
 * The steps of the user, the page that then is in sight, and how many payments have taken money.
 */
type Stage = [steps: Step[], sight: Sight | 'where "Pay" is', paid: number];

const cases: Record<string, Stage[]> = {
  'without a network the payment doesn’t start': [
    [[network('offline'), tapPay, wait(1000)], 'where "Pay" is', 0],
    [[network('wifi'), pay], 'receipt', 1],
  ],
  'a payment that can’t start leads back to "Pay"': [
    [[meet('Start', '500'), tapPay, wait(1000)], 'where "Pay" is', 0],
  ],
  'a payment that was left while it started asks for no PIN later': [
    [[meet('Start', '20 s late'), tapPay, wait(1000), back, wait(30_000)], 'where "Pay" is', 0],
  ],
  'two quick taps make one payment': [
    [[(payer, { rupees }) => payer.tapTwice(`Pay ₹${rupees}`), givePin], 'receipt', 1],
    [[asked(START, 1)], 'receipt', 1],
  ],
  'if the NPCI library has forgotten the app, the payment fails and the next one works': [
    [[library({ hasForgottenToken: true }), tapPay, hear(FAILED)], 'where "Pay" is', 0],
    [[pay], 'receipt', 1],
  ],
  'a payment whose call failed is made when the user presses "Refresh"': [
    [[meet('Pay', '500'), pay], 'Payment pending', 0],
    [[refresh], 'receipt', 1],
  ],
  'a payment that was made without an answer isn’t made again by "Refresh"': [
    [[meet('Pay', 'Done, then 500'), pay], 'Payment pending', 1],
    [[asked(PAY, 1), (payer) => payer.tapTwice('Refresh')], 'receipt', 1],
    [[asked(PAY, 1)], 'receipt', 1],
  ],
  'a payment whose answers were all lost isn’t made again by "Refresh"': [
    [[meet('Pay', 'Always lost'), pay], 'Payment pending', 1],
    [[asUsual, (payer) => payer.control.clearRequests()], 'Payment pending', 1],
    [[(payer) => payer.tapTwice('Refresh')], 'receipt', 1],
    [[asked(PAY, 1)], 'receipt', 1],
  ],
  'the app repeats a call whose answer was lost': [
    [[meet('Pay', 'Lost'), pay], 'receipt', 1],
    [[asked(PAY, 2)], 'receipt', 1],
  ],
  'the app waits for a late answer, even if the user presses the back key': [
    [[meet('Pay', '20 s late'), pay, wait(1000), back, wait(17_000)], 'Payment in process', 1],
    [[], 'receipt', 1],
  ],
  'a payment without an answer is pending after a minute, and a late answer still counts': [
    [[meet('Pay', '90 s late'), pay, wait(58_000)], 'Payment in process', 1],
    [[wait(2000), isShown('Payment pending')], 'Payment pending', 1],
    [[wait(25_000)], 'Payment pending', 1],
    [[], 'receipt', 1],
    [[asked(PAY, 1)], 'receipt', 1],
  ],
  'a payment that was under way while the network was lost is soon pending, and "Refresh" ends it once':
    [
      [[meet('Pay', '90 s late'), pay, wait(1000), network('offline')], 'Payment in process', 1],
      [[wait(10_000), network('wifi'), wait(4000)], 'Payment in process', 1],
      [[wait(1000), isShown('Payment pending')], 'Payment pending', 1],
      [[asked(PAY, 1), refresh], 'receipt', 1],
      [[asked(PAY, 1), (payer) => payer.goTo('/dev/pay'), wait(90_000)], 'payees', 1],
    ],
  'an app that is restarted before the answer opens at home': [
    [[meet('Pay', '20 s late'), pay, wait(1000), restart], 'home', 1],
  ],
  'a receipt that can’t be fetched is asked for again': [
    [[meet('Receipt', '500'), pay], 'receipt', 1],
  ],
  '"Refresh" fetches a missing receipt without paying again': [
    [[meet('Receipt', 'Always lost'), pay], 'Payment pending', 1],
    [[asUsual, refresh, asked(PAY, 1)], 'receipt', 1],
  ],
  'a pending payment that was left doesn’t affect the next one': [
    [[meet('Pay', 'Always lost'), pay], 'Payment pending', 1],
    [[back], 'home', 1],
    [
      [
        asUsual,
        (payer) => payer.choosePayee(RAVI, 70),
        meet('Pay', '500'),
        (payer) => payer.tap('Pay ₹70'),
        givePin,
      ],
      'Payment pending',
      1,
    ],
    [[refresh], 'receipt', 2],
  ],
};

const casesWithPin: typeof cases = {
  'leaving the PIN page leads back to "Pay"': [
    [[tapPay, see('PIN page'), back], 'where "Pay" is', 0],
  ],
  'a PIN page that closes by itself leads back to "Pay"': [
    [[library({ nextPinPage: 'closes' }), tapPay, wait(1000)], 'where "Pay" is', 0],
  ],
  'a PIN page that fails shows a message, and the next one works': [
    [[library({ nextPinPage: 'fails' }), tapPay, hear(FAILED)], 'where "Pay" is', 0],
    [[pay], 'receipt', 1],
  ],
  'an app that is restarted on the PIN page opens at home': [
    [[tapPay, see('PIN page'), restart], 'home', 0],
  ],
  'a late decline doesn’t affect the next payment': [
    [
      [
        meet('Pay', '20 s late'),
        tapPay,
        (payer) => payer.givePin('111111'),
        wait(1000),
        (payer) => payer.choosePayee(RAVI, 70),
        (payer) => payer.tap('Pay ₹70'),
        givePin,
      ],
      'receipt',
      1,
    ],
    [[wait(20_000)], 'receipt', 1],
  ],
  'a payment that lost the network on the PIN page is made when the user presses "Refresh"': [
    [[tapPay, see('PIN page'), network('offline'), givePin], 'Payment pending', 0],
    [[network('wifi'), refresh], 'receipt', 1],
  ],
};

const casesForOtherApps: typeof cases = {
  'a PIN that is typed after the other app was told of a failure takes no money': [
    [[tapPay, see('PIN page'), wait(ASKING_APP_WAITS)], 'PIN page', 0],
    [[givePin, hear('Transaction failed, please try again')], 'home', 0],
  ],
  'the app waits for a slow bank': [
    [[(payer) => payer.start('upi://pay?pa=slow@kavora&am=600'), pay], 'waiting', 1],
    [[], 'receipt', 1],
  ],
  'a payment that waits for its bank can’t be cancelled': [
    [[(payer) => payer.start('upi://pay?pa=slow@kavora&am=600'), pay], 'waiting', 1],
    [[back, wait(1000), back, hear('Exit?'), (payer) => payer.goTo('/dev/pay')], 'payees', 1],
    [[otherAppWouldHear({})], 'payees', 1],
  ],
  'a payment of unknown outcome counts as failed only once its decline is known': [
    [[meet('Pay', '500'), tapPay, (payer) => payer.givePin('111111')], 'Payment pending', 0],
    [[otherAppWouldHear({}), refresh], 'decline', 0],
    [[otherAppWouldHear({ Status: 'FAILURE' })], 'decline', 0],
  ],
  'the back key leaves a payment of unknown outcome without cancelling it': [
    [[meet('Pay', 'Done, then 500'), pay], 'Payment pending', 1],
    [[back], 'home', 1],
    [[back, hear('Exit?'), otherAppWouldHear({}), (payer) => payer.goTo('/dev/pay')], 'payees', 1],
  ],
};

/** The other app gets the result this long after the receipt has opened. */
const RESULT_DELAY = 3000;

/**
 * Tests everything that can go wrong with one way to pay: the screen has to agree with the banks.
 */
export function testFaults(name: keyof typeof ways): void {
  const way: Way = ways[name];
  let payer: Payer;
  beforeAll(async () => {
    // The app warns that it can't measure the network while the phone is offline.
    jest.spyOn(console, 'warn').mockReturnValue();
    payer = await createPayer();
  });

  const all = {
    ...cases,
    ...(way.hasPin && casesWithPin),
    ...(way.isAskedFor && casesForOtherApps),
  };
  test.each(Object.entries(all))('%s', async (_case, stages) => {
    await payer.control.clearRules();
    await way.open(payer);
    await payer.control.clearRequests();
    const before = (await payer.payments()).length;
    for (const [steps, sight, paid] of stages) {
      for (const step of steps) {
        await step(payer, way);
      }
      await payer.comesTo(sight === 'where "Pay" is' ? way.from : sight);
      expect(await payer.payments()).toHaveLength(before + paid);
    }
    if (way.isAskedFor && ![undefined, RAVI].includes(payer.readReceipt()?.payee)) {
      await payer.pass(RESULT_DELAY);
      const { received } = payer.phone.modules.UPIPayHandlerModule.state;
      expect(received.map(({ result }) => result)).toEqual([{ Status: 'SUCCESS' }]);
    }
    await payer.expectTrueHistory();
  });
}
