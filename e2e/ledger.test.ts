import type { Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { openProfile } from './paying.ts';

const HISTORY = '/app/?page=/txn/history_v3';
const FOOTER = 'These are all your payments.';
const ASHA = 'Continue as 9000000001';
const KABIR = 'Continue as 9000000002';

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click();
const sees = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text, { exact: true }).last()).toBeInViewport();
const stored = (page: Page) => page.evaluate(() => window.phone.countPayments());
const useNetwork = (page: Page, network: 'offline' | 'wifi') =>
  page.evaluate((chosen) => window.phone.modules.Connectivity.change({ network: chosen }), network);

/** Rows are recycled, so only their places tell their order. */
const fromTheTop = (elements: Locator) =>
  elements.evaluateAll((found) =>
    found
      .map((element) => ({ element, top: element.getBoundingClientRect().top }))
      .sort((one, other) => one.top - other.top)
      .map(({ element }) => element.ariaLabel ?? element.textContent),
  );

/** As screen readers tell them: "Meera Iyer, ₹350, Success, 24 December ‘26". */
const payments = (page: Page) => fromTheTop(page.getByRole('button', { name: /, .*₹.* ‘\d\d$/ }));

const newest = async (page: Page) => (await payments(page))[0];

/** Scrolls to the server's footer, and gives all payments and months on the way. */
async function scrollToEnd(page: Page): Promise<{ all: string[]; months: string[] }> {
  const all = new Set<string>();
  const months = new Set<string>();
  await page.mouse.move(180, 500);
  await expect(async () => {
    (await payments(page)).forEach((label) => all.add(label));
    const headings = page.getByRole('heading', { name: / '\d\d$/ });
    (await fromTheTop(headings)).forEach((title) => months.add(title));
    await page.mouse.wheel(0, 700);
    await expect(page.getByText(FOOTER)).toBeInViewport({ timeout: 50 });
  }).toPass({ intervals: [50], timeout: 60_000 });
  (await payments(page)).forEach((label) => all.add(label));
  return { all: [...all], months: [...months] };
}

test('a new phone lists every payment below its month, and keeps them for a start without network', async ({
  page,
}) => {
  await page.goto('/app/');
  await tap(page, ASHA);
  await tap(page, 'History');
  const { all, months } = await scrollToEnd(page);
  expect(all).toHaveLength(200);
  expect(all.at(-1)).toMatch(/^Old Landlord, ₹12000, /);
  expect(months).toEqual([
    ...new Set(all.map((label) => label.replace(/.* (\w+) ‘(\d\d)$/, "$1 '$2"))),
  ]);
  expect(await stored(page)).toBe(200);

  await useNetwork(page, 'offline');
  await page.reload();
  await tap(page, 'History');
  await expect.poll(async () => (await payments(page)).slice(0, 20)).toEqual(all.slice(0, 20));
});

test('a new payment comes on top, and open ones settle where they stand', async ({
  page,
  control,
}) => {
  await page.goto(HISTORY);
  await expect.poll(() => newest(page)).toMatch(/^Meera Iyer, ₹350, Success, /);
  const first = async () => (await payments(page)).slice(0, 10);
  const before = await first();
  expect(before.filter((label) => label.includes(', Pending, '))).toHaveLength(2);
  await control.changeLedger('Settle what is pending');
  await expect.poll(first).toEqual(before.map((label) => label.replace('Pending', 'Success')));
  await control.changeLedger('Meera pays ₹250');
  await expect.poll(() => newest(page)).toMatch(/^Meera Iyer, \+₹250, Success, /);
});

test('who comes back after many payments finds them all', async ({ page, control }) => {
  await page.goto('/app/');
  await tap(page, ASHA);
  await tap(page, 'History');
  await expect.poll(() => newest(page)).toMatch(/^Meera Iyer, /);
  await tap(page, 'UPI');
  await control.changeLedger('40 payments');
  await tap(page, 'History');
  await expect.poll(() => newest(page)).toMatch(/^Shop 40, /);
  const { all } = await scrollToEnd(page);
  expect(all).toHaveLength(240);
  const names = all.slice(0, 41).map((label) => label.split(',')[0]);
  expect(names).toEqual([
    ...Array.from({ length: 40 }, (_, index) => `Shop ${40 - index}`),
    'Meera Iyer',
  ]);
});

test('an old payment stored alone, failed calls and sudden ends leave no gap', async ({
  page,
  control,
}) => {
  const oldest = encodeURIComponent('/txn/details_v2?transactionId=KV1');
  await page.goto(`/app/?page=${oldest}`);
  await sees(page, 'Old Landlord');
  await expect.poll(() => stored(page)).toBe(1);

  const failing = {
    action: 'SYNC_DATA_REQUEST',
    asksFor: 'KVUPI__TRANSACTION',
    status: 500,
  } as const;
  await control.addRule(failing);
  await page.goto(HISTORY);
  await expect.poll(() => newest(page)).toMatch(/^Old Landlord, /);
  await expect(page.getByText(FOOTER)).toHaveCount(0);
  await control.clearRules();
  await expect.poll(() => newest(page)).toMatch(/^Meera Iyer, /);

  for (let start = 0; start < 3; start += 1) {
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, 4000);
    await page.reload();
  }
  await control.addRule(failing);
  const end = scrollToEnd(page);
  await page.waitForTimeout(2000);
  await control.clearRules();
  const { all } = await end;
  expect(all).toHaveLength(200);
  expect(await stored(page)).toBe(200);
});

test('an answer that comes after its user has left is nobody’s', async ({ page, control }) => {
  await control.addRule({
    asksFor: 'KVUPI__TRANSACTION',
    action: 'SYNC_DATA_REQUEST',
    delay: 4000,
  });
  await page.goto('/app/');
  await tap(page, ASHA);
  await tap(page, 'History');
  await tap(page, 'UPI');
  await openProfile(page);
  await tap(page, 'Log out');
  await control.clearRules();
  await tap(page, KABIR);
  await tap(page, 'History');
  await sees(page, 'No transactions yet!');
  await page.waitForTimeout(4000);
  await sees(page, 'No transactions yet!');
  expect(await stored(page)).toBe(0);
});
