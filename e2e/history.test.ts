import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click();
/** Payments are named as screen readers tell them: "Meera Iyer, ₹350, Success, 24 December ‘26". */
const payment = (page: Page, name: RegExp) => page.getByRole('button', { name });
const meerasNewest = (page: Page) => payment(page, /^Meera Iyer, \+₹250, /);

test.beforeEach(({ control }) =>
  // Nobody wants to wait ten seconds for what is new.
  control.setRemoteConfig({
    transaction_ledger_config: JSON.stringify({ pollingIntervalMillis: 500 }),
  }),
);

test('the list keeps its place behind a payment and when one comes in, and begins anew after another tab', async ({
  page,
  control,
}) => {
  await page.goto('/app/');
  await tap(page, 'Continue as 9000000001');
  await tap(page, 'History');
  const row = payment(page, /, Cashback: ₹20, /);
  await row.scrollIntoViewIfNeeded();
  const place = await row.boundingBox();
  await row.click();
  await expect(page.getByText('Transaction ID')).toBeInViewport();
  await page.evaluate(() => window.phone.pressBack());
  await expect.poll(() => row.boundingBox()).toEqual(place);

  await control.changeLedger('Meera pays ₹250');
  await expect(meerasNewest(page)).toBeAttached();
  await expect(meerasNewest(page)).not.toBeInViewport();
  expect(await row.boundingBox()).toEqual(place);

  await tap(page, 'UPI');
  await tap(page, 'History');
  await expect(meerasNewest(page)).toBeInViewport();
});

test('a new phone finds the recharges among all other payments', async ({ page }) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, 'Recharge history');
  await expect(payment(page, /^City Mobile, ₹299, /)).toBeInViewport();
  await expect(payment(page, /^City Mobile, ₹239, /)).toBeInViewport();
  await expect(payment(page, /, .*₹.* ‘\d\d$/)).toHaveCount(2);

  await page.getByRole('button', { name: 'Filter' }).click();
  const categories = page.getByRole('tab', { name: /Method|Status|Type|Date Range/ });
  await expect(categories).toHaveText(['Status', 'Date Range']);
});

test('who has no payments is told so once that is known, until there is one', async ({
  page,
  control,
}) => {
  const none = page.getByText('No transactions yet!');
  await control.addRule({
    action: 'SYNC_DATA_REQUEST',
    asksFor: 'KVUPI__TRANSACTION',
    status: 500,
  });
  await page.goto('/app/');
  await tap(page, 'Continue as 9000000002');
  await tap(page, 'History');
  await expect(page.getByRole('progressbar').last()).toBeInViewport();
  await expect(none).toBeHidden();
  await control.clearRules();
  await expect(none).toBeInViewport();
  await control.changeLedger('Meera pays ₹250');
  await expect(meerasNewest(page)).toBeInViewport();
  await expect(none).toBeHidden();
});
