/*
 * Runs one table of payment faults against several ways to pay. A case is a list of stages; each
 * stage takes its steps in order, then checks what is in sight and how many payments have taken
 * money. Steps are small functions of the payer and the way, so the same case works with 600
 * rupees from a bank or 100 from the wallet. The way also decides which extra cases apply. All
 * cases of a way share one payer, so rules, requests and the count of payments are set up anew for
 * each.
 */
import { faultAt } from '../../../../backend/panel/page/paymentFaults';
import { ASKING_APP_WAITS, createPayer, type Payer, type Sight } from './payer';

/** A way to pay: what is paid, and how the payer gets to where "Pay" can be pressed. */
interface Way {
  /**
   * Part of the button's label: with 600, `tapPay` looks for "Pay ₹600".
   */
  rupees: number;
  /** Where "Pay" is pressed, and where the app leads back to when nothing was paid. */
  from: Sight;
  /** The wallet pays without one. */
  hasPin: boolean;
  /** Another app waits for the outcome. */
  isAskedFor?: boolean;
  /**
   * Has to end where "Pay" can be pressed, as many cases begin with `tapPay`. It runs before
   * requests are cleared and payments are counted, so whatever it does itself, such as loading the
   * wallet, doesn't count.
   */
  open: (payer: Payer) => Promise<void>;
}

/**
 * `satisfies` checks the entries but keeps their names as the key type, so `testFaults` accepts
 * only a name that is listed here.
 */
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
      // A single case can spend 170 from the wallet: 100 for the first payment and 70 for the one
      // to Ravi. A balance of 200 covers that, so no case runs dry halfway.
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

/** Whom no other app wants to be paid. */
const RAVI = 'Ravi Menon';

/**
 * The result is awaited and otherwise ignored, so a step may return a promise, a plain value or
 * nothing.
 */
type Step = (payer: Payer, way: Way) => unknown;

const tapPay: Step = (payer, { rupees }) => payer.tap(`Pay ₹${rupees}`);
/**
 * Does nothing for the wallet, which lets cases with a PIN step serve that way too.
 */
const givePin: Step = (payer, { hasPin }) => hasPin && payer.givePin();
const pay: Step = async (payer, way) => {
  await tapPay(payer, way);
  await givePin(payer, way);
};
const refresh: Step = (payer) => payer.tap('Refresh');
const back: Step = (payer) => payer.phone.pressBack();
const restart: Step = (payer) => payer.start();
const asUsual: Step = (payer) => payer.control.clearRules();
/**
 * For a sight in the middle of a stage. The one at the end of a stage is checked by the loop in
 * `testFaults`.
 */
const see =
  (sight: Sight): Step =>
  (payer) =>
    payer.comesTo(sight);
/**
 * Looks just once and doesn't wait, so time has to pass before it, as with `wait(1000)` in the
 * case of the back key. Otherwise it could succeed before the text had a chance to appear.
 */
const dontSee =
  (text: string | RegExp): Step =>
  (payer) =>
    expect(payer.find(text)).toBeUndefined();
const hear =
  (message: string): Step =>
  (payer) =>
    payer.see(message);
const wait =
  (milliseconds: number): Step =>
  (payer) =>
    payer.pass(milliseconds);
/**
 * After '500' a mere refresh succeeds in these cases, whereas 'Always lost' goes on until
 * `asUsual` clears the rules.
 */
const meet =
  (...fault: Parameters<typeof faultAt>): Step =>
  (payer) =>
    payer.control.addRule(faultAt(...fault));
const network =
  (state: 'offline' | 'wifi'): Step =>
  (payer) =>
    payer.phone.modules.Connectivity.change({ network: state });
/** What the app that has asked would hear if nothing else happened. */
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

/** What was asked since the start of the case, or since the last such step. */
const asked =
  (action: string, times: number): Step =>
  async (payer) => {
    // A request without a body or without an action doesn't match and is left out.
    const calls = (await payer.control.requests()).filter(
      ({ body }) => (body as Asked | undefined)?.actionRequestContext?.type === action,
    );
    // Both the number and the identity matter: after a lost answer, `asked(PAY, 2)` wants two
    // requests that carry one and the same id. As the set of ids must have exactly one member,
    // this step can't be used to show that nothing was asked.
    expect(calls).toHaveLength(times);
    // A repeat is known by it.
    expect(new Set(calls.map(({ headers }) => headers['x-request-id'])).size).toBe(1);
    // Makes the next `asked` count from zero. That is why a case can expect 1 for the first
    // attempt and 1 again for the refresh, not 2.
    await payer.control.clearRequests();
  };
