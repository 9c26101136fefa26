import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const STORES = '/app/?page=/dev/stores';

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const says = (page: Page, text: string) =>
  expect(page.getByText(text, { exact: true }).first()).toBeVisible();

/** Comes back in the moment in which the server has answered. */
async function answerTo(page: Page, name: string): Promise<void> {
  const answer = page.waitForResponse(/action\/view/);
  await tap(page, name);
  await answer;
}

/** Payments in the order shown. */
const payments = (page: Page) => page.getByText(/^.+ ₹[\d.,]+ \w+$/).allTextContents();

test('the ledger is fetched page by page and kept for a start without network', async ({
  page,
}) => {
  await page.goto(STORES);
  await says(page, '0 stored');
  await tap(page, 'Newer');
  await says(page, '30 stored');
  await expect.poll(async () => (await payments(page)).length).toBe(20);
  // Two payments of one moment come together.
  for (const count of [61, 91, 121, 151, 181, 200]) {
    await tap(page, 'Older');
    await says(page, `${count} stored`);
    await says(page, 'Writing: no');
  }
  await answerTo(page, 'Older');
  const before = await payments(page);
  await page.evaluate(() => window.phone.modules.Connectivity.change({ network: 'offline' }));
  await page.reload();
  await says(page, '200 stored');
  await expect.poll(() => payments(page)).toEqual(before);
});

test('a new payment comes on top, and open ones settle where they stand', async ({ page }) => {
  await page.goto(STORES);
  await tap(page, 'Newer');
  await says(page, '30 stored');
  await tap(page, 'Meera pays ₹250');
  await tap(page, 'Newer');
  await says(page, '31 stored');
  const before = await payments(page);
  expect(before[0]).toBe('Meera Iyer ₹250 Success');
  expect(before.filter((line) => line.endsWith('Pending'))).toHaveLength(2);
  await tap(page, 'Settle what is pending');
  await tap(page, 'Check open ones');
  await expect
    .poll(() => payments(page))
    .toEqual(before.map((line) => line.replace('Pending', 'Success')));
});

test('lost answers, hasty taps and sudden ends neither lose nor double a payment', async ({
  page,
  control,
}) => {
  await page.goto(STORES);
  await says(page, '0 stored');
  await control.addRule({ action: 'SYNC_DATA_REQUEST', times: 1, status: 500 });
  await tap(page, 'Newer');
  await control.addRule({ action: 'SYNC_DATA_REQUEST', times: 1, drop: true });
  await tap(page, 'Newer');
  await tap(page, 'Newer');
  await says(page, '30 stored');
  for (let start = 0; start < 3; start += 1) {
    await answerTo(page, 'Older');
    await page.reload();
    await says(page, 'Writing: no');
  }
  await expect(async () => {
    await answerTo(page, 'Older');
    await expect(page.getByText('200 stored', { exact: true })).toBeVisible({ timeout: 500 });
  }).toPass();
});

test("the phone's own sync adds older payments, and may fail", async ({ page }) => {
  await page.goto(STORES);
  await tap(page, 'Newer');
  await says(page, '30 stored');
  await tap(page, 'Ask the phone');
  await says(page, '79 stored');
  for (const sync of ['fails', 'missing'] as const) {
    await page.evaluate((change) => {
      window.phone.modules.TransactionLedgerModule.change({ sync: change });
    }, sync);
    await tap(page, 'Ask the phone');
    await expect(page.getByText(/^Phone: failed/)).toBeVisible();
  }
  await tap(page, 'Older');
  await says(page, '109 stored');
});
