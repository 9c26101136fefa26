/*
 * Checks the amount page up to the opening of the page for the UPI PIN: typing an amount, choosing
 * or linking the account that pays, and arriving with a scanned code. The tests compare what the
 * screen shows with the parameters that `startedPayment` reads from the recorded calls. No PIN is
 * submitted here, so the tests can go back and begin another payment from the same page. Where a
 * late answer could change the outcome, the answer is held until the user has acted.
 */
import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import { ASHA, callsOf, holdAnswers, pressBack, sees, signIn, tap } from './page.ts';
import { amountField, openPayees, payButton, payer, pinPage } from './paying.ts';

const noteField = (page: Page) => page.getByPlaceholder('Add a note').last();
const account = (page: Page, name: string) => page.getByRole('radio', { name }).last();

/** Checks that exactly one payment has begun since the last check, and returns its parameters. */
async function startedPayment(control: BackendControl): Promise<unknown> {
  const starts = () => callsOf(control, 'KVUPI__SEND_MONEY_INIT_V2');
  await expect.poll(starts).toHaveLength(1);
  const [start] = await starts();
  // Without this, a second check in the same test would find two starts.
  await control.clearRequests();
  return start;
}

test('digits are inserted at the caret, and the amount is paid from the account that the page names', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await expect(amountField(page)).toBeFocused();
  await expect(payButton(page)).toBeDisabled();
  await page.keyboard.type('123456');
  // Three steps to the left put the caret between 3 and 4. There 9 and 8 turn 123456 into
  // 12398456, which is shown with Indian grouping as 1,23,98,456.
  for (const key of ['ArrowLeft', 'ArrowLeft', 'ArrowLeft', '9', '8']) {
    await page.keyboard.press(key);
  }
  await expect(amountField(page)).toHaveValue('1,23,98,456');

  await amountField(page).fill('500');
  await noteField(page).fill('rent');
  await tap(page, 'Done');
  await expect(payer(page)).toHaveAccessibleName('Pay from State Bank of India XX1001');
  await tap(page, 'Pay ₹500');
  // `toMatchObject` compares only the fields that are named here and accepts others beside them.
  expect(await startedPayment(control)).toMatchObject({
    paymentAddress: 'meera@kavora',
    selectedBankAccountId: 'B1',
    amount: 500,
    note: 'rent',
    mode: 'VPA',
  });
  await expect(pinPage(page)).toBeVisible();
  await pressBack(page);
  await expect(amountField(page)).toHaveValue('500');
  // The placeholder, which names the field, is gone once it has a text.
  await expect(page.getByRole('textbox').last()).toHaveValue('rent');
});

test('two quick taps begin one payment, both on the amount page and in the choice of an account', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('500');
  await expect(payer(page)).toBeVisible();
  // The two clicks follow each other without a pause, so the second comes before the PIN page
  // could cover the button.
  await payButton(page).dblclick();
  await expect(pinPage(page)).toBeVisible();
  // Besides checking that there was one start, this clears the record, so that the double click
  // further down is counted from zero.
  await startedPayment(control);
  await pressBack(page);

  await payer(page).click();
  await expect(account(page, 'HDFC Bank')).toBeVisible();
  // The choice of an account has a "Pay" button of its own. It comes last in the document, which
  // is why `payButton` finds it now.
  await payButton(page).dblclick();
  await expect(pinPage(page)).toBeVisible();
  await startedPayment(control);
});

test('an account can be linked during a payment, and then pays it', async ({ page }) => {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('500');
  await payer(page).click();
  await tap(page, 'Link UPI account');
  await tap(page, 'Name of your bank');
  await page.keyboard.type('dcb');
  await tap(page, 'DCB Bank');
  // The account that was just linked is among the choices, and is tapped there like any other.
  await account(page, 'DCB Bank').click();
  await payButton(page).click();
  await expect(pinPage(page)).toBeVisible();
});

test('the wallet pays small amounts, unless the user chooses another account', async ({
  page,
  control,
}) => {
  await openPayees(page, '&wallet=800');
  await tap(page, 'Meera Iyer');
  // The balance of ₹800 would cover both amounts, so it is the size of the payment that decides:
  // 501 goes to the bank account, 500 still to the wallet.
  await amountField(page).fill('501');
  await expect(payer(page)).toHaveAccessibleName('Pay from State Bank of India XX1001');
  await amountField(page).fill('500');
  await expect(payer(page)).toHaveAccessibleName('Pay from zeniUPI Plus (Bal.: ₹800)');
  await payer(page).click();
  await account(page, 'HDFC Bank').click();
  await payButton(page).click();
  // After a choice from the list the amount arrives as the text "500.00", whereas the direct
  // payment in the first test sent the number 500.
  expect(await startedPayment(control)).toMatchObject({
    selectedBankAccountId: 'B2',
    amount: '500.00',
  });
  await expect(pinPage(page)).toBeVisible();
  await pressBack(page);

  // The first press on back has closed the PIN page, and the next one closes the choice of
  // accounts. The wait keeps the second press from falling into the closing of the first page.
  await expect(pinPage(page)).toBeHidden();
  await pressBack(page);
  await payButton(page).click();
  // Leaving the choice has dropped HDFC Bank, so the wallet pays the ₹500 again. This is the
  // wallet's id, which begins with that of the bank account B1.
  expect(await startedPayment(control)).toMatchObject({ selectedBankAccountId: 'B1|LRN1' });
});

