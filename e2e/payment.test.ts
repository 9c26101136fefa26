/*
 * Checks payments from the UPI PIN to the receipt, and above all that money moves once and no more
 * when something goes wrong on the way. Most tests pay ₹600 to Meera Iyer and compare two sides:
 * what the app tells the user, and what `movements` reads from the server's ledger. Faults are
 * rules for `control` that must be in place before the step they are meant to hit. The tests at
 * the end cover setting and typing a UPI PIN, and redeeming a reward.
 */
import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { faultAt } from '../backend/panel/page/paymentFaults.ts';
import { expect, test } from './fixtures.ts';
import { callsOf, holdAnswers, pressBack, sees, setNetwork, tap } from './page.ts';
import {
  amountField,
  openPayees,
  payButton,
  pinPage,
  setPin,
  startPayment,
  submitPin,
} from './paying.ts';
import { typeWithThumbs } from './touch.ts';

/**
 * The payees that have received money, and how many rupees. Also checks that no money was lost, and
 * that no payment was taken twice.
 */
async function movements(control: BackendControl) {
  const { accounts, movements } = await control.ledger();
  // A payment takes from one account what it gives to another, so the balances of all accounts add
  // up to 0 at any time.
  expect(accounts.reduce((sum, { balance }) => sum + balance, 0)).toBe(0);
  // A transaction id that occurs twice makes the set smaller than the list.
  expect(new Set(movements.map(({ transactionId }) => transactionId)).size).toBe(movements.length);
  // The ledger counts in hundredths of a rupee: 60000 becomes 600.
  return movements.map(({ to, amount }) => [to, amount / 100]);
}

const toMeera = ['meera@kavora', 600];

async function seesReceipt(page: Page, payee = 'Meera Iyer', title = 'Paid to') {
  // A copy of the receipt lies off the screen until the receipt shrinks.
  const shown = page.locator(':not([aria-hidden=true] *)');
  // `and` keeps only elements that fit both locators, so a text inside an `aria-hidden` part
  // doesn't count.
  for (const text of [title, payee]) {
    await expect(shown.and(page.getByText(text, { exact: true })).last()).toBeInViewport();
  }
}

test('a payment shows its progress, then its receipt, from which the back key leads home', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  // The closing quote ends the name, so that `KVUPI__SEND_MONEY_INIT_V2`, which begins in the same
  // way, isn't matched. The hold keeps the progress on the screen while it is checked.
  const letAnswerCome = await holdAnswers(page, '"KVUPI__SEND_MONEY"');
  await submitPin(page);
  await sees(page, 'Payment in process');
  await sees(page, 'to Meera Iyer');
  await sees(page, '₹600');
  await letAnswerCome();
  await seesReceipt(page);
  expect(await movements(control)).toEqual([toMeera]);
  const sounds = () => page.evaluate(() => window.phone.calls('SoundPlayer', 'play').length);
  // Both the sound and the event that follows must occur exactly once for a payment.
  expect(await sounds()).toBe(1);
  const timings = () =>
    page.evaluate(
      () => window.phone.events.filter(({ name }) => name === 'TRANSACTION_TIME_TRACKER').length,
    );
  expect(await timings()).toBe(1);
  await pressBack(page);
  await sees(page, 'Hello, Asha');
});

