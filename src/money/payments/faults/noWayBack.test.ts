/*
 * Walks one simulated payer through payments that are followed by a second request or by a
 * refresh, and checks which page each press of the back key leads to. The payer is created once
 * and shared, so what one walk leaves in the app is there for the next. Only the fault rules are
 * cleared in between, and each walk ends at home.
 */
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { entryWays } from '../../../../backend/panel/page/entryWays';
import { faultAt } from '../../../../backend/panel/page/paymentFaults';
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
    // Only this row needs a fault to reach its sight; the slow payee leads to “waiting” without
    // one.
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

test('a payment for a web page that is declined after "Refresh" isn’t taken for one of another app', async () => {
  payer.goTo('/dev/actions');
  await payer.tap('CX__OPEN_WEB_VIEW');
  const params = { upiIntent: 'upi://pay?pa=meera@kavora&am=600', paymentInitSource: 'WEB' };
  const data = JSON.stringify({ type: 'WEBVIEW_PAYMENT_INTENT', params });
  await payer.webPageSays({ url: WEB_ORIGIN, data });
  await payer.tap('Pay ₹600');
  // The 500 hides the outcome of the first attempt, so the decline of PIN 000000 comes to light
  // only after "Refresh".
  await payer.control.addRule(faultAt('Pay', '500'));
  await payer.givePin('000000');
  await payer.tap('Refresh');
  await payer.comesTo('decline');
  payer.phone.pressBack();
  await payer.comesTo('amount');
  payer.phone.pressBack();
  await payer.comesTo('home');
});
