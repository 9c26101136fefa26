import type { Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import {
  answerTo,
  ASHA,
  callsOf,
  holdAnswers,
  KABIR,
  openProfile,
  requestWith,
  sees,
  setNetwork,
  signIn,
  tap,
  untilDrawn,
} from './page.ts';

const HISTORY = '/app/?page=/txn/history_v3';
const FOOTER = 'Tap a payment to see its receipt.';

/** The number of payments that the phone has stored. */
const stored = (page: Page) => page.evaluate(() => window.phone.countPayments());

/**
 * The names of the elements from top to bottom. The list reuses its rows, so their order in the
 * document says nothing.
 */
const fromTheTop = (elements: Locator) =>
  elements.evaluateAll((found) =>
    found
      .map((element) => ({ element, top: element.getBoundingClientRect().top }))
      .sort((one, other) => one.top - other.top)
      .map(({ element }) => element.ariaLabel ?? element.textContent),
  );

/** The payments as screen readers say them, as in "Meera Iyer, ₹350, Success, 24 December ‘26". */
const payments = (page: Page) => fromTheTop(page.getByRole('button', { name: /, .*₹.* ‘\d\d$/ }));

const newest = async (page: Page) => (await payments(page))[0];

/** Scrolls to the server's footer. Returns all payments and months that have come into view. */
async function scrollToEnd(page: Page): Promise<{ all: string[]; months: string[] }> {
  const all = new Set<string>();
  const months = new Set<string>();
  const note = async () => {
    (await payments(page)).forEach((label) => all.add(label));
    const headings = page.getByRole('heading', { name: / '\d\d$/ });
    (await fromTheTop(headings)).forEach((title) => months.add(title));
  };
  await page.mouse.move(180, 500);
  await expect(async () => {
    await note();
    await page.mouse.wheel(0, 700);
    await expect(page.getByText(FOOTER)).toBeInViewport({ timeout: 50 });
  }).toPass({ intervals: [50], timeout: 60_000 });
  await note();
  return { all: [...all], months: [...months] };
}

test('a new phone lists every payment below its month, and still has them without a network', async ({
  page,
}) => {
  await signIn(page, ASHA);
  await tap(page, 'History');
  const { all, months } = await scrollToEnd(page);
  expect(all).toHaveLength(200);
  expect(all.at(-1)).toMatch(/^Landlord, ₹12000, /);
  expect(months).toEqual([
    ...new Set(all.map((label) => label.replace(/.* (\w+) ‘(\d\d)$/, "$1 '$2"))),
  ]);
  expect(await stored(page)).toBe(200);

  await setNetwork(page, 'offline');
  await page.reload();
  await tap(page, 'History');
  await expect.poll(async () => (await payments(page)).slice(0, 20)).toEqual(all.slice(0, 20));
  expect((await scrollToEnd(page)).all).toHaveLength(all.length);
});

test('payments are fetched again if the database file was damaged', async ({ page }) => {
  await signIn(page, ASHA);
  await tap(page, 'History');
  await expect.poll(() => payments(page)).not.toEqual([]);
  // While the app is open, and for a moment after, nothing else can write to its files.
  await page.goto('/dev/control');
  await expect(() => page.evaluate(damageFiles)).toPass();
  await page.goto('/app/');
  await tap(page, 'History');
  await expect.poll(() => payments(page)).not.toEqual([]);
});

/** Overwrites the last rows of the database, so that it can still be opened and mostly be read. */
async function damageFiles(): Promise<void> {
  const root = await navigator.storage.getDirectory();
  for await (const folder of root.values()) {
    for await (const file of (folder as FileSystemDirectoryHandle).values()) {
      const handle = file as FileSystemFileHandle;
      const content = new Uint8Array(await (await handle.getFile()).arrayBuffer());
      const writer = await handle.createWritable();
      await writer.write(content.fill(1, -12_000));
      await writer.close();
    }
  }
}

test('a new payment appears at the top, and pending payments settle in their places', async ({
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

test('all payments that were made in the meantime are listed when the user comes back', async ({
  page,
  control,
}) => {
  await signIn(page, ASHA);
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

test('the list has no gap after an old payment was stored alone, calls have failed and the app was killed', async ({
  page,
  control,
}) => {
  const oldest = encodeURIComponent('/txn/details_v2?transactionId=KV1');
  await page.goto(`/app/?page=${oldest}`);
  await sees(page, 'Landlord');
  await expect.poll(() => stored(page)).toBe(1);

  const failing = {
    action: 'SYNC_DATA_REQUEST',
    asksFor: 'KVUPI__TRANSACTION',
    status: 500,
  } as const;
  await control.addRule(failing);
  const failure = answerTo(page, 'KVUPI__TRANSACTION');
  await page.goto(HISTORY);
  await expect.poll(() => newest(page)).toMatch(/^Landlord, /);
  await failure;
  await untilDrawn(page);
  await expect(page.getByText(FOOTER)).toHaveCount(0);
  await control.clearRules();
  await expect.poll(() => newest(page)).toMatch(/^Meera Iyer, /);

  for (let start = 0; start < 3; start += 1) {
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, 4000);
    await page.reload();
  }
  await control.addRule(failing);
  await control.clearRequests();
  const end = scrollToEnd(page);
  await expect.poll(() => callsOf(control, failing.action)).not.toEqual([]);
  await control.clearRules();
  const { all } = await end;
  expect(all).toHaveLength(200);
  expect(await stored(page)).toBe(200);
});

test('payments that arrive after their user has signed out are not stored for the next user', async ({
  page,
  control,
}) => {
  // The app asks for new payments every half second, in place of every ten seconds.
  await control.setRemoteConfig({
    transaction_ledger_config: JSON.stringify({ pollingIntervalMillis: 500 }),
  });
  const letAshasPaymentsCome = await holdAnswers(page, 'KVUPI__TRANSACTION');
  const isAsked = requestWith(page, 'KVUPI__TRANSACTION');
  await signIn(page, ASHA);
  await tap(page, 'History');
  await isAsked;
  await tap(page, 'UPI');
  await openProfile(page);
  await tap(page, 'Log out');
  // The requests of the next user are answered at once.
  await page.route('**/api/**', (route) => route.continue());
  await tap(page, `Continue as ${KABIR}`);
  await tap(page, 'History');
  await sees(page, 'No transactions yet!');
  await letAshasPaymentsCome();
  await sees(page, 'No transactions yet!');
  await control.changeLedger('Meera pays ₹250');
  await expect.poll(() => newest(page)).toMatch(/^Meera Iyer, \+₹250, /);
  expect(await stored(page)).toBe(1);
});
