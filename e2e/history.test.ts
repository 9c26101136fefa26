import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, KABIR, pressBack, signIn, tap } from './page.ts';

/** A payment's name is what screen readers say, as "Meera Iyer, ₹350, Success, 24 December ‘26". */
const payment = (page: Page, name: RegExp) => page.getByRole('button', { name });
const meerasNewest = (page: Page) => payment(page, /^Meera Iyer, \+₹250, /);

test.beforeEach(({ control }) =>
  // By default the app asks for new payments every ten seconds only.
  control.setRemoteConfig({
    transaction_ledger_config: JSON.stringify({ pollingIntervalMillis: 500 }),
  }),
);

test('the list stays where it was scrolled to until the user comes back from another tab', async ({
  page,
  control,
}) => {
  await signIn(page, ASHA);
  await tap(page, 'History');
  const row = payment(page, /, Cashback: ₹20, /);
  await row.scrollIntoViewIfNeeded();
  const place = await row.boundingBox();
  await row.click();
  await expect(page.getByText('Transaction ID')).toBeInViewport();
  await pressBack(page);
  await expect.poll(() => row.boundingBox()).toEqual(place);

  await control.changeLedger('Meera pays ₹250');
  await expect(meerasNewest(page)).toBeAttached();
  await expect(meerasNewest(page)).not.toBeInViewport();
  expect(await row.boundingBox()).toEqual(place);

  await tap(page, 'UPI');
  await tap(page, 'History');
  await expect(meerasNewest(page)).toBeInViewport();
});

test('the recharge history of a new phone lists recharges and no other payments', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, 'Recharge history');
  await expect(payment(page, /^City Mobile, ₹299, /)).toBeInViewport();
  await expect(payment(page, /^City Mobile, ₹239, /)).toBeInViewport();
  await expect(payment(page, /, .*₹.* ‘\d\d$/)).toHaveCount(2);

  await page.getByRole('button', { name: 'Filter' }).click();
  const categories = page.getByRole('tab', { name: /Method|Status|Type|Date Range/ });
  await expect(categories).toHaveText(['Status', 'Date Range']);
});

test('the message that there are no payments waits for the server, and goes with the first payment', async ({
  page,
  control,
}) => {
  const none = page.getByText('No transactions yet!');
  await control.addRule({
    action: 'SYNC_DATA_REQUEST',
    asksFor: 'KVUPI__TRANSACTION',
    status: 500,
  });
  await signIn(page, KABIR);
  await tap(page, 'History');
  await expect(page.getByRole('progressbar').last()).toBeInViewport();
  await expect(none).toBeHidden();
  await control.clearRules();
  await expect(none).toBeInViewport();
  await control.changeLedger('Meera pays ₹250');
  await expect(meerasNewest(page)).toBeInViewport();
  await expect(none).toBeHidden();
});
