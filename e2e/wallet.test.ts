import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import type { Wallet } from '../src/native/simulated/npci/wallets.ts';
import { expect, test } from './fixtures.ts';
import {
  amountField,
  openPayees,
  payButton,
  payer,
  pinPage,
  sees,
  submitPin,
  tap,
} from './paying.ts';

/** What the phone's library and the server's bank say is in the wallet, in rupees. */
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

/** Changes the wallet behind the app's back. */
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

/** The library may want something that it hadn't told before. */
async function payMeera(page: Page, amount: string, needs: Wallet['needs'] = null) {
  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill(amount);
  await expect(payer(page)).toHaveAccessibleName(/zeniUPI Plus/);
  await changeWallet(page, { needs });
  await payButton(page).click();
}

test('a wallet is loaded, pays without a PIN and is closed', async ({ page, control }) => {
  // Long enough to see what is under way.
  await control.addRule({ action: 'KVUPI__SEND_MONEY', delay: 1000, times: 1 });
  await load(page);
  await sees(page, 'Activation in Process');
  await sees(page, 'Paid to');
  await holds(page, control, '500');

  await payMeera(page, '100');
  await sees(page, 'Paid to');
  await holds(page, control, '400');

  await openPayees(page);
  await tap(page, 'Close UPI Lite');
  await sees(page, '₹400');
  await holds(page, control, undefined);
});

test('a wallet that is out of step is mended first, and pays once', async ({ page, control }) => {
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
