import type { SendMoneyMode } from '@/network/wire/payment';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { declines } from '../../../../../backend/actions/declines';
import { PAYMENT_STATUS_PATH } from '../../../../../backend/pages/pending';
import { entryWays } from '../../../../../backend/panel/page/entryWays';
import { faultAt } from '../../../../../backend/panel/page/paymentFaults';
import { createPayer, type Payer } from './payer';

let payer: Payer;
beforeAll(async () => {
  payer = await createPayer();
});
beforeEach(() => payer.control.clearRules());

test.each([
  ['waiting', 'Slow Bank'],
  ['Payment pending', 'Meera Iyer'],
] as const)(
  'if a link leads from “%s” to another PIN request, leaving that doesn’t lead back to "Pay"',
  async (sight, payee) => {
    if (sight === 'Payment pending') {
      await payer.control.addRule(faultAt('Pay', 'Done, then 500'));
    }
    await payer.choosePayee(payee, 600);
    await payer.seeLabel(/^Pay from State Bank/);
    await payer.tap('Pay ₹600');
    await payer.givePin();
    await payer.comesTo(sight);
    entryWays.notification.arrive(payer.phone, 'kavora://app/upi_lite/onboarding');
    await payer.tap('₹200');
    await payer.tap('Add money');
    await payer.comesTo('PIN page');
    payer.phone.pressBack();
    await payer.see('Add money');
    payer.phone.pressBack();
    await payer.comesTo('home');
  },
);

const declineBySlowBank = (mode: SendMoneyMode, paymentAddress: string) =>
  payer.control.addRule({
    path: `/${PAYMENT_STATUS_PATH}`,
    envelope: {
      RESPONSE: {
        success: true,
        hasStateChanged: true,
        actionResponseContext: {
          type: 'FAILED_TXN_RESPONSE',
          ...declines.byPayee,
          dataMap: { mode, paymentAddress },
        },
      },
    },
  });

test.each<[string, address: string, decline: (upiIntent: string) => Promise<void>]>([
  [
    'after "Refresh"',
    'meera@kavora',
    async () => {
      await payer.control.addRule(faultAt('Pay', '500'));
      await payer.givePin('000000');
      await payer.tap('Refresh');
    },
  ],
  [
    'after a wait for its bank',
    'slow@kavora',
    async (upiIntent) => {
      await payer.givePin();
      await payer.comesTo('waiting');
      await declineBySlowBank('INTENT', `${upiIntent}&paymentInitSource=WEB`);
    },
  ],
])(
  'a payment for a web page that is declined %s isn’t taken for one of another app',
  async (_, address, decline) => {
    // The page that shows the decline is then loaded only after the payment page has closed.
    await payer.start();
    payer.goTo('/dev/actions');
    await payer.tap('CX__OPEN_WEB_VIEW');
    const upiIntent = `upi://pay?pa=${address}&am=600`;
    const params = { upiIntent, paymentInitSource: 'WEB' };
    const data = JSON.stringify({ type: 'WEBVIEW_PAYMENT_INTENT', params });
    await payer.webPageSays({ url: WEB_ORIGIN, data });
    await payer.tap('Pay ₹600');
    await decline(upiIntent);
    await payer.comesTo('decline');
    payer.phone.pressBack();
    await payer.comesTo('amount');
    payer.phone.pressBack();
    // Home shows for a moment before a question would open over it.
    await payer.pass(1000);
    await payer.comesTo('home');
  },
);

test.each([
  [
    'is explained once the user is back',
    async () => {
      payer.phone.pressBack();
      await payer.comesTo('payees');
      payer.phone.pressBack();
      await payer.comesTo('decline');
    },
  ],
  [
    'doesn’t stop the next payment',
    async () => {
      await payer.tap('Pay ₹70');
      await payer.comesTo('PIN page');
      payer.phone.pressBack();
      await payer.comesTo('amount');
    },
  ],
])('a late decline by a slow bank covers no other page, and %s', async (_, goOn) => {
  await payer.choosePayee('Slow Bank', 600);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.comesTo('waiting');
  await payer.choosePayee('Ravi Menon', 70);
  await declineBySlowBank('VPA', 'slow@kavora');
  await payer.pass(30_000);
  expect(payer.find('Pay ₹70')).toBeTruthy();
  await goOn();
});
