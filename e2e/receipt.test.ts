/*
 * Checks the receipt that follows a payment: the picture that is shared of it, and how it moves
 * over the page below. The first test makes two payments in a row and compares their pictures. The
 * second opens an earlier payment on a small screen and drags the receipt up until a strip is
 * left, then down again.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { press, takeSharedPicture } from './page.ts';
import { amountField, openPayees, pressPay, startPayment, submitPin } from './paying.ts';
import { dragMouse } from './touch.ts';

const payAgain = (page: Page) => page.getByRole('button', { name: 'Pay again' });
/**
 * A receipt that was dragged away leaves this collapsed button, which expanded: false tells from
 * an open one.
 */
const strip = (page: Page) => page.getByRole('button', { name: /^Paid to/, expanded: false });

async function sharePicture(page: Page): Promise<Buffer> {
  await press(page, 'Share');
  return takeSharedPicture(page);
}

const drag = (page: Page, from: number, to: number) =>
  dragMouse(page, { x: 180, y: from }, { y: to - from });

test('each payment has a receipt and a picture of its own', async ({ page }) => {
  await openPayees(page);
  await startPayment(page, 'Meera Iyer', '600');
  await submitPin(page);
  const first = await sharePicture(page);

  await payAgain(page).click();
  await amountField(page).fill('20');
  await pressPay(page);
  await submitPin(page);
  await expect(payAgain(page)).toBeVisible();
  // The old amount must be gone before the picture is taken, or it could still show the first
  // receipt.
  await expect(page.getByText('₹600', { exact: true })).toHaveCount(0);
  const second = await sharePicture(page);
  expect(second.equals(first)).toBe(false);
});

test('a receipt can be dragged away and back, and the page below it scrolls', async ({ page }) => {
  await page.goto('/app/?page=/dev/start');
  await page.getByText('Of an earlier payment').click();
  await expect(payAgain(page)).toBeVisible();
  // This leaves room for two rows.
  await page.setViewportSize({ width: 360, height: 380 });
  // From 360 to 240 is a distance of -120, so this drags upwards. The later drag from 100 to 200
  // goes down and brings the receipt back.
  await drag(page, 360, 240);
  await expect(strip(page)).toBeVisible();
  await expect(payAgain(page)).toBeHidden();

  const firstRow = page.getByText('From', { exact: true });
  const lastRow = page.getByText('UPI transaction ID', { exact: true });
  await expect(firstRow).toBeInViewport();
  await expect(lastRow).not.toBeInViewport();
  // The wheel scrolls what is under the mouse, so the mouse has to be over the page first.
  await page.mouse.move(180, 360);
  await page.mouse.wheel(0, 400);
  await expect(lastRow).toBeInViewport();

  await drag(page, 100, 200);
  await expect(payAgain(page)).toBeVisible();
  await drag(page, 360, 240);
  await expect(payAgain(page)).toBeHidden();
  // The page was scrolled to its last row before, so it must have returned to its top.
  await expect(firstRow).toBeInViewport();
});
