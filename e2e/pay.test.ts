import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import {
  amountField,
  callsOf,
  openPayees,
  payButton,
  payer,
  pinPage,
  pressBack,
  sees,
  tap,
} from './paying.ts';

const noteField = (page: Page) => page.getByPlaceholder('Add a note').last();
const account = (page: Page, name: string) => page.getByRole('radio', { name }).last();

/** What the one payment starts with that was begun since the last look. */
async function startedPayment(control: BackendControl): Promise<unknown> {
  const starts = () => callsOf(control, 'KVUPI__SEND_MONEY_INIT_V2');
  await expect.poll(starts).toHaveLength(1);
  const [start] = await starts();
  await control.clearRequests();
  return start;
}

test('an amount is typed where the caret stands, and paid from the account that is named', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await expect(amountField(page)).toBeFocused();
  await expect(payButton(page)).toBeDisabled();
  await page.keyboard.type('123456');
  for (const key of ['ArrowLeft', 'ArrowLeft', 'ArrowLeft', '9', '8']) {
    await page.keyboard.press(key);
  }
  await expect(amountField(page)).toHaveValue('1,23,98,456');

  await amountField(page).fill('500');
  await noteField(page).fill('rent');
  await tap(page, 'Done');
  await expect(payer(page)).toHaveAccessibleName('Pay from State Bank of India XX1001');
  await tap(page, 'Pay ₹500');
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
  // A filled field has no placeholder that could name it.
  await expect(page.getByRole('textbox').last()).toHaveValue('rent');
});

test('two quick taps are one payment, on the page and in the choice of an account', async ({
  page,
  control,
}) => {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('500');
  await expect(payer(page)).toBeVisible();
  await payButton(page).dblclick();
  await expect(pinPage(page)).toBeVisible();
  await startedPayment(control);
  await pressBack(page);

  await payer(page).click();
  await expect(account(page, 'HDFC Bank')).toBeVisible();
  await payButton(page).dblclick();
  await expect(pinPage(page)).toBeVisible();
  await startedPayment(control);
});

test('an account is linked on the way, and can pay', async ({ page }) => {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('500');
  await payer(page).click();
  await tap(page, 'Link UPI account');
  await tap(page, 'Name of your bank');
  await page.keyboard.type('dcb');
  await tap(page, 'DCB Bank');
  await account(page, 'DCB Bank').click();
  await payButton(page).click();
  await expect(pinPage(page)).toBeVisible();
});

test('the wallet pays what it can, and any other account that is chosen', async ({
  page,
  control,
}) => {
  await openPayees(page, '&wallet=800');
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('501');
  await expect(payer(page)).toHaveAccessibleName('Pay from State Bank of India XX1001');
  await amountField(page).fill('500');
  await expect(payer(page)).toHaveAccessibleName('Pay from zeniUPI Plus (Bal.: ₹800)');
  await payer(page).click();
  await account(page, 'HDFC Bank').click();
  await payButton(page).click();
  expect(await startedPayment(control)).toMatchObject({
    selectedBankAccountId: 'B2',
    amount: '500.00',
  });
  await expect(pinPage(page)).toBeVisible();
  await pressBack(page);

  await expect(pinPage(page)).toBeHidden();
  await pressBack(page);
  await payButton(page).click();
  expect(await startedPayment(control)).toMatchObject({ selectedBankAccountId: 'B1|LRN1' });
});

test.describe('while the choice of an account is open, the first bank fails', () => {
  test.beforeEach(async ({ page }) => {
    await openPayees(page);
    await tap(page, 'Changing Times');
    await amountField(page).fill('100');
    await expect(payer(page)).toHaveAccessibleName('Pay from State Bank of India XX1001');
    // From then on the server tells of the failure, and the app asks it.
    await page.waitForTimeout(1500);
  });

  /** The server's answer about the accounts waits for this. */
  async function holdAccounts(page: Page): Promise<() => void> {
    const { promise, resolve } = Promise.withResolvers<void>();
    await page.route('**/action/view', async (route) => {
      await promise;
      await route.continue();
    });
    return resolve;
  }

  test('the next one is marked', async ({ page }) => {
    const release = await holdAccounts(page);
    await payer(page).click();
    await expect(account(page, 'State Bank of India')).toBeChecked();
    release();
    await expect(account(page, 'HDFC Bank')).toBeChecked();
    await expect(account(page, 'State Bank of India')).toBeDisabled();
  });

  test('what the user has tapped stays marked', async ({ page }) => {
    const release = await holdAccounts(page);
    await payer(page).click();
    await account(page, 'Bank of India XX1008').click();
    release();
    await expect(account(page, 'State Bank of India')).toBeDisabled();
    await expect(account(page, 'Bank of India XX1008')).toBeChecked();
  });
});

test.describe('a scanned code', () => {
  /** The home page's camera sees the code as soon as it opens. */
  async function scan(page: Page, code: string) {
    await page.evaluate(
      (text) => window.phone.modules.QRScannerModule.change({ inView: 'code', code: text }),
      code,
    );
    await page.reload();
  }

  test.beforeEach(async ({ page }) => {
    await page.goto('/app/');
    await tap(page, 'Continue as 9000000001');
    await sees(page, 'Hello, Asha');
  });

  test('fixes the amount and the note, unless it names the least amount', async ({ page }) => {
    const code = 'upi://pay?pa=grocer@kavora&pn=GREEN%20GROCER&mc=5411&am=350&tn=Order%207';
    await scan(page, code);
    await expect(amountField(page)).toHaveValue('350');
    await expect(amountField(page)).not.toBeEditable();
    await expect(page.getByRole('textbox').last()).toHaveValue('Order 7');

    await scan(page, `${code}&mam=100`);
    await amountField(page).fill('99');
    await sees(page, 'Amount cannot be less than ₹100.00');
    await amountField(page).fill('351');
    await sees(page, 'Amount cannot be more than ₹350.00');
  });

  test('of a risky category is paid only once the server knows the payee', async ({
    page,
    control,
  }) => {
    await control.addRule({ page: '/txn/amt/v3', delay: 2000 });
    await scan(page, 'upi://pay?pa=broker@kavora&mc=6211&am=10');
    await expect(amountField(page)).toHaveValue('10');
    await expect(payButton(page)).toHaveCount(0);
    await expect(payButton(page)).toBeEnabled();
  });

  test('without a payee leads home', async ({ page }) => {
    await scan(page, 'upi://pay?am=350');
    await sees(page, 'Invalid QR');
    await tap(page, 'Retry');
    await sees(page, 'Hello, Asha');
  });
});
