import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';

const tap = (page: Page, name: string) => page.getByText(name, { exact: true }).last().click();
const sees = (page: Page, text: string) =>
  expect(page.getByText(text, { exact: true }).last()).toBeInViewport();

async function givePin(page: Page) {
  await page.getByLabel('UPI PIN', { exact: true }).fill('123456');
  await page.getByRole('button', { name: 'Submit' }).click();
}

/** What the phone's library and the server's bank say is in the wallet, in rupees. */
async function balances(page: Page, control: BackendControl) {
  const { accounts } = await control.ledger();
  const wallets = await page.evaluate(() =>
    Object.values(window.phone.modules.RiloUpiHandlerModule.state.wallets),
  );
  const atBank = accounts.find(({ id }) => id === '9000000001/LRN1')?.balance ?? 0;
  return { phone: wallets[0]?.balance, bank: String(atBank / 100) };
}

test('a wallet is loaded, pays without a PIN and is closed', async ({ page, control }) => {
  const holds = (amount: string | undefined) =>
    expect.poll(() => balances(page, control)).toEqual({ phone: amount, bank: amount ?? '0' });

  // Long enough to see what is under way.
  await control.addRule({ action: 'KVUPI__SEND_MONEY', delay: 1000, times: 1 });
  await page.goto('/app/?page=/dev/pay');
  await tap(page, 'Load ₹500');
  await givePin(page);
  await sees(page, 'Activation in Process');
  await sees(page, 'Paid to');
  await holds('500');

  await page.goto('/app/?page=/dev/pay');
  await tap(page, 'Meera Iyer');
  await page.getByLabel('Amount in rupees').last().fill('100');
  await expect(page.getByRole('button', { name: /^Pay from zeniUPI Plus/ })).toBeVisible();
  await page
    .getByRole('button', { name: /^Pay ₹/ })
    .last()
    .click();
  await sees(page, 'Paid to');
  await holds('400');

  await page.goto('/app/?page=/dev/pay');
  await tap(page, 'Close UPI Lite');
  await sees(page, '₹400');
  await holds(undefined);
});