interface Asked {
  actionRequestContext?: { type: string };
}
const START = 'KVUPI__SEND_MONEY_INIT_V2';
const PAY = 'KVUPI__SEND_MONEY';

const FAILED = 'Transaction failed, please try again';

/** What is done, what is in sight then, and how many payments have taken money by that time. */
type Stage = [steps: Step[], sight: Sight | 'where "Pay" is', paid: number];

/**
 * The number in a stage counts from the start of the case, not of the stage. With 'Done, then 500'
 * it is 1 while the app still shows “Payment pending”, and it must stay 1 after the refresh, or
 * the money was taken twice. Times are chosen around the delay of the fault: 1000 and 17,000 ms
 * make 18 s, so an answer that is 20 s late is still out. A stage without steps just waits for the
 * next sight.
 */
const cases: Record<string, Stage[]> = {
  'without a network nothing opens': [
    [[network('offline'), tapPay, wait(1000)], 'where "Pay" is', 0],
    [[network('wifi'), pay], 'receipt', 1],
  ],
  'a start that fails leads back': [
    [[meet('Start', '500'), tapPay, wait(1000)], 'where "Pay" is', 0],
  ],
  'a start that was left asks for nothing later': [
    [[meet('Start', '20 s late'), tapPay, wait(1000), back, wait(30_000)], 'where "Pay" is', 0],
  ],
  'two quick taps are one payment': [
    [[(payer, { rupees }) => payer.tapTwice(`Pay ₹${rupees}`), givePin], 'receipt', 1],
    [[asked(START, 1)], 'receipt', 1],
  ],
  'a library that has forgotten the app says so, and knows it for the next try': [
    [[library({ hasForgottenToken: true }), tapPay, hear(FAILED)], 'where "Pay" is', 0],
    [[pay], 'receipt', 1],
  ],
  'a payment that fails is sent when the user asks again': [
    [[meet('Pay', '500'), pay], 'Payment pending', 0],
    [[refresh], 'receipt', 1],
  ],
  'done without an answer, it isn’t done again': [
    [[meet('Pay', 'Done, then 500'), pay], 'Payment pending', 1],
    [[asked(PAY, 1), (payer) => payer.tapTwice('Refresh')], 'receipt', 1],
    [[asked(PAY, 1)], 'receipt', 1],
  ],
  'with all answers lost, it isn’t done again': [
    [[meet('Pay', 'Always lost'), pay], 'Payment pending', 1],
    [[asUsual, (payer) => payer.control.clearRequests()], 'Payment pending', 1],
    [[(payer) => payer.tapTwice('Refresh')], 'receipt', 1],
    [[asked(PAY, 1)], 'receipt', 1],
  ],
  'a lost answer is asked for again by itself': [
    [[meet('Pay', 'Lost'), pay], 'receipt', 1],
    [[asked(PAY, 2)], 'receipt', 1],
  ],
  'a late answer is waited for, whatever is pressed': [
    [[meet('Pay', '20 s late'), pay, wait(1000), back, wait(17_000)], 'Payment in process', 1],
    [[], 'receipt', 1],
  ],
  'restarted before the answer, the app is at home': [
    [[meet('Pay', '20 s late'), pay, wait(1000), restart], 'home', 1],
  ],
  'a receipt that fails is asked for again': [[[meet('Receipt', '500'), pay], 'receipt', 1]],
  'a receipt that can’t be had is asked for when the user wants it': [
    [[meet('Receipt', 'Always lost'), pay], 'Payment pending', 1],
    [[asUsual, refresh, asked(PAY, 1)], 'receipt', 1],
  ],
  'a pending payment that was left stays out of the next one': [
    [[meet('Pay', 'Always lost'), pay], 'Payment pending', 1],
    [[back], 'where "Pay" is', 1],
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

/**
 * These need a PIN page to leave, close or fail on, or a wrong PIN. 111111 leads to a decline, so
 * in the case of the late one only Ravi's 70 are paid: the count is 1 and stays 1 after the 20 s
 * have passed.
 */
const casesWithPin: typeof cases = {
  'a PIN page that is left leads back': [[[tapPay, see('PIN page'), back], 'where "Pay" is', 0]],
  'a PIN page that closes leads back': [
    [[library({ nextPinPage: 'closes' }), tapPay, wait(1000)], 'where "Pay" is', 0],
  ],
  'a PIN page that fails says so, and the next one works': [
    [[library({ nextPinPage: 'fails' }), tapPay, hear(FAILED)], 'where "Pay" is', 0],
    [[pay], 'receipt', 1],
  ],
  'restarted on the PIN page, the app is at home': [
    [[tapPay, see('PIN page'), restart], 'home', 0],
  ],
  'a decline that comes late disturbs no other payment': [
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
  'cut off on the PIN page, a payment is sent when the user asks again': [
    [[tapPay, see('PIN page'), network('offline'), givePin], 'Payment pending', 0],
    [[network('wifi'), refresh], 'receipt', 1],
  ],
};

/**
 * These look at what the asking app is told as well as at the screen. The cases of a slow bank
 * start anew with another link, which replaces the payment that `open` has prepared.
 */
const casesForOtherApps: typeof cases = {
  'a PIN that comes after the other app has heard of a failure takes no money': [
    [[tapPay, see('PIN page'), wait(ASKING_APP_WAITS)], 'PIN page', 0],
    [[givePin, hear('Transaction failed, please try again')], 'home', 0],
  ],
  'a slow bank is waited for': [
    [[(payer) => payer.start('upi://pay?pa=slow@kavora&am=600'), pay], 'waiting', 1],
    [[], 'receipt', 1],
  ],
  'a payment that waits for its bank can’t be cancelled any more': [
    [[(payer) => payer.start('upi://pay?pa=slow@kavora&am=600'), pay], 'waiting', 1],
    [[back, wait(1000), back, hear('Exit?'), (payer) => payer.goTo('/dev/pay')], 'payees', 1],
    [[otherAppWouldHear({})], 'payees', 1],
  ],
  'a payment of unknown outcome can’t be cancelled, until its decline is known': [
    [[meet('Pay', '500'), tapPay, (payer) => payer.givePin('111111')], 'Payment pending', 0],
    [[otherAppWouldHear({}), refresh], 'decline', 0],
    [[otherAppWouldHear({ Status: 'FAILURE' })], 'decline', 0],
  ],
  'the back key leaves a payment of unknown outcome without cancelling it': [
    [[meet('Pay', 'Done, then 500'), pay], 'Payment pending', 1],
    [[back], 'amount', 1],
    [
      [
        back,
        wait(1000),
        dontSee('Cancel Payment?'),
        dontSee(/^Pay ₹/),
        (payer) => payer.goTo('/dev/pay'),
      ],
      'payees',
      1,
    ],
  ],
};

/** After the receipt has opened. */
const UNTIL_TOLD = 3000;

/** All that can go wrong with one way to pay: what is on the screen against what the banks know. */
export function testFaults(name: keyof typeof ways): void {
  const way: Way = ways[name];
  let payer: Payer;
  beforeAll(async () => {
    // The app tells that it can't measure a network that is off.
    jest.spyOn(console, 'warn').mockReturnValue();
    payer = await createPayer();
  });

  // Spreading `false` adds nothing, so the wallet gets the common cases only, while the way for
  // another app gets all three tables. A name used in two tables would silently replace the
  // earlier case.
  const all = {
    ...cases,
    ...(way.hasPin && casesWithPin),
    ...(way.isAskedFor && casesForOtherApps),
  };
  test.each(Object.entries(all))('%s', async (_case, stages) => {
    // Has to come before `open`, which would otherwise run into a fault that the previous case has
    // left behind.
    await payer.control.clearRules();
    await way.open(payer);
    await payer.control.clearRequests();
    // Earlier cases have made payments too, so only the difference counts: with 3 before, a stage
    // that expects 1 wants 4 in the list.
    const before = (await payer.payments()).length;
    for (const [steps, sight, paid] of stages) {
      for (const step of steps) {
        await step(payer, way);
      }
      await payer.comesTo(sight === 'where "Pay" is' ? way.from : sight);
      expect(await payer.payments()).toHaveLength(before + paid);
    }
    // Without a receipt in sight there is no payee, and Ravi was paid from within the app, so in
    // neither case is a success expected for the other app.
    if (way.isAskedFor && ![undefined, RAVI].includes(payer.readReceipt()?.payee)) {
      await payer.pass(UNTIL_TOLD);
      const { received } = payer.phone.modules.UPIPayHandlerModule.state;
      // Compares the whole list, so a second message to the other app fails the case just as a
      // missing one does.
      expect(received.map(({ result }) => result)).toEqual([{ Status: 'SUCCESS' }]);
    }
    await payer.findsAllTrue();
  });
}
