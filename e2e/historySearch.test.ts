import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const tap = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();
const searchField = (page: Page) => page.getByPlaceholder('Search by name or number');
/** The whole history alone has months. */
const months = (page: Page) => page.getByRole('heading', { name: /'\d\d$/ });
const noResult = (page: Page) => page.getByText('No result to show');
const pills = (page: Page) => page.getByRole('button', { name: /^Remove the filter/ });

async function choose(page: Page, category: string, option: string) {
  await page.getByRole('tab', { name: new RegExp(`^${category}`) }).click();
  await page.getByText(option, { exact: true }).last().click();
}

/** Whom the payments on the page were with, each once. */
async function names(page: Page): Promise<string[]> {
  const labels = await page
    .getByRole('button', { name: /, \+?₹/ })
    .evaluateAll((rows) => rows.map((row) => row.getAttribute('aria-label') ?? ''));
  return [...new Set(labels.map((label) => label.replace(/,.*/, '')))];
}

test('people search and filter their payments', async ({ page }) => {
  await page.goto('/app/?page=/dev/start');
  await expect(page.getByText('Every page that this server knows')).toBeVisible();
  await page.evaluate(() => window.phone.pressBack());
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(months(page).first()).toBeVisible();

  await searchField(page).pressSequentially('meera');
  await expect.poll(() => names(page)).toEqual(['Meera Iyer']);
  await expect(months(page)).toHaveCount(0);
  await searchField(page).pressSequentially('q');
  await expect(noResult(page)).toBeVisible();
  await tap(page, 'Clear');
  await expect(months(page).first()).toBeVisible();
  await expect(noResult(page)).toBeHidden();

  await tap(page, 'Filter');
  await choose(page, 'Method', 'HDFC Bank 1001');
  await expect(page.getByRole('checkbox', { name: /State Bank of India 1001/ })).not.toBeChecked();
  await choose(page, 'Status', 'Failed');
  await choose(page, 'Type', 'Paid');
  await page.getByRole('button', { name: 'Apply' }).dblclick();
  await expect(pills(page)).toHaveCount(3);
  await expect.poll(() => names(page)).toEqual(['Lake Café']);
  await expect(months(page)).toHaveCount(0);
  await searchField(page).pressSequentially('meera');
  await expect(noResult(page)).toBeVisible();
  await tap(page, 'Remove the filter Failed');
  await tap(page, 'Remove the filter HDFC Bank 1001');
  await expect.poll(() => names(page)).toEqual(['Meera Iyer']);
  await expect(pills(page)).toHaveCount(1);

  await page.getByRole('tab', { name: 'UPI' }).click();
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(months(page).first()).toBeVisible();
  await expect(searchField(page)).toHaveValue('');
  await expect(pills(page)).toHaveCount(0);
});

test('on a new phone a search brings older payments from the server, as far back as the filter allows', async ({
  page,
  control,
}) => {
  await page.goto('/app/');
  // Otherwise the phone's own sync brings some.
  await page.evaluate(() => window.phone.modules.TransactionLedgerModule.change({ sync: 'fails' }));
  await page.getByText('Continue as 9000000001').click();
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(months(page).first()).toBeVisible();
  const stored = () => page.evaluate(() => window.phone.countPayments());
  expect(await stored()).toBe(30);

  await tap(page, 'Filter');
  await choose(page, 'Date Range', 'Last 6 months');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(pills(page)).toHaveCount(1);
  await searchField(page).pressSequentially('landlord');
  await expect(noResult(page)).toBeVisible();
  expect(await stored()).toBe(61);

  await control.addRule({
    action: 'SYNC_DATA_REQUEST',
    asksFor: 'KVUPI__TRANSACTION',
    delay: 300,
  });
  const before = (await control.requests()).length;
  await tap(page, 'Remove the filter Last 6 months');
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(noResult(page)).toBeHidden();
  await expect.poll(() => names(page)).toEqual(['Old Landlord']);
  const asked = JSON.stringify((await control.requests()).slice(before));
  expect(asked.match(/"toTimestampMilli"/g)).toHaveLength(5);

  await searchField(page).pressSequentially('s');
  await expect(noResult(page)).toBeVisible();
});
