import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { amountField, openPayees, payButton, startPayment, submitPin } from './paying.ts';

const payAgain = (page: Page) => page.getByRole('button', { name: 'Pay again' });
const strip = (page: Page) => page.getByRole('button', { name: /^Paid to/, expanded: false });

async function sharedPicture(page: Page): Promise<string | null> {
  await page.getByRole('button', { name: 'Share' }).click();
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  const picture = await sheet.getByAltText('Picture').getAttribute('src');
  await sheet.getByRole('button', { name: 'Close' }).click();
  return picture;
}

async function drag(page: Page, from: number, to: number) {
  await page.mouse.move(180, from);
  await page.mouse.down();
  await page.mouse.move(180, to, { steps: 5 });
  await page.mouse.up();
}

test('each payment has a receipt and a picture of its own', async ({ page }) => {
  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  await submitPin(page);
  const first = await sharedPicture(page);

  await payAgain(page).click();
  await amountField(page).fill('20');
  await payButton(page).click();
  await submitPin(page);
  await expect(payAgain(page)).toBeVisible();
  await expect(page.getByText('₹600', { exact: true })).toHaveCount(0);
  const second = await sharedPicture(page);
  expect(first).toMatch(/^data:image/);
  expect(second).toMatch(/^data:image/);
  expect(second).not.toBe(first);
});

test('a receipt is dragged away and back, and the page below it scrolls', async ({ page }) => {
  await page.goto('/app/?page=/dev/start');
  await page.getByText('Of an earlier payment').click();
  await expect(payAgain(page)).toBeVisible();
  // Leaves room for two rows.
  await page.setViewportSize({ width: 360, height: 380 });
  await drag(page, 360, 240);
  await expect(strip(page)).toBeVisible();
  await expect(payAgain(page)).toBeHidden();

  const firstRow = page.getByText('From', { exact: true });
  const lastRow = page.getByText('UPI transaction ID', { exact: true });
  await expect(firstRow).toBeInViewport();
  await expect(lastRow).not.toBeInViewport();
  await page.mouse.move(180, 360);
  await page.mouse.wheel(0, 400);
  await expect(lastRow).toBeInViewport();

  await drag(page, 100, 200);
  await expect(payAgain(page)).toBeVisible();
  await drag(page, 360, 240);
  await expect(payAgain(page)).toBeHidden();
  await expect(firstRow).toBeInViewport();
});
