import { faultAt } from '../../../../backend/panel/page/paymentFaults';
import { createHolder, type Holder } from './holder';

let holder: Holder;
beforeAll(async () => {
  // The app warns that it can't measure the network while that is off.
  jest.spyOn(console, 'warn').mockReturnValue();
  holder = await createHolder(800);
});

type Step = (holder: Holder) => unknown;

const restart: Step = ({ payer }) => payer.start();
const endFaults: Step = ({ payer }) => payer.control.clearRules();
const answersAreLost: Step = ({ payer }) => payer.control.addRule(faultAt('Pay', 'Always lost'));
const network =
  (state: 'offline' | 'wifi'): Step =>
  ({ payer }) =>
    payer.phone.modules.Connectivity.change({ network: state });
const libraryHas =
  (balance: string): Step =>
  (owner) =>
    owner.payer.changeWallet({ balance });
const needsSync: Step = (owner) => owner.payer.changeWallet({ needs: 'SYNC_REQUIRED' });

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

const ruleForRefresh =
  (rule: { delay?: number; status?: number }): Step =>
  ({ payer }) =>
    payer.control.addRule({ action: 'DEV__REFRESH_LITE', ...rule });
const refresh: Step = ({ payer }) => payer.tapLabel(REFRESH_BUTTON);
const showsRefresh =
  (isRefreshing: boolean): Step =>
  async ({ payer }) => {
    const { accessibilityState } = (await payer.seeLabel(REFRESH_BUTTON)).props;
    expect(accessibilityState).toMatchObject({ busy: isRefreshing });
  };
const REFRESH_BUTTON = /^Refresh/;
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
const seeFailure: Step = ({ payer }) => payer.see('Registration failed, please try again');

/**
 * These cases run in this order. Each one continues from the state that the previous one has left.
 */
test.each<[string, Step[], balance: number, atBank?: number]>([
  ['a payment', [payMeera, receipt], 700],
  [
    'a payment whose answer is lost',
    [answersAreLost, payMeera, ({ payer }) => payer.comesTo('Payment pending'), restart, endFaults],
    600,
  ],
  [
    'adding money, with the app killed after the PIN',
    [answersAreLost, addMoney, restart, endFaults],
    1100,
  ],
  ['a start without a network', [network('offline'), restart], 1100],
  [
    'a start without a network that finds another balance in the library',
    [libraryHas('650'), restart],
    650,
    1100,
  ],
  ['the return of the network', [network('wifi')], 1100],
  [
    'a payment from a wallet that needs a sync',
    [needsSync, restart, wait, payMeera, receipt],
    1000,
  ],
  [
    'a refresh',
    [
      libraryHas('650'),
      ruleForRefresh({ delay: 1000 }),
      refresh,
      showsRefresh(true),
      wait,
      showsRefresh(false),
      endFaults,
    ],
    1000,
  ],
  [
    'a refresh without a network',
    [network('offline'), refresh, wait, showsRefresh(false), network('wifi')],
    1000,
  ],
  [
    'a refresh that fails',
    [ruleForRefresh({ status: 500 }), refresh, wait, showsRefresh(false)],
    1000,
  ],
  ['a successful refresh that follows failed ones', [endFaults, libraryHas('650'), refresh], 1000],
  [
    'a new sign-in and a reactivation',
    [signOutAndIn, reactivate, leavePinPage, reactivate, givePin],
    1000,
  ],
  [
    'a reactivation that the library has refused at first',
    [signOutAndIn, libraryRefusesToken, reactivate, seeFailure, reactivate, givePin],
    1000,
  ],
])('after %s, the screen shows the right balance', async (_, steps, balance, atBank = balance) => {
  for (const step of steps) {
    await step(holder);
  }
  await holder.expectBalance(balance);
  expect(await holder.payer.walletBalances()).toEqual({ phone: balance, bank: atBank });
});
