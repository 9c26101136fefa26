import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import type { Wallet } from '../src/native/simulated/npci/wallets.ts';
import { expect, test } from './fixtures.ts';
import { holdAnswers, sees, tap } from './page.ts';
import { amountField, openPayees, payButton, payer, pinPage, submitPin } from './paying.ts';

/** The wallet's balance in rupees, as the NPCI library on the phone and the bank know it. */
async function balances(page: Page, control: BackendControl) {
  const { accounts } = await control.ledger();
  const wallets = await page.evaluate(() =>
    Object.values(window.phone.modules.RiloUpiHandlerModule.state.wallets),
  );
  const atBank = accounts.find(({ id }) => id === '9000000001/LRN1')?.balance ?? 0;
  return { phone: wallets[0]?.balance, bank: String(atBank / 100) };
}

const holds = (page: Page, control: BackendControl, amount: string | undefined) =>
  expect.poll(() => balances(page, control)).toEqual({ phone: amount, bank: amount ?? '0' });

/** Changes the wallet in the NPCI library without telling the app. */
const changeWallet = (page: Page, change: Partial<Wallet>) =>
  page.evaluate((patch) => {
    const library = window.phone.modules.RiloUpiHandlerModule;
    const [[key, wallet] = []] = Object.entries(library.state.wallets);
    if (key && wallet) {
      library.change({ wallets: { [key]: { ...wallet, ...patch } } });
    }
  }, change);

async function load(page: Page) {
  await openPayees(page);
  await tap(page, 'Load ₹500');
  await submitPin(page);
}

/** Pays from the wallet. `needs` is something that the NPCI library wants done first. */
async function payMeera(page: Page, amount: string, needs: Wallet['needs'] = null) {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill(amount);
  await expect(payer(page)).toHaveAccessibleName(/zeniUPI Plus/);
  await changeWallet(page, { needs });
  await payButton(page).click();
}

test('a wallet can be loaded, pays without a PIN, and can be closed', async ({ page, control }) => {
  const letAnswerCome = await holdAnswers(page, '"KVUPI__SEND_MONEY"');
  await load(page);
  await sees(page, 'Activation in Process');
  await letAnswerCome();
  await sees(page, 'Paid to');
  await holds(page, control, '500');

  await payMeera(page, '100');
  await sees(page, 'Paid to');
  await holds(page, control, '400');

  await page.goto('/app/?page=/upi_lite/management');
  await tap(page, 'Close zeniUPI Plus');
  await sees(page, '₹400 goes back to State Bank of India XX1001');
  await holds(page, control, '400');
  await tap(page, 'Close zeniUPI Plus');
  await sees(page, '₹400');
  await holds(page, control, undefined);
});

test('a wallet that differs from the bank’s records is corrected first, then pays once', async ({
  page,
  control,
}) => {
  await load(page);
  await holds(page, control, '500');

  await payMeera(page, '10', 'SYNC_REQUIRED');
  await sees(page, 'Paid to');
  await holds(page, control, '490');

  await payMeera(page, '10', 'LITE_KEYS_ROTATION_NEEDED');
  await submitPin(page);
  await sees(page, 'Paid to');
  await holds(page, control, '480');

  await changeWallet(page, { balance: '1' });
  await load(page);
  await sees(page, 'Paid to');
  await holds(page, control, '980');
  await expect(pinPage(page)).toBeHidden();
});
