import { createRandom } from '@/testing/createRandom';
import { entryWays } from '../../../../../backend/panel/page/entryWays';
import { faultAt, faultNames, stepNames } from '../../../../../backend/panel/page/paymentFaults';
import { createPayer, type Payer, type Sight } from './payer';

const { env } = process;
/** For 600 other steps: `WALK_SEED=7 WALK_STEPS=600 jest src/money/payments/tests/faults/walk`. */
const seed = Number(env.WALK_SEED ?? 1);
const steps = Number(env.WALK_STEPS ?? 30);
jest.setTimeout(180_000 + steps * 2000);

test(`the app agrees with the banks after each of ${steps} random steps (seed ${seed})`, async () => {
  // The app warns that it can't measure the network while the phone is offline.
  jest.spyOn(console, 'warn').mockReturnValue();
  const random = createRandom(seed);
  const payer = await createPayer();
  const checker = createChecker(payer);
  const { anywhere, here } = actionsOf(payer, checker, random);
  const path: string[] = [];

  try {
    for (let step = 1; step <= steps; step += 1) {
      // From time to time the network comes back and the server's faults end.
      if (random() < 0.3) {
        payer.phone.modules.Connectivity.change({ network: 'wifi' });
      }
      if (random() < 0.15) {
        await payer.control.clearRules();
      }
      const sight = payer.sight();
      const [usual, ...others] = Object.entries(here[sight] ?? {});
      const isUsual = random() < 0.45;
      const isLocal = random() < 0.4 && others.length > 0;
      const [name, act] =
        usual && isUsual ? usual : pick(random, isLocal ? others : Object.entries(anywhere));
      path.push(`${step}. ${sight}: ${name}`);
      await act();
      await checker.compare();
      if (step % 30 === 0) {
        await checker.compareAtRest();
      }
    }
  } catch (error) {
    const before = path.slice(-40).join('\n');
    const now = `${payer.sight()}: ${payer.texts().join(' | ')}`;
    throw new Error(`Seed ${seed}: ${(error as Error).message}\n${before}\n${now}`, {
      cause: error,
    });
  }
});

type UserActions = Record<string, () => unknown>;

/**
 * The actions that the user can take on any page, and those of certain pages. Most users take the
 * first action of a page.
 */
function actionsOf(payer: Payer, { order, orderAgain, leave }: Checker, random: () => number) {
  const one = <T>(list: readonly T[]): T => pick(random, list);
  const anyAmount = () => 1 + Math.floor(random() * 90);
  const library = () => payer.phone.modules.RiloUpiHandlerModule;
  let payee = '';

  async function tap(text: string | RegExp): Promise<void> {
    if (payer.find(text)) {
      await payer.tap(text);
    }
  }

  async function pay(): Promise<void> {
    const button = payer.textOf(/^Pay ₹/);
    if (button) {
      order(payee, button.replace('Pay ', ''));
      await (random() < 0.3 ? payer.tapTwice(button) : payer.tap(button));
    }
  }

  async function choosePayee(): Promise<void> {
    payee = one(payees);
    await tap(payee);
  }

  const anywhere: UserActions = {
    wait: () => payer.pass(one([100, 100, 1000, 3000, 8000, 25_000])),
    'press Back': () => payer.phone.pressBack(),
    'lose the network': () => payer.phone.modules.Connectivity.change({ network: 'offline' }),
    'meet a fault': () => payer.control.addRule(faultAt(one(stepNames), one(faultNames))),
    'forget the token': () => library().change({ hasForgottenToken: true }),
    'spoil the PIN page': () => library().change({ nextPinPage: one(['fails', 'closes']) }),
    'spoil the wallet': () =>
      payer.changeWallet({ needs: one(['SYNC_REQUIRED', 'LITE_KEYS_ROTATION_NEEDED']) }),
    restart: () => {
      leave();
      return payer.start();
    },
    'come from another app': () => {
      leave();
      const [name, address] = one(asking);
      payee = name;
      return payer.start(`upi://pay?pa=${address}&am=${anyAmount()}`);
    },
    'follow a link to another PIN request': async () => {
      const [path, button] = one(otherPinRequests);
      one(Object.values(entryWays)).arrive(payer.phone, `kavora://app${path}`);
      await payer.pass(1000);
      if (payer.sight() === 'PIN page') {
        // It covers the button.
        return;
      }
      if (payer.find('₹200') && payer.find(button)) {
        await payer.tap('₹200');
        order('zeniUPI Plus', '₹200');
      }
      await tap(button);
    },
    'open the payees': () => {
      leave();
      payer.goTo('/dev/pay');
    },
  };

  const payAnew = {
    'pay somebody': async () => {
      leave();
      payer.goTo('/dev/pay');
      await payer.pass(500);
      await choosePayee();
      await payer.pass(500);
      await payer.typeAmount(anyAmount());
      await payer.pass(500);
      await pay();
    },
  };

  const here: Partial<Record<Sight, UserActions>> = {
    home: payAnew,
    receipt: payAnew,
    'failed receipt': payAnew,
    'something else': { ...payAnew, 'cancel the payment': () => tap('Yes') },
    payees: {
      'choose a payee': choosePayee,
      'load the wallet': async () => {
        order('zeniUPI Plus', '₹500');
        await tap('Load ₹500');
      },
    },
    amount: {
      pay,
      'type an amount': () => payer.typeAmount(anyAmount()),
      'choose an account': () => payer.tapIfThere(/^Pay from/),
    },
    'choice of an account': {
      pay,
      'choose an account': () => tap(one([/^State Bank/, /^HDFC/, /^ICICI/, /^Bank of India/])),
    },
    'PIN page': {
      'give the PIN': () => payer.givePin(),
      'give a wrong PIN': () => payer.givePin('000000'),
    },
    'Payment pending': {
      refresh: () => tap('Refresh'),
      'refresh twice': () => payer.tapTwice('Refresh'),
    },
    decline: {
      'try again': async () => {
        if (payer.find('Try again')) {
          orderAgain();
          await payer.tap('Try again');
        }
      },
      'change how to pay': () => tap('Change payment method'),
      'pay less': () => tap('Retry with less amount'),
    },
  };
  return { anywhere, here };
}

