import { faultAt } from '../../../../backend/panel/page/paymentFaults';
import { createHolder, type Holder } from './holder';

let holder: Holder;
beforeAll(async () => {
  // The app tells that it can't measure a network that is off.
  jest.spyOn(console, 'warn').mockReturnValue();
  holder = await createHolder(800);
});

type Step = (holder: Holder) => unknown;

const restart: Step = ({ payer }) => payer.start();
const asUsual: Step = ({ payer }) => payer.control.clearRules();
const answersAreLost: Step = ({ payer }) => payer.control.addRule(faultAt('Pay', 'Always lost'));
const network =
  (state: 'offline' | 'wifi'): Step =>
  ({ payer }) =>
    payer.phone.modules.Connectivity.change({ network: state });
const libraryHas =
  (balance: string): Step =>
  (it) =>
    it.changeWallet({ balance });
const needsSync: Step = (it) => it.changeWallet({ needs: 'SYNC_REQUIRED' });

const payMeera: Step = async ({ payer }) => {
  await payer.choosePayee('Meera Iyer', 100);
  await payer.seeLabel(/^Pay from zeniUPI Plus/);
  await payer.tap('Pay ₹100');
};
const receipt: Step = ({ payer }) => payer.comesTo('receipt');
const addMoney: Step = async ({ payer }) => {
  payer.goTo('/dev/pay');
  await payer.tap('Load ₹500');
  await payer.givePin();
};

const meetsRefresh =
  (rule: { delay?: number; status?: number }): Step =>
  ({ payer }) =>
    payer.control.addRule({ action: 'DEV__REFRESH_LITE', ...rule });
const refresh: Step = ({ payer }) => payer.tapLabel(SIGN);
const signTurns =
  (isTurning: boolean): Step =>
  async ({ payer }) => {
    const { accessibilityState } = (await payer.seeLabel(SIGN)).props;
    expect(accessibilityState).toMatchObject({ busy: isTurning });
  };
const SIGN = /^Refresh/;
const wait: Step = ({ payer }) => payer.pass(2000);

const signOutAndIn: Step = async ({ payer, goHome }) => {
  await goHome();
  await payer.tapLabel(/^Profile$/);
  await payer.tap('Log out');
  await payer.see('Log out?');
  await payer.tap('Log out');
  await payer.tap('Continue as 9000000001');
  await payer.see(REACTIVATE);
};
const reactivate: Step = ({ payer }) => payer.tap(REACTIVATE);
const REACTIVATE = 'Reactivate zeniUPI Plus';
const leavePinPage: Step = async ({ payer }) => {
  await payer.comesTo('PIN page');
  payer.phone.pressBack();
  await payer.see(REACTIVATE);
};
const givePin: Step = ({ payer }) => payer.givePin();
const libraryRefusesToken: Step = ({ payer }) =>
  payer.phone.modules.RiloUpiHandlerModule.change({ hasForgottenToken: true });
const hearOfFailure: Step = ({ payer }) => payer.see('Registration failed, please try again');

/** In their order: each begins where the one before it ended. */
test.each<[string, Step[], balance: number, atBank?: number]>([
  ['a payment', [payMeera, receipt], 700],
  [
    'a payment whose answer is lost',
    [answersAreLost, payMeera, ({ payer }) => payer.comesTo('Payment pending'), restart, asUsual],
    600,
  ],
  [
    'new money, with the app killed after the PIN',
    [answersAreLost, addMoney, restart, asUsual],
    1100,
  ],
  ['a start without a network', [network('offline'), restart], 1100],
  ['a library that has something else by then', [libraryHas('650'), restart], 650, 1100],
  ['the network is back', [network('wifi')], 1100],
  ['a wallet that needs a sync', [needsSync, restart, wait, payMeera, receipt], 1000],
  [
    'a refresh',
    [
      libraryHas('650'),
      meetsRefresh({ delay: 1000 }),
      refresh,
      signTurns(true),
      wait,
      signTurns(false),
      asUsual,
    ],
    1000,
  ],
  [
    'a refresh without a network',
    [network('offline'), refresh, wait, signTurns(false), network('wifi')],
    1000,
  ],
  ['a refresh that fails', [meetsRefresh({ status: 500 }), refresh, wait, signTurns(false)], 1000],
  ['another one after those', [asUsual, libraryHas('650'), refresh], 1000],
  ['a user who comes back', [signOutAndIn, reactivate, leavePinPage, reactivate, givePin], 1000],
  [
    'a library that has refused the token',
    [signOutAndIn, libraryRefusesToken, reactivate, hearOfFailure, reactivate, givePin],
    1000,
  ],
])('%s', async (_, steps, balance, atBank = balance) => {
  for (const step of steps) {
    await step(holder);
  }
  await holder.sees(balance);
  expect(await holder.payer.walletBalances()).toEqual({ phone: balance, bank: atBank });
});