test.describe('if the bank of the first account fails while the user chooses an account', () => {
  test.beforeEach(async ({ page }) => {
    await openPayees(page);
    await tap(page, 'Changing Times');
    await amountField(page).fill('100');
    await expect(payer(page)).toHaveAccessibleName('Pay from State Bank of India XX1001');
    // A second after this payee's amount page was opened, the server begins to report that the
    // user's first bank fails. Nothing on the screen shows that moment.
    await page.waitForTimeout(1500);
  });

  test('the next account is selected', async ({ page }) => {
    // While this answer is held, the choice opens with what the app knew before, and the failing
    // bank is still selected.
    const letAccountsCome = await holdAnswers(page, 'SYNC_DATA_REQUEST');
    await payer(page).click();
    await expect(account(page, 'State Bank of India')).toBeChecked();
    await letAccountsCome();
    await expect(account(page, 'HDFC Bank')).toBeChecked();
    await expect(account(page, 'State Bank of India')).toBeDisabled();
  });

  test('the account that the user has tapped stays selected', async ({ page }) => {
    const letAccountsCome = await holdAnswers(page, 'SYNC_DATA_REQUEST');
    await payer(page).click();
    // The number is needed because the name is matched as a part: "Bank of India" alone would also
    // fit State Bank of India.
    await account(page, 'Bank of India XX1008').click();
    await letAccountsCome();
    // The disabled bank proves that the answer has been taken in. Only then does it mean anything
    // that the tapped account is still selected.
    await expect(account(page, 'State Bank of India')).toBeDisabled();
    await expect(account(page, 'Bank of India XX1008')).toBeChecked();
  });
});

test.describe('a scanned code', () => {
  /** The home page's camera sees the code as soon as it opens. */
  async function scan(page: Page, code: string) {
    // The inner function runs in the browser and can't see the variables of the test, so the code
    // is passed to it as an argument.
    await page.evaluate(
      (text) => window.phone.modules.QRScannerModule.change({ inView: 'code', code: text }),
      code,
    );
    await page.reload();
  }

  test.beforeEach(async ({ page }) => {
    await signIn(page, ASHA);
    await sees(page, 'Hello, Asha');
  });

  test('fixes the amount and the note, unless it names a minimum amount', async ({ page }) => {
    // `am` gives the amount and `tn` the note, where `%20` stands for a space: `Order%207` becomes
    // "Order 7".
    const code = 'upi://pay?pa=grocer@kavora&pn=GREEN%20GROCER&mc=5411&am=350&tn=Order%207';
    await scan(page, code);
    await expect(amountField(page)).toHaveValue('350');
    await expect(amountField(page)).not.toBeEditable();
    await expect(page.getByRole('textbox').last()).toHaveValue('Order 7');

    // With `mam` the amount may lie between 100 and 350, so 99 and 351 each miss a limit by one
    // rupee.
    await scan(page, `${code}&mam=100`);
    await amountField(page).fill('99');
    await sees(page, 'Amount cannot be less than ₹100.00');
    await amountField(page).fill('351');
    await sees(page, 'Amount cannot be more than ₹350.00');
  });

  test('of a risky category can be paid only after the server has identified the payee', async ({
    page,
  }) => {
    // With this answer held, the page knows only what the code says. The amount is filled in
    // already, but there is no "Pay" button at all, not even a disabled one.
    const letPayeeCome = await holdAnswers(page, '/txn/amt/v3');
    await scan(page, 'upi://pay?pa=broker@kavora&mc=6211&am=10');
    await expect(amountField(page)).toHaveValue('10');
    await expect(payButton(page)).toHaveCount(0);
    await letPayeeCome();
    await expect(payButton(page)).toBeEnabled();
  });

  test('without a payee is refused, and the user stays at home', async ({ page }) => {
    // The code names an amount but has no `pa`, the payee's address.
    await scan(page, 'upi://pay?am=350');
    await sees(page, 'Invalid QR');
    await tap(page, 'Retry');
    await sees(page, 'Hello, Asha');
  });
});
