import type { Page } from '@playwright/test';
import { expect } from './fixtures.ts';
import { sees, tap } from './page.ts';

export const amountField = (page: Page) => page.getByLabel('Amount in rupees').last();
export const payButton = (page: Page) => page.getByRole('button', { name: /^Pay ₹/ }).last();
/** The card of the account that will pay, on the amount page. */
export const payer = (page: Page) => page.getByRole('button', { name: /^Pay from/ }).last();
export const pinPage = (page: Page) => page.getByRole('dialog', { name: 'UPI PIN page' });

/**
 * Opens the list of sample payees. A query such as `&wallet=800` gives the user a UPI Lite wallet.
 */
export async function openPayees(page: Page, query = '') {
  await page.goto(`/app/?page=/dev/pay${query}`);
  await sees(page, 'Green Grocer');
}

/** Chooses a payee of the open list, types an amount, and goes on to the page for the UPI PIN. */
export async function startPayment(page: Page, payee: string, amount: string) {
  await tap(page, payee);
  // The app only remembers a payee if it knows their address when the user presses "Pay".
  await expect(page.getByText(/^UPI ID: /).last()).toBeVisible();
  await amountField(page).fill(amount);
  await pressPay(page);
  await expect(pinPage(page)).toBeVisible();
}

/** Presses "Pay" once an account is chosen. Before that, the button asks for one. */
export async function pressPay(page: Page) {
  await expect(payer(page)).toBeVisible();
  await payButton(page).click();
}

export async function submitPin(page: Page, pin = '123456') {
  await pinPage(page).getByLabel('UPI PIN').fill(pin);
  await pinPage(page).getByRole('button', { name: 'Submit' }).click();
}

/**
 * Sets a new UPI PIN by the keys of its page. The first repetition is wrong, so both are typed
 * again.
 */
export async function setPin(page: Page, pin: string) {
  const press = async (digits: string) => {
    for (const digit of digits) {
      await pinPage(page).getByRole('button', { name: digit, exact: true }).click();
    }
  };
  await press(pin);
  await press(pin.replace(/.$/, '0'));
  await expect(pinPage(page).getByText('The PINs differ. Try again')).toBeVisible();
  await expect(pinPage(page).getByRole('button', { name: 'Submit' })).toBeDisabled();
  await press(pin + pin);
  await pinPage(page).getByRole('button', { name: 'Submit' }).click();
}