const payees = [
  'Meera Iyer',
  'Green Grocer',
  'Ravi Menon',
  'Slow Bank',
  'Returning Bank',
  'Declining Bank',
];

/** Pages with a button that asks for the UPI PIN, but for no payment to somebody else. */
const otherPinRequests = [
  ['/upi_lite/onboarding', 'Add money'],
  ['/dev/actions', 'KVUPI__AUTOPAY_APPROVE_INIT'],
  ['/dev/actions', 'KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT'],
] as const;

/** The payees for whom other apps ask for a payment. */
const asking = [
  ['Meera Iyer', 'meera@kavora'],
  ['Slow Bank', 'slow@kavora'],
  ['Green Grocer', 'grocer@kavora'],
] as const;

/** A payment for which the user has pressed "Pay", and which may still take money. */
interface Order {
  payee: string;
  amount: string;
  isPaid: boolean;
  /** Whether the app has shown that it may have taken money. */
  isSent: boolean;
  /** Whether the user has begun another payment since. */
  isLeft: boolean;
}

type Checker = ReturnType<typeof createChecker>;

/** Notes what the user wants to pay, and compares that with the screen and the banks. */
function createChecker(payer: Payer) {
  let orders: Order[] = [];
  let lastOrder: Order | undefined;
  let known = 0;

  function order(payee: string, amount: string): void {
    lastOrder = { payee, amount, isPaid: false, isSent: false, isLeft: false };
    orders.push(lastOrder);
  }

  const leave = () => orders.forEach((one) => Object.assign(one, { isLeft: true }));

  async function compare(): Promise<void> {
    await payer.pass(0);
    const made = await payer.payments();
    for (const { payee, amount } of made.slice(known)) {
      const wanted = orders.findLast(
        (one) => one.payee === payee && one.amount === amount && !one.isPaid,
      );
      if (!wanted) {
        throw new Error(`${payee} got ${amount}, but she wanted ${JSON.stringify(orders)}`);
      }
      wanted.isPaid = true;
    }
    known = made.length;

    const sight = payer.sight();
    const current = orders.filter(({ isLeft }) => !isLeft);
    if (afterSending.has(sight)) {
      current.forEach((one) => Object.assign(one, { isSent: true }));
    }
    if (startingPoints.has(sight)) {
      // The app has led back to "Pay", so these payments have taken no money and must never do so.
      // Only a decline may say that of a payment that was sent.
      const isSent = sight === 'decline' ? expect.any(Boolean) : false;
      for (const one of current) {
        expect({ sight, ...one }).toMatchObject({ isPaid: false, isSent });
      }
      orders = orders.filter(({ isLeft }) => isLeft);
    }
    const receipt = payer.readReceipt();
    if (receipt?.id) {
      expect(made).toContainEqual(receipt);
    }
  }

  return {
    order,
    orderAgain: () => lastOrder && order(lastOrder.payee, lastOrder.amount),
    leave,
    compare,
    /** Ends all faults, and expects that no page waits for ever and that the history is right. */
    async compareAtRest(): Promise<void> {
      await payer.control.clearRules();
      payer.phone.modules.Connectivity.change({ network: 'wifi' });
      await payer.pass(UNTIL_ALL_IS_DONE);
      await compare();
      expect(payer.sight()).not.toBe('Payment in process');
      expect([payer.sight(), payer.texts()]).not.toEqual(['something else', []]);
      await payer.expectTrueHistory();
      orders = [];
    },
  };
}

/** Enough for a late start, a late payment and a slow bank one after the other. */
const UNTIL_ALL_IS_DONE = 200_000;

const startingPoints: ReadonlySet<Sight> = new Set([
  'amount',
  'choice of an account',
  'decline',
  'payees',
]);
const afterSending: ReadonlySet<Sight> = new Set([
  'Payment pending',
  'waiting',
  'receipt',
  'failed receipt',
]);

const pick = <T>(random: () => number, list: readonly T[]): T =>
  list[Math.floor(random() * list.length)] as T;
