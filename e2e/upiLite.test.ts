import type { Page } from '@playwright/test';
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

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const manage = (page: Page) => page.goto('/app/?page=/upi_lite/management');

/** In the editor of the auto-load. */
async function chooseAmounts(page: Page, trigger: string, load: string) {
  const pills = (name: string) => page.getByRole('group', { name }).last();
  await pills('When below').getByText(trigger).click();
  await pills('Load').getByText(load).click();
}

async function changeAmounts(page: Page, trigger: string, load: string) {
  await button(page, 'Change the amounts').click();
  await chooseAmounts(page, trigger, load);
  await tap(page, 'Save');
}

test('the wallet loads itself as its owner has set it', async ({ page, control }) => {
  await page.goto('/app/?page=/dev/pay&wallet=500');
  await sees(page, 'Green Grocer');

  await manage(page);
  await page.getByRole('switch', { name: 'Auto-load' }).press('Space');
  await changeAmounts(page, '₹400', '₹1,000');
  await sees(page, '₹400');
  await sees(page, '₹1,000');
  await button(page, 'Turn on').click();
  await submitPin(page);
  await sees(page, 'Active');

  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('100');
  await expect(payer(page)).toHaveAccessibleName(/zeniUPI Plus/);
  await payButton(page).click();
  await sees(page, 'Paid to');
  await manage(page);
  await sees(page, '₹1400');
  const { accounts } = await control.ledger();
  expect(accounts.find(({ id }) => id === '9000000001/LRN1')?.balance).toBe(1400_00);

  for (const [change, state] of [
    ['Pause', 'Paused'],
    ['Resume', 'Active'],
  ] as const) {
    await button(page, change).click();
    await submitPin(page);
    await sees(page, state);
  }
  await button(page, 'Turn off').click();
  await submitPin(page);
  await expect(page.getByRole('switch', { name: 'Auto-load' })).not.toBeChecked();
});

test('the first money can start the auto-load', async ({ page }) => {
  await page.goto('/app/?page=/upi_lite/onboarding');
  await amountField(page).fill('500');
  await page.getByRole('switch', { name: 'Auto-load' }).click();
  await changeAmounts(page, '₹400', '₹1,500');
  await expect(amountField(page)).toHaveValue('500.00');
  await expect(page.getByRole('switch', { name: 'Auto-load' })).toBeChecked();

  await amountField(page).fill('450');
  await button(page, 'Add money').click();
  await pinPage(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(amountField(page)).toHaveValue('450');
  await button(page, 'Add money').click();
  await submitPin(page);
  await sees(page, 'Paid to');
  await manage(page);
  await sees(page, '₹450');
  await sees(page, 'Active');
  await sees(page, '₹1,500');
});

test('settings that come late limit the amounts too', async ({ page, control }) => {
  await control.setRemoteConfig({ upi_lite_configs: '{"maxLoadAmount":1000}' });
  const { promise: isOpen, resolve: letFetch } = Promise.withResolvers<void>();
  await page.route('**/dev/remote-config', async (route) => {
    await isOpen;
    await route.continue();
  });
  await page.goto('/app/?page=/upi_lite/auto_load');
  await chooseAmounts(page, '₹400', '₹1,000');
  await expect(button(page, 'Save')).toBeEnabled();
  letFetch();
  await sees(page, 'Load Amount should be less than 600');
  await expect(button(page, 'Save')).toBeDisabled();
});
