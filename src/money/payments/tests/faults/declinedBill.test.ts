/*
 * Follows payments that the bank declines, and checks which order later tries pay for and which
 * pages the back key uncovers. The tests share one payer and its account. `declineRecharge` ends
 * at the message about the wrong PIN, where `resetPin` or another try goes on.
 */
import { faultAt } from '../../../../../backend/panel/page/paymentFaults';
import { createPayer, type Payer } from './payer';

const WRONG_PIN = '000000';

let payer: Payer;
beforeAll(async () => {
  // The app warns that it can't measure the network while the phone is offline.
  jest.spyOn(console, 'warn').mockReturnValue();
  payer = await createPayer();
});

/** The order of each payment that was started, or undefined for a payment without an order. */
async function startedFor(): Promise<unknown[]> {
  // Other requests may have no body or another shape, and the cast checks nothing, hence the
  // optional chaining in the filter.
  const bodies = (await payer.control.requests()).map(({ body }) => body as Asked | undefined);
  return bodies
    .filter((body) => body?.actionRequestContext?.type === 'KVUPI__SEND_MONEY_INIT_V2')
    .map((body) => body?.actionRequestContext?.upiRequestId);
}
interface Asked {
  actionRequestContext?: { type: string; upiRequestId?: string };
}

async function declineRecharge(): Promise<void> {
  payer.goTo('/dev/recharge');
  await payer.tap('Ravi Menon');
  await payer.tapLabel(/^View details.*₹299/);
  await payer.tap('Recharge ₹299');
  await payer.see('Airtel prepaid');
  await payer.seeLabel(/^Pay from State Bank/);
  // Forgets earlier requests, so that `startedFor` begins with the tap on "Pay ₹299" below.
  await payer.control.clearRequests();
  await payer.tap('Pay ₹299');
  await payer.givePin(WRONG_PIN);
  await payer.see('Wrong UPI PIN');
}

/**
 * Needs the message about the wrong PIN in sight. It ends at the choice of an account with nothing
 * paid, so the caller has to tap "Pay ₹299" again.
 */
async function resetPin(): Promise<void> {
  await payer.tap('Reset pin');
  await payer.type('Last 6 digits of the debit card', '123456');
  await payer.type('Valid until', '1230');
  await payer.tap('Continue');
  await payer.givePin();
  await payer.comesTo('choice of an account');
}

test('a bill is still paid for its own order after a new UPI PIN and another decline', async () => {
  await declineRecharge();
  await resetPin();
  await payer.tap('Pay ₹299');
  await payer.givePin(WRONG_PIN);
  await payer.see('Wrong UPI PIN');
  await payer.tap('Try again');
  await payer.givePin();
  await payer.see('Show more');
  const orders = await startedFor();
  // Three starts are expected: the first decline, the decline after the reset and the try that
  // succeeds. Asking for a string first keeps three missing orders from passing as equal.
  expect(orders).toEqual([expect.any(String), orders[0], orders[0]]);
  // The list must hold exactly one payment, so no test that moves money may run before this one.
  expect(await payer.payments()).toMatchObject([{ amount: '₹299', verb: 'Paid' }]);
});

test('after a new UPI PIN, the page of the bill lies below the choice of an account', async () => {
  await declineRecharge();
  await resetPin();
  payer.phone.pressBack();
  await payer.comesTo('amount');
  expect(payer.find('Airtel prepaid')).toBeTruthy();
  expect(payer.find('Pay ₹299')).toBeTruthy();
  payer.phone.pressBack();
  await payer.see('Recharge ₹299');
});

test('after a bank account was added, only the amount page lies below the choice of an account', async () => {
  await payer.choosePayee('Ravi Menon', 99_000);
  await payer.tap('Pay ₹99,000');
  await payer.givePin();
  await payer.see('Not enough money');
  await payer.tap('Add bank account');
  await payer.tap('Name of your bank');
  await payer.tap('DCB Bank');
  await payer.see(/^DCB Bank XX/);
  payer.phone.pressBack();
  await payer.comesTo('amount');
  payer.phone.pressBack();
  await payer.comesTo('payees');
});

test('the sheet that says that no money was taken closes once another try may have taken some', async () => {
  await declineRecharge();
  // Added after the first decline, so the rule meets only the second try.
  await payer.control.addRule(faultAt('Pay', 'Done, then 500'));
  await payer.tap('Try again');
  await payer.givePin();
  await payer.comesTo('Payment pending');
  payer.phone.pressBack();
  await payer.comesTo('home');
});
