/*
 * Checks the card partner's dialog, which opens over the app: signing in, leaving it for a
 * payment, returning to it, and what a user without cards finds there. The helpers search only
 * inside the dialog, so the same words on the app's own page can't satisfy a check. Calls recorded
 * by `control` show what the screen doesn't, such as whether the user was signed in a second time.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { callsOf, fetchesOf, KABIR, sees, signIn, tap } from './page.ts';
import { amountField, pressPay, submitPin } from './paying.ts';

const HANDSHAKE = 'KVCBC__UPSWING_CUSTOMER_HANDSHAKE';

const partner = (page: Page) => page.getByRole('dialog', { name: 'Partner cards' });
const pressPartner = (page: Page, name: string) =>
  partner(page).getByRole('button', { name, exact: true }).click();
const partnerSays = (page: Page, text: string) =>
  expect(partner(page).getByText(text, { exact: true })).toBeVisible();

test('the user is signed in with the card partner, and returns there after a payment that it asked for', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/cards/home');
  // Only the first sign-in fails, so closing the dialog and opening it again is enough to recover.
  await control.addRule({ action: HANDSHAKE, status: 500, times: 1 });
  await tap(page, 'Partner card');
  await partnerSays(page, 'Could not sign in');
  await pressPartner(page, 'Close');
  await tap(page, 'Partner card');
  await partnerSays(page, 'Signed in: Asha');
  // From here on, a fetch of the card page can only come from closing the dialog, and the last
  // check of this test counts only handshakes made after this sign-in.
  await control.clearRequests();
  await pressPartner(page, 'Close');
  await expect.poll(() => fetchesOf(control, '/cards/home')).toBe(1);

  await tap(page, 'Extra cashback at shops');
  await partnerSays(page, 'offers');
  await pressPartner(page, 'Pay ₹500');
  await expect(amountField(page)).toHaveValue('500');
  await pressPay(page);
  await submitPin(page);
  await sees(page, '₹500');
  await partnerSays(page, 'view payment enquiry');
  await pressPartner(page, 'Close');
  await sees(page, 'Hello, Asha');
  // The one sign-in has served both the offers and the return from the payment.
  expect(await callsOf(control, HANDSHAKE)).toEqual([]);
});

test('a user without cards learns how to get the partner’s card', async ({ page }) => {
  await signIn(page, KABIR);
  await sees(page, 'Activate UPI');
  await tap(page, 'Card');
  // Both entries have to lead to the same explanation.
  for (const way of ['How to get the partner card', 'Extra cashback at shops']) {
    await tap(page, way);
    await partnerSays(page, 'How to get the card');
    await expect(partner(page).getByText('Partner card', { exact: true })).toBeHidden();
    await pressPartner(page, 'Close');
  }
});
