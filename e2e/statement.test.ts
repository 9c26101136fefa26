import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { callsOf, openLink, press, pressBack, untilDrawn } from './page.ts';
import { dragFinger } from './touch.ts';

const day = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const calendar = (page: Page) => page.getByText('From', { exact: true });
const message = (page: Page, text: string) => page.getByText(text, { exact: true });
const files = (page: Page) => page.evaluate(() => window.phone.modules.Documents.state.saved);

const IN_APP = /^\/documents\/kv_transactions_\d+\.pdf$/;
const DOWNLOADED = /^\/Download\/Kavora\/Transactions\/kv_transactions_\d+\.pdf$/;

/** Opens the calendar over the home tab and marks some days, the last one first. */
async function markDays(page: Page, query = '') {
  await page.clock.setSystemTime('2026-12-23T20:00:00Z');
  await page.goto(`/app/?page=/dev/statement${query}`);
  await day(page, '10 December 2026').click();
  await day(page, '2 December 2026').click();
}

test.use({ timezoneId: 'Asia/Kolkata' });

test('a statement of the marked days is saved and opened', async ({ page, control }) => {
  await markDays(page);
  await expect(day(page, '1 December 2026')).toHaveAttribute('aria-pressed', 'false');
  await expect(day(page, '6 December 2026')).toHaveAttribute('aria-pressed', 'true');
  // The calendar ends with today's date in UTC, where it is still the evening before.
  await expect(day(page, '23 December 2026')).toBeEnabled();
  await expect(day(page, '24 December 2026')).toBeDisabled();

  await press(page, 'Download');
  await expect(message(page, 'Download complete')).toBeVisible();
  await expect(calendar(page)).toBeHidden();
  expect(await files(page)).toEqual([
    expect.stringMatching(IN_APP),
    expect.stringMatching(DOWNLOADED),
  ]);
  await expect(page.getByRole('dialog', { name: 'Document' })).toBeVisible();
  expect(await callsOf(control, 'DEV__STATEMENT')).toMatchObject([
    { file: 'PDF', fromSelected: '2026-12-02', toSelected: '2026-12-10' },
  ]);
});

test('a calendar that was scrolled to earlier months stays there behind another page', async ({
  page,
}) => {
  await markDays(page);
  const earlier = page.getByRole('heading', { name: 'November 2026' });
  await expect(earlier).not.toBeInViewport();
  await dragFinger(page, { x: 180, y: 300 }, { y: 200 });
  await expect(earlier).toBeInViewport();

  await openLink(page, 'kavora://app/dev/start');
  await expect(calendar(page)).toBeHidden();
  // The calendar is usable before it has been fetched again, even if that fails.
  await page.clock.setSystemTime('2026-12-23T21:00:00Z');
  await page.route('**/api/**', (route) => route.abort());
  await pressBack(page);
  await untilDrawn(page);
  await expect(calendar(page)).toBeVisible();
  await expect(earlier).toBeInViewport();
});

test('on iOS the statement is offered in the share sheet', async ({ page }) => {
  await markDays(page, '&system=ios');
  await press(page, 'Download');
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  await expect(sheet).toContainText('kv_transactions_');
  // The sheet covers the message.
  await expect(message(page, 'Download complete')).toBeAttached();
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(calendar(page)).toBeHidden();
  expect(await files(page)).toEqual([expect.stringMatching(IN_APP)]);
});

test('the page stays open without a message if the server wants that', async ({ page }) => {
  await markDays(page);
  await press(page, 'Download and stay');
  await expect.poll(() => files(page)).toHaveLength(2);
  await expect(page.getByRole('button', { name: 'Download', exact: true })).toBeEnabled();
  await untilDrawn(page);
  await expect(message(page, 'Download complete')).toHaveCount(0);
  await expect(calendar(page)).toBeVisible();
});

test('a file that arrives after its page was closed leaves the next page open', async ({
  page,
  control,
}) => {
  await markDays(page);
  await press(page, 'Slow file');
  await expect.poll(async () => (await control.requests()).at(-1)?.path).toContain('statement');
  await pressBack(page);
  await expect(calendar(page)).toBeHidden();
  // This is the same page, but not the one that has asked for the file.
  await openLink(page, 'kavora://app/dev/statement');
  await expect(calendar(page)).toBeVisible();
  await expect(message(page, 'Download complete')).toBeVisible({ timeout: 10_000 });
  await expect(calendar(page)).toBeVisible();
  expect(await files(page)).toHaveLength(2);
});

for (const [button, isDiskFull] of [
  ['Empty file', false],
  ['No file', false],
  ['Refused file', false],
  ['Download', true],
] as const) {
  const reason = isDiskFull ? 'with a full disk' : button.toLowerCase();
  test(`a failed download leaves its page open: ${reason}`, async ({ page }) => {
    await markDays(page);
    await page.evaluate(
      (isFull) => window.phone.modules.Documents.change({ isDiskFull: isFull }),
      isDiskFull,
    );
    await press(page, button);
    await expect(message(page, 'Download error')).toBeVisible();
    await expect(calendar(page)).toBeVisible();
    await expect(page.getByRole('button', { name: button, exact: true })).toBeEnabled();
    expect(await files(page)).toEqual([]);
  });
}
