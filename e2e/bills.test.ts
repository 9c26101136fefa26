/*
 * Pays bills from the home page and checks that the bill, the tile and the ledger agree
 * afterwards. One bill is paid with success and must no longer be due. The other is looked up by a
 * customer number, and its payment fails, so it must stay payable.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, pressBack, sees, signIn, tap } from './page.ts';
import { pressPay, submitPin } from './paying.ts';

/** The tile of a biller on the home page, which also tells whether a bill is due or paid. */
const tile = (page: Page, name: RegExp) => page.getByRole('button', { name });

/**
 * Expects an open bill, and ends once the PIN is submitted. The caller has to wait for the result,
 * since it differs between the tests.
 */
async function payBill(page: Page) {
  await page.getByRole('button', { name: /^Pay ₹/ }).click();
  await pressPay(page);
  await submitPin(page);
}

test('a bill that was paid is no longer due, and the home page says so', async ({
  page,
  control,
}) => {
  await signIn(page, ASHA);
  // The anchors make the pattern cover the tile's whole name, so the amount is checked too. The
  // space is optional because the two texts may be joined without one.
  await tile(page, /^Electricity ?₹2,086$/).click();
  await sees(page, 'Consumer number 1042778190');
  await payBill(page);
  await sees(page, 'City Power');
  await expect(page.getByText('Paid to', { exact: true }).last()).toBeInViewport();
  await pressBack(page);
  await tile(page, /^Electricity ?Paid$/).click();
  await sees(page, 'Nothing is due');
  await expect(page.getByRole('button', { name: /^Pay ₹/ })).toHaveCount(0);
  // The amount is in paise: ₹2,086 is 208600.
  expect((await control.ledger()).movements).toMatchObject([
    { to: 'citypower@kavora', amount: 2086_00 },
  ]);
});

test('a bill is found by the customer number, and stays due when its payment fails', async ({
  page,
}) => {
  await signIn(page, ASHA);
  await tile(page, /^Gas$/).click();
  const number = page.getByLabel('Customer number');
  await number.fill('5300');
  await tap(page, 'Find my bill');
  await sees(page, 'The customer number has 9 digits');
  // Spaces don't count: this is read as 530048177, which has the nine digits that 5300 lacks.
  await number.fill('530 048 177');
  await tap(page, 'Find my bill');
  await sees(page, 'Customer number 530048177');
  await payBill(page);
  await expect(page.getByText('Not paid to', { exact: true }).last()).toBeInViewport();
  await pressBack(page);
  await tap(page, 'City Gas');
  await tap(page, 'Try again');
  await expect(page.getByText(/^Due on/)).toBeInViewport();
  await pressBack(page);
  await pressBack(page);
  // The bill is looked up afresh from the home page, so its state can't come from the page that
  // was open before.
  await tile(page, /^Gas$/).click();
  await number.fill('530048177');
  await tap(page, 'Find my bill');
  await expect(page.getByText(/^Due on/)).toBeInViewport();
  await expect(page.getByRole('button', { name: /^Pay ₹/ })).toBeEnabled();
});