test('a payment that ends before the UPI PIN takes no money, and can be tried again', async ({
  page,
  control,
}) => {
  // Tells the simulated phone's UPI module how its next PIN page is to end.
  const nextPinPage = (how: 'fails' | 'closes') =>
    page.evaluate(
      (chosen) => window.phone.modules.RiloUpiHandlerModule.change({ nextPinPage: chosen }),
      how,
    );
  const returns = () =>
    page.evaluate(
      () =>
        window.phone.events.filter(
          ({ service, name }) => service === 'NewRelicAgent' && name === 'UPI_ACTION_PAGE_GO_BACK',
        ).length,
    );
  // The amount page alone wouldn't prove that an attempt is over, as it can be on the screen
  // before the attempt has got anywhere. So the test counts the events of returning to it and
  // waits for one more than before the press.
  async function payInVain() {
    const before = await returns();
    await payButton(page).click();
    await expect.poll(returns).toBe(before + 1);
    await expect(amountField(page)).toHaveValue('600');
  }

  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  await tap(page, 'Cancel');
  // The user has cancelled the first attempt. Three more fail in other ways: the server refuses to
  // start the payment, the PIN page closes, and the PIN page reports a failure.
  await control.addRule(faultAt('Start', '500'));
  await payInVain();
  await nextPinPage('closes');
  await payInVain();
  await nextPinPage('fails');
  await payInVain();
  await sees(page, 'Transaction failed, please try again');
  expect(await movements(control)).toEqual([]);

  // After four vain attempts the same amount page still works, without choosing the payee or
  // typing the amount again.
  await payButton(page).click();
  await submitPin(page);
  await seesReceipt(page);
  expect(await movements(control)).toEqual([toMeera]);
});

test.describe('a payment whose outcome the app can’t know', () => {
  // The second value is what the ledger holds while the app still says "pending". With "500"
  // nothing has been paid. In the other two cases the money has moved and only the answer is
  // missing, which looks the same to the app.
  for (const [fault, before] of [
    ['500', []],
    ['Done, then 500', [toMeera]],
    ['Always lost', [toMeera]],
  ] as const) {
    test(`is pending, and a refresh pays it once: ${fault}`, async ({ page, control }) => {
      await openPayees(page);
      await startPayment(page, 'Meera Iyer', '600');
      await control.addRule(faultAt('Pay', fault));
      await submitPin(page);
      await sees(page, 'Payment pending');
      expect(await movements(control)).toEqual(before);

      // The refresh has to meet a working server, and the count at the end should hold only the
      // calls that the refresh makes.
      await control.clearRules();
      await control.clearRequests();
      // Two quick presses must still send a single request, as the last check confirms.
      await page.getByText('Refresh', { exact: true }).dblclick();
      await seesReceipt(page);
      // After "500" it is the refresh that pays. In the other cases the ₹600 were there before,
      // and the repeated call must not add them again.
      expect(await movements(control)).toEqual([toMeera]);
      expect(await callsOf(control, 'KVUPI__SEND_MONEY')).toHaveLength(1);
    });
  }

  test('is pending without a network, and can be sent once there is one', async ({
    page,
    control,
  }) => {
    await openPayees(page);
    await startPayment(page, 'Meera Iyer', '600');
    // The network goes only now because starting the payment, which opens the PIN page, needs the
    // server.
    await setNetwork(page, 'offline');
    await submitPin(page);
    await sees(page, 'Payment pending');
    expect(await movements(control)).toEqual([]);
    await setNetwork(page, 'wifi');
    await tap(page, 'Refresh');
    await seesReceipt(page);
    expect(await movements(control)).toEqual([toMeera]);
  });

  test('is in the history once after a restart, which opens the home page', async ({
    page,
    control,
  }) => {
    await openPayees(page);
    await startPayment(page, 'Meera Iyer', '600');
    await control.addRule(faultAt('Pay', '20 s late'));
    await submitPin(page);
    await sees(page, 'Payment in process');
    // The restart must fall between the payment and its late answer. Without this wait it could
    // come before the server has taken the money.
    await expect.poll(() => movements(control)).toEqual([toMeera]);
    await page.goto('/app/');
    await sees(page, 'Hello, Asha');
    await tap(page, 'History');
    await expect(page.getByLabel(/^Meera Iyer, ₹600, Success, /)).toHaveCount(1);
  });
});

