/*
 * Goes through the page of bank accounts as a user does, to see a balance and to change a UPI PIN.
 * Both start with a tap on an account's card and go on in the PIN page that opens over it.
 */
import type { Page } from '@playwright/test';
import { ACCOUNTS_PAGE } from '../backend/pages/bankAccounts.ts';
import { expect, test } from './fixtures.ts';
import { pressBack, sees, tap } from './page.ts';
import { pinPage, submitPin } from './paying.ts';

/** Types the old PIN, and the new one twice. */
async function changePin(page: Page, oldPin: string, newPin: string) {
  // The three entries are typed in one run, 18 digits for PINs of six, and submitted once at the
  // end.
  for (const digit of oldPin + newPin + newPin) {
    await pinPage(page).getByRole('button', { name: digit, exact: true }).click();
  }
  await pinPage(page).getByRole('button', { name: 'Submit' }).click();
}

test('a tap anywhere on the card of an account asks for its balance', async ({ page }) => {
  await page.goto(`/app/?page=${ACCOUNTS_PAGE}`);
  await tap(page, 'HDFC Bank XX1002');
  await submitPin(page);
  await sees(page, '₹49,001.50');
});

test('a user changes the UPI PIN of an account', async ({ page }) => {
  await page.goto(`/app/?page=${ACCOUNTS_PAGE}`);
  await tap(page, 'Change a UPI PIN');
  await sees(page, 'Choose the account');
  await tap(page, 'HDFC Bank XX1002');
  await expect(pinPage(page).getByText('HDFC Bank XX1002')).toBeVisible();
  // Back closes the PIN page alone, so the user can choose an account again.
  await pressBack(page);
  await expect(pinPage(page)).toBeHidden();
  await sees(page, 'Choose the account');

  await tap(page, 'HDFC Bank XX1002');
  await changePin(page, '654321', '123456');
  await sees(page, 'Wrong UPI PIN');
  await tap(page, 'HDFC Bank XX1002');
  // The new PIN equals the old one, so the account keeps the PIN that it had.
  await changePin(page, '123456', '123456');
  await sees(page, 'UPI PIN changed');
  // One step back leads to the home page, not to the choice of an account.
  await pressBack(page);
  await sees(page, 'Hello, Asha');
});
