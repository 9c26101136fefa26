import { createPayer, type Payer } from '../faults/payer';

const LATE = 6000;

let payer: Payer;
beforeAll(async () => {
  payer = await createPayer();
});
beforeEach(async () => {
  await payer.control.clearRules();
  await payer.start();
  await payer.comesTo('home');
});

const answerLate = (action: string) => payer.control.addRule({ action, times: 1, delay: LATE });

/** The user reads another page until every late answer is there. */
async function readRequests(): Promise<void> {
  payer.goTo('/txn/pending_requests');
  await payer.pass(5 * LATE);
  expect(payer.find('No requests')).toBeTruthy();
}

test.each([
  ['a payment', 'KVUPI__SEND_MONEY', 'Meera Iyer'],
  ['a payment to a slow bank', 'KVUPI__SEND_MONEY', 'Slow Bank'],
])('the receipt of %s waits until the user is back', async (_, action, payee) => {
  await answerLate(action);
  await payer.choosePayee(payee, 600);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(LATE / 2);
  await readRequests();
  payer.phone.pressBack();
  await payer.see('Paid to');
  expect(payer.readReceipt()?.payee).toBe(payee);
});

test('the receipt of a closed wallet waits until the user is back', async () => {
  await payer.loadWallet();
  await answerLate('KVUPI__UPI_LITE_DEREGISTRATION_CRED_BLOCK');
  payer.goTo('/dev/pay');
  await payer.tap('Close UPI Lite');
  await payer.pass(LATE / 2);
  await readRequests();
  payer.phone.pressBack();
  await payer.see('Paid to');
});

test.each([
  ['at once', 'meera@kavora'],
  ['once a slow bank has paid', 'slow@kavora'],
])('another app hears of its payment %s, although the user is elsewhere', async (_, address) => {
  await answerLate('KVUPI__SEND_MONEY');
  await payer.start(`upi://pay?pa=${address}&am=600`);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(1000);
  await readRequests();
  const { received } = payer.phone.modules.UPIPayHandlerModule.state;
  expect(received.map(({ result }) => result)).toEqual([{ Status: 'SUCCESS' }]);
});

test.each([
  ['/upi_lite/addmoney', '100', 'Add money'],
  ['/txn/amt?to=B2', '150', 'Pay ₹150'],
])('after a refusal, %s still has the amount that was typed', async (page, amount, button) => {
  payer.goTo(page);
  await payer.type('Amount in rupees', amount);
  await payer.tap(button);
  await payer.givePin('000000');
  await payer.see('Wrong UPI PIN');
  expect((await payer.seeLabel('Amount in rupees')).props.value).toBe(amount);
  await payer.tap(button);
  await payer.givePin();
  await payer.see('Paid to');
});