test('a lost answer is requested again without paying twice, and so is the receipt', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  // The browser repeats the first lost request by itself, so the app only notices the second one.
  await control.addRule({ ...faultAt('Pay', 'Lost'), times: 2 });
  // The receipt fails after the money has moved. Only the receipt may then be asked for again, not
  // the payment.
  await control.addRule(faultAt('Receipt', '500'));
  await submitPin(page);
  await seesReceipt(page);
  expect(await movements(control)).toEqual([toMeera]);
  // More than one call proves that the request was really repeated. The single id shared by the
  // calls lets the server recognise them as one payment.
  const ids = (await callsOf(control, 'KVUPI__SEND_MONEY')).map(({ id }) => id);
  expect(ids.length).toBeGreaterThan(1);
  expect(new Set(ids).size).toBe(1);
});

test('a payment to a slow bank is completed, even if the user goes home in the meantime', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await startPayment(page, 'Slow Bank', '600');
  await submitPin(page);
  await sees(page, 'Paying Slow Bank');
  await seesReceipt(page, 'Slow Bank');

  await openPayees(page);
  await startPayment(page, 'Returning Bank', '70');
  await submitPin(page);
  await sees(page, 'Paying Returning Bank');
  // The user leaves while the bank is still busy, so the rest happens without the payment's page.
  await pressBack(page);
  await sees(page, 'Hello, Asha');
  // The ₹70 appear twice: on the way to the payee, and back to the payer's account B1. The ₹600 of
  // the first payment stay where they are.
  await expect
    .poll(() => movements(control))
    .toEqual([
      ['slow@kavora', 600],
      ['returns@kavora', 70],
      ['9000000001/B1', 70],
    ]);
  await tap(page, 'History');
  // The history calls the payment failed, although money has moved, because it came back.
  await page.getByLabel(/^Returning Bank, ₹70, Failed, /).click();
  await sees(page, 'Not paid to');
  await sees(page, 'Their bank has sent the money back');
});

test('a payment with a wrong UPI PIN is declined, and trying again pays once', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  // Differs from the PIN that `submitPin` types by default and that the server accepts in the
  // other tests.
  await submitPin(page, '654321');
  await sees(page, 'Wrong UPI PIN');
  expect(await movements(control)).toEqual([]);
  // Leads straight back to the PIN page, with the payee and the amount kept.
  await tap(page, 'Try again');
  await submitPin(page);
  await seesReceipt(page);
  expect(await movements(control)).toEqual([toMeera]);
});

test('a UPI PIN can be set for an account, and the bank can send its OTP again', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/upi/onboard/upi_accounts');
  await tap(page, 'Canara Bank XX1004');
  await page.getByLabel('Last 6 digits of the debit card').fill('123456');
  await page.getByLabel('Valid until').fill('1230');
  await tap(page, 'Continue');
  await tap(page, "Send the bank's OTP again");
  // The press returns before the request has been recorded, hence the poll.
  await expect
    .poll(() => callsOf(control, 'DEV__RESEND_BANK_OTP'))
    .toMatchObject([{ bankOtpResend: true }]);
  await setPin(page, '123456');
  await sees(page, 'Canara Bank XX1004');
  await expect(page.getByText('Set a UPI PIN')).toHaveCount(0);
});

test('a UPI PIN can be typed with two thumbs', async ({ page }) => {
  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  // Touches of two thumbs can overlap. The whole value is compared, so a digit that is lost,
  // doubled or out of order fails the test.
  await typeWithThumbs(page, '123456');
  await expect(pinPage(page).getByLabel('UPI PIN')).toHaveValue('123456');
});

test('redeeming a reward ends on a page that shows what the user has won', async ({ page }) => {
  await openPayees(page);
  await tap(page, 'Redeem a reward');
  await sees(page, 'You won ₹35');
  await sees(page, '₹35 cashback');
  await sees(page, 'Go to home');
  await page.getByRole('button', { name: 'Back' }).click();
  // Back leads to the rewards and not to the list of payees from which the test set out.
  await sees(page, 'Your rewards');
});
