/*
 * Checks the page at `/`, where the app runs in an iframe beside controls for its simulated phone.
 * The tests act on one side and look for the effect on the other: a sign-up in the frame changes
 * the push section, and a restart or a code from the panel changes the app. Locators of the page
 * don't reach into an iframe, so the app is addressed through `app` and the controls through the
 * page itself.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, tap } from './page.ts';

// This is the size of a browser window on a small laptop.
test.use({ viewport: { width: 1280, height: 620 }, isMobile: false, hasTouch: false });

const app = (page: Page) => page.frameLocator('#app');
const section = (page: Page, title: string) =>
  page.locator('section').filter({ has: page.getByRole('heading', { name: title, exact: true }) });

test('a push reaches a user who has just signed up', async ({ page }) => {
  await page.goto('/');
  const push = section(page, 'Push');
  await expect(push).toContainText('No user is registered on this phone');
  await app(page).getByLabel('Mobile number').fill('9876543210');
  await tap(app(page), 'Get code');
  // The keyboard types into whatever has the focus, so the first digit must wait for this field.
  await expect(app(page).getByLabel('Digit 1 of 4')).toBeFocused();
  await page.keyboard.type('1357');
  await tap(app(page), 'Continue');
  await expect(push).toContainText('Reaches 9876543210');
  await push.getByLabel('Message').selectOption('A page');
  await push.getByRole('button', { name: 'Send' }).click();
  await expect(push).toContainText('Something new');
});

test('the phone fits into the window, can be shown a code, and offers an update of the app', async ({
  page,
}) => {
  await page.goto('/');
  // A ratio of 1 asks for the whole element. By default, any visible part would do.
  await expect(page.locator('iframe')).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('button', { name: 'Factory reset' })).toBeInViewport({ ratio: 1 });
  await tap(app(page), `Continue as ${ASHA}`);
  await expect(app(page).getByText('Hello, Asha')).toBeVisible();
  await page.getByLabel('Has an update').check();
  // The box is ticked first, so that the app finds the update when it starts.
  await page.getByRole('button', { name: 'Restart app' }).click();
  await expect(app(page).getByText('Update app')).toBeVisible();

  await page.getByRole('button', { name: 'A code', exact: true }).click();
  await page.getByLabel('Text of the code').fill('upi://pay?pa=shop@kavora');
  await page.getByLabel('Text of the code').press('Enter');
  // The address comes from the `pa` field of the code.
  await expect(app(page).getByText('UPI ID: shop@kavora')).toBeVisible();
});
