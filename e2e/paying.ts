import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import type { PageFetchRequest } from '../src/network/wire/page.ts';
import { expect } from './fixtures.ts';

export const tap = (page: Page, name: string) =>
  page.getByText(name, { exact: true }).last().click();
export const sees = (page: Page, text: string) =>
  expect(page.getByText(text, { exact: true }).last()).toBeInViewport();
/** From home. */
export const openProfile = (page: Page) =>
  page.getByRole('button', { name: 'Profile', exact: true }).last().click();
export const pressBack = (page: Page) => page.evaluate(() => window.phone.pressBack());

export const amountField = (page: Page) => page.getByLabel('Amount in rupees').last();
export const payButton = (page: Page) => page.getByRole('button', { name: /^Pay ₹/ }).last();
/** Which account the amount page names. */
export const payer = (page: Page) => page.getByRole('button', { name: /^Pay from/ }).last();
export const pinPage = (page: Page) => page.getByRole('dialog', { name: 'UPI PIN page' });

export async function openPayees(page: Page, query = '') {
  await page.goto(`/app/?page=/dev/pay${query}`);
  await sees(page, 'Green Grocer');
}

/** Types an amount for a payee of the list, and goes on to the PIN page. */
export async function startPayment(page: Page, payee: string, amount: string) {
  await tap(page, payee);
  await amountField(page).fill(amount);
  await expect(payer(page)).toBeVisible();
  await payButton(page).click();
  await expect(pinPage(page)).toBeVisible();
}

export async function submitPin(page: Page, pin = '123456') {
  await pinPage(page).getByLabel('UPI PIN').fill(pin);
  await pinPage(page).getByRole('button', { name: 'Submit' }).click();
}

/** Sets a new PIN with the keys of the page. The first repetition is wrong, so both are typed again. */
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

/** The calls of an action since the last clearing, as the backend got them. */
export async function callsOf(control: BackendControl, type: string) {
  const calls = (await control.requests()).map(({ body, headers }) => ({
    id: headers['x-request-id'],
    ...(body as PostedAction | undefined)?.actionRequestContext,
  }));
  return calls.filter((call) => call.type === type);
}

/** How often the app has asked for a page since the last clearing. */
export async function countFetches(control: BackendControl, pageUri: string) {
  const bodies = (await control.requests()).map(({ body }) => body as PageFetchRequest | undefined);
  return bodies.filter((body) => body?.pageUri === pageUri).length;
}

interface PostedAction {
  actionRequestContext?: { type?: string; [parameter: string]: unknown };
}
