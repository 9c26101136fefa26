import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, holdAnswers, press, pressBack, tap } from './page.ts';

const searchField = (page: Page) => page.getByPlaceholder('Search by name or number');
/** The headings of the months, which only the whole history has. */
const months = (page: Page) => page.getByRole('heading', { name: /'\d\d$/ });
const noResult = (page: Page) => page.getByText('No result to show');
const pills = (page: Page) => page.getByRole('button', { name: /^Remove the filter/ });

async function choose(page: Page, category: string, option: string) {
  await page.getByRole('tab', { name: new RegExp(`^${category}`) }).click();
  await page.getByText(option, { exact: true }).last().click();
}

/** The names in the payments on the page, each one once. */
async function names(page: Page): Promise<string[]> {
  const labels = await page
    .getByRole('button', { name: /, \+?₹/ })
    .evaluateAll((rows) => rows.map((row) => row.getAttribute('aria-label') ?? ''));
  return [...new Set(labels.map((label) => label.replace(/,.*/, '')))];
}

test('payments can be searched and filtered', async ({ page }) => {
  await page.goto('/app/?page=/dev/start');
  await expect(page.getByText('Every page that this server knows')).toBeVisible();
  await pressBack(page);
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(months(page).first()).toBeVisible();

  await searchField(page).pressSequentially('meera');
  await expect.poll(() => names(page)).toEqual(['Meera Iyer']);
  await expect(months(page)).toHaveCount(0);
  await searchField(page).pressSequentially('q');
  await expect(noResult(page)).toBeVisible();
  await press(page, 'Clear');
  await expect(months(page).first()).toBeVisible();
  await expect(noResult(page)).toBeHidden();

  await press(page, 'Filter');
  await choose(page, 'Method', 'HDFC Bank 1002');
  await expect(page.getByRole('checkbox', { name: /State Bank of India 1001/ })).not.toBeChecked();
  await choose(page, 'Status', 'Failed');
  await choose(page, 'Type', 'Paid');
  await page.getByRole('button', { name: 'Apply' }).dblclick();
  await expect(pills(page)).toHaveCount(3);
  await expect.poll(() => names(page)).toEqual(['Lake Café']);
  await expect(months(page)).toHaveCount(0);
  await searchField(page).pressSequentially('meera');
  await expect(noResult(page)).toBeVisible();
  await press(page, 'Remove the filter Failed');
  await press(page, 'Remove the filter HDFC Bank 1002');
  await expect.poll(() => names(page)).toEqual(['Meera Iyer']);
  await expect(pills(page)).toHaveCount(1);

  await page.getByRole('tab', { name: 'UPI' }).click();
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(months(page).first()).toBeVisible();
  await expect(searchField(page)).toHaveValue('');
  await expect(pills(page)).toHaveCount(0);
});

test('on a new phone, a search fetches older payments from the server, as far back as the filter reaches', async ({
  page,
  control,
}) => {
  await page.goto('/app/');
  // The phone's own sync would also fetch payments.
  await page.evaluate(() => window.phone.modules.TransactionLedgerModule.change({ sync: 'fails' }));
  await tap(page, `Continue as ${ASHA}`);
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(months(page).first()).toBeVisible();
  const stored = () => page.evaluate(() => window.phone.countPayments());
  expect(await stored()).toBe(30);

  await press(page, 'Filter');
  await choose(page, 'Date Range', 'Last 6 months');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(pills(page)).toHaveCount(1);
  await searchField(page).pressSequentially('landlord');
  await expect(noResult(page)).toBeVisible();
  expect(await stored()).toBe(61);

  const letPaymentsCome = await holdAnswers(page, 'KVUPI__TRANSACTION');
  const before = (await control.requests()).length;
  await press(page, 'Remove the filter Last 6 months');
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(noResult(page)).toBeHidden();
  await letPaymentsCome();
  await expect.poll(() => names(page)).toEqual(['Landlord']);
  const asked = JSON.stringify((await control.requests()).slice(before));
  expect(asked.match(/"toTimestampMilli"/g)).toHaveLength(5);

  await searchField(page).pressSequentially('s');
  await expect(noResult(page)).toBeVisible();
});
