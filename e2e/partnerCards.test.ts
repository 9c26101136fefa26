import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { amountField, callsOf, countFetches, payButton, sees, submitPin, tap } from './paying.ts';

const HANDSHAKE = 'KVCBC__UPSWING_CUSTOMER_HANDSHAKE';

const partner = (page: Page) => page.getByRole('dialog', { name: 'Partner cards' });
const press = (page: Page, name: string) =>
  partner(page).getByRole('button', { name, exact: true }).click();
const partnerSays = (page: Page, text: string) =>
  expect(partner(page).getByText(text, { exact: true })).toBeVisible();

test('the card partner knows its user, and a payment that it asks for leads back to it', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/cards/home');
  await control.addRule({ action: HANDSHAKE, status: 500, times: 1 });
  await tap(page, 'Partner card');
  await partnerSays(page, 'Could not sign in');
  await press(page, 'Close');
  await tap(page, 'Partner card');
  await partnerSays(page, 'Signed in: Asha');
  await control.clearRequests();
  await press(page, 'Close');
  await expect.poll(() => countFetches(control, '/cards/home')).toBe(1);

  await tap(page, 'Extra cashback at shops');
  await partnerSays(page, 'offers');
  await press(page, 'Pay ₹500');
  await expect(amountField(page)).toHaveValue('500');
  await payButton(page).click();
  await submitPin(page);
  await sees(page, '₹500');
  await partnerSays(page, 'view payment enquiry');
  await press(page, 'Close');
  await sees(page, 'Hello, Asha');
  expect(await callsOf(control, HANDSHAKE)).toEqual([]);
});
