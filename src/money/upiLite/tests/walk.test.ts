import { createRandom } from '@/testing/createRandom';
import type { Rule } from '../../../../backend/control/rules';
import { faultAt, faultNames } from '../../../../backend/panel/page/paymentFaults';
import { createHolder, type Holder } from './holder';

const { env } = process;
/** To run 600 other steps: `WALK_SEED=7 WALK_STEPS=600 jest src/money/upiLite/tests/walk`. */
const seed = Number(env.WALK_SEED ?? 1);
const steps = Number(env.WALK_STEPS ?? 18);
jest.setTimeout(180_000 + steps * 2000);

test(`after ${steps} random steps (seed ${seed}), the app, the phone and the bank agree`, async () => {
  // The app warns that it can't measure the network while that is off.
  jest.spyOn(console, 'warn').mockReturnValue();
  const random = createRandom(seed);
  const holder = await createHolder(800);
  const actions = Object.entries(actionsOf(holder, random));
  const path: string[] = [];

  try {
    for (let step = 1; step <= steps; step += 1) {
      const [name, act] = pick(random, actions);
      path.push(`${step}. ${holder.payer.sight()}: ${name}`);
      await act();
      await holder.payer.pass(random() * 1500);
      if (random() < 0.3) {
        path.push('killed');
        await holder.payer.start();
      }
      if (step % 6 === 0) {
        const isLibraryOdd = path.some((done) => /silent|slow/.test(done));
        path.push('at rest');
        await compareAtRest(holder, isLibraryOdd);
        path.length = 0;
      }
    }
  } catch (error) {
    const { texts, sight } = holder.payer;
    const now = `${sight()}: ${texts().join(' | ')}`;
    const told = [`Seed ${seed}: ${(error as Error).message}`, ...path, now].join('\n');
    throw new Error(told, { cause: error });
  }
});

type UserActions = Record<string, () => unknown>;

function actionsOf(holder: Holder, random: () => number): UserActions {
  const { payer } = holder;
  const one = <T>(list: readonly T[]): T => pick(random, list);
  const soon = () => payer.pass(random() * 800);
  const tap = async (text: string | RegExp) => payer.find(text) && payer.tap(text);

  async function givePin(): Promise<void> {
    await payer.pass(500);
    if (payer.sight() === 'PIN page') {
      await (random() < 0.8 ? payer.givePin() : payer.phone.pressBack());
    }
  }
  async function onPayPage(text: string): Promise<void> {
    payer.goTo('/dev/pay');
    await payer.pass(500);
    await tap(text);
  }

  return {
    pay: async () => {
      await onPayPage('Meera Iyer');
      await payer.pass(500);
      await payer.typeAmount(1 + Math.floor(random() * 90));
      await payer.pass(500);
      await tap(/^Pay ₹/);
      await givePin();
    },
    'add money': async () => {
      await onPayPage('Load ₹500');
      await givePin();
    },
    'close the wallet': async () => {
      if (random() < 0.3) {
        await onPayPage('Close UPI Lite');
      }
    },
    'look after the wallet': async () => {
      payer.goTo('/upi_lite/management');
      await payer.pass(500);
      await payer.tapIfThere(/^Refresh/);
    },
    reactivate: async () => {
      await tap(REACTIVATE);
      await givePin();
    },
    'sign out and in': async () => {
      payer.goTo('/profile');
      await payer.pass(500);
      await tap('Log out');
      await payer.pass(500);
      if (payer.find('Log out?')) {
        await tap('Log out');
      }
      await soon();
      await tap(/^Continue as 9000000001/);
    },
    'lose the network': () => payer.phone.modules.Connectivity.change({ network: 'offline' }),
    'have a network': () => payer.phone.modules.Connectivity.change({ network: 'wifi' }),
    'meet a fault': () => payer.control.addRule(one(faults)),
    'meet a silent library': () =>
      payer.phone.answer('RiloUpiHandlerModule', one(libraryCalls), new Promise<never>(() => {})),
    'meet a slow library': () =>
      payer.phone.delay('RiloUpiHandlerModule', one(libraryCalls), random() * 8000),
    'find another wallet': async () => {
      holder.payer.changeWallet({ balance: String(Math.floor(random() * 900)) });
      await payer.start();
    },
    'find a wallet that needs help': () =>
      holder.payer.changeWallet({ needs: one(['SYNC_REQUIRED', 'LITE_KEYS_ROTATION_NEEDED']) }),
  };
}

const REACTIVATE = 'Reactivate zeniUPI Plus';

const faults: readonly Rule[] = [
  ...faultNames.map((fault) => faultAt('Pay', fault)),
  { action: ['DEV__REFRESH_LITE', 'DEV__LITE_BOUND'], drop: true, times: 1 },
  { action: 'DEV__REACTIVATE_LITE', drop: true, times: 1 },
  { page: '/homepage', status: 500, times: 1 },
  { page: '/homepage', delay: 5000, times: 1 },
];

const libraryCalls = [
  'isUPILiteBound',
  'getUPILiteBalance',
  'registerUPILiteState',
  'registerUPILiteOnboarding',
] as const;

/**
 * Ends all faults. Then the bank, the phone and the screen must have the same balance, and the
 * screen must not show that something is still running.
 */
async function compareAtRest(holder: Holder, isLibraryOdd: boolean): Promise<void> {
  const { payer } = holder;
  await payer.control.clearRules();
  payer.phone.modules.Connectivity.change({ network: 'wifi' });
  if (isLibraryOdd) {
    // A start of the app also resets the delays and answers that were set for the library.
    await payer.start();
  }
  await payer.pass(UNTIL_ALL_IS_DONE);
  // The copy of the home page may be from before there was a wallet. Opening another page and
  // coming back fetches it again, because copies expire after a minute.
  payer.goTo('/upi_lite/management');
  await payer.pass(500);
  await holder.goHome();
  await payer.pass(3000);

  expect(holder.isBusy()).toBe(false);
  const { phone, bank } = await payer.walletBalances();
  if (payer.find(REACTIVATE)) {
    await payer.tap(REACTIVATE);
    await payer.givePin();
    await holder.expectBalance(bank);
  } else if (payer.find('Activate UPI Lite')) {
    expect(bank).toBe(0);
  } else {
    expect(phone).toBe(bank);
    await holder.expectBalance(bank);
  }
}

/** After this time, late answers have arrived and the copy of the home page has expired. */
const UNTIL_ALL_IS_DONE = 61_000;

const pick = <T>(random: () => number, list: readonly T[]): T =>
  list[Math.floor(random() * list.length)] as T;
